using HoardQuest.Game.App;
using HoardQuest.Game.App.Hud;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Outcomes;

/// <summary>Plays out what a spin has brought, once the reels stand.</summary>
public sealed class OutcomeHandlers(
    SlotGameController controller, SlotGameModel model, IPlayerController player, ISyncDataManager sync, IAudioManager audio, AttackVisit attack, RaidVisit raid)
{
    public void Play(SlotValueResult result)
    {
        switch (result.MatchValue)
        {
            case SlotType.Attack or SlotType.FakeAttack:
                controller.View.CurrentWinCoins.SetKey(Texts.SlotAttak);
                Visit(attack.Play()).Forget();
                break;
            case SlotType.Raid or SlotType.FakeRaid:
                controller.View.CurrentWinCoins.SetKey(Texts.SlotRaid);
                Visit(raid.Play()).Forget();
                break;
            default:
                Pay(result);
                break;
        }
    }

    private void Pay(SlotValueResult result)
    {
        if (result.ShieldToAdd > 0)
        {
            player.SetGuardValue(Math.Min(DefenceValueViewController.Most, player.Model.GuardAmount.CurrentValue + result.ShieldToAdd));
        }

        if (result.CoinsToAdd > 0)
        {
            model.CurrentSlotWinCoins.Value = result.CoinsToAdd;
            audio.PlaySound(Sounds.SlotgameCoindrops);
        }

        Sync();
    }

    private async Task Visit(Task visit)
    {
        model.IsWaiting.Value = SlotGameModel.WaitingType.Delay;
        try
        {
            await visit;
        }
        finally
        {
            model.IsWaiting.Value = SlotGameModel.WaitingType.None;
            Sync();
        }
    }

    private void Sync() => sync.Sync(coins: true, energy: true, energyRestoringTime: true, duelTokens: true);
}
