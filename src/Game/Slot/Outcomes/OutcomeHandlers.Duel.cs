using HoardQuest.Game.TutorialPages.Duel;

namespace HoardQuest.Game.Slot.Outcomes;

// A duel token tumbles in the middle of the machine, and then flies to the button that spends it.
public sealed partial class OutcomeHandlers
{
    private void BringDuelTokens()
    {
        HoldNextSpin();
        Announce(Texts.SlotDuel);
        Effects.ShowDuelToken(View.JoinDuel, Arrive);
    }

    private void Arrive()
    {
        _sync.SyncAll();
        if (_tutorials.CurrentPageId != SpinUntilDuelTutorialPage.TutorialPageKey)
        {
            View.JoinDuel.StartAnimation();
        }

        _log.Info(
            $"[SlotMachine]: <color=yellow>Duel tokens: {_player.Model.DuelTokensAmount.CurrentValue}. "
            + "Insert here stuff on duel drop on slot machine.</color>");
        ReleaseNextSpin();
    }
}
