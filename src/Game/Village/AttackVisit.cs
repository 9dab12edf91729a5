/*
 * Fetches a victim's village, shows it with the coins each building would bring, and waits for the
 * player to pick one. Play prepares the view and hands it to Stay together with the step that
 * awaits the choice; Strike then shows the hit, reports it to the server and books the reward.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Takes the player to somebody else's village, where one building falls.</summary>
public sealed class AttackVisit(Stage stage, GameLoop loop, IPlayerController player, IRESTService rest, IAudioManager audio)
    : VillageVisit(stage, loop)
{
    /// <summary>Over when the player is back; a village that can't be shown costs him nothing but the visit.</summary>
    public async Task Play()
    {
        if (await rest.Get<PlayerAttackRequest, PlayerAttackResponse>(new PlayerAttackRequest()) is not { } attack)
            return;

        VillageSketch view = new() { TakesTouch = true, Alpha = 0 };
        var rewards = attack.rewards;
        // The offer includes the multiplier: 1000 coins at a multiplier of 3 are shown as 3000.
        long[] coins = [.. new[] { rewards.townHall, rewards.home, rewards.marketPlace, rewards.statue, rewards.wall }.Select(hit => hit.coins * attack.multiplier)];
        view.Visit(attack.village, attack.victim.name);
        view.Offer(coins);
        TaskCompletionSource<HouseBonus> choice = new();
        // TrySetResult keeps the first building and ignores later touches, where SetResult would
        // throw.
        view.StepWanted += building => choice.TrySetResult(building);
        await Stay(view, async () => await Strike(view, attack, await choice.Task));
    }

    private async Task Strike(VillageSketch view, PlayerAttackResponse attack, HouseBonus building)
    {
        audio.PlaySound(Sounds.CatapultHitBuildingBall);
        view[building].Strike(attack.isDefenceAvailable);
        if (await rest.Get<VillageAttackRequest, VillageAttackResponse>(new VillageAttackRequest(building)) is { result: < 2 } shot)
        {
            // The balance is read after the answer, so coins booked during the request are kept.
            // The rating is replaced, not added to.
            player.SetCoinsValue(player.Model.MoneyAmount.CurrentValue + shot.coins);
            player.SetRatingValue(shot.rating);
        }
    }
}
