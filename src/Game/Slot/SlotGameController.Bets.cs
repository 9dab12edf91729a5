/*
 * Governs the button that raises the bet: when it is available, how it reacts to energy and what a
 * press does. BindBets sets the state once and then follows energy, the current rate and the end
 * of raids. RaiseBet writes CurrentRate, which the button displays and each later spin reads as
 * its price.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot.Bets;
using R3;

namespace HoardQuest.Game.Slot;

// How high the player bets.
public partial class SlotGameController
{
    private const string RaidPage = "raid";

    [Inject] private readonly BetButtons _betButtons = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;
    /// <summary>
    /// The bet display added last, kept so that the next raise can hide it.
    /// </summary>
    private BetInfoController? _betInfo;

    private void BindBets()
    {
        var button = View.ButtonRateIncrease;
        // Has to run before the energy subscription, which reads button.Enabled. The result is
        // kept for the life of these bindings, so a button revealed later by a raid isn't animated
        // from here.
        bool isKnown = CheckXBetButtonState();
        On(handler => button.Clicked += handler, handler => button.Clicked -= handler, RaiseBet);
        _model.CurrentRate.Subscribe(button.Show).AddTo(_initDisposables);
        _player.Model.EnergyAmount.Subscribe(energy =>
        {
            bool isRich = BetButtons.IsAnimateAvailable(energy);
            button.SuperBetIsOn.Enabled = isRich && button.Enabled;
            // A button that has just appeared has a lesson to point it out.
            if (isKnown)
            {
                button.RateIncreaseButtonAnimation.Enable(isRich);
            }
        }).AddTo(_initDisposables);
        _events.OnVillageRaidFinishedBeforeClouds.Subscribe(_ => CheckXBetButtonState()).AddTo(_initDisposables);
    }

    /// <summary>Bets can be raised once the player knows what a raid is.</summary>
    private bool CheckXBetButtonState()
    {
        // While the tutorials aren't ready, the raid lesson counts as finished and the button is
        // available.
        bool isFinished = !_tutorials.IsReady || _tutorials.IsPageFinished(RaidPage);
        View.ButtonRateIncrease.Enabled = isFinished;
        View.ButtonRateIncrease.SuperBetIsOn.Enabled = isFinished && BetButtons.IsAnimateAvailable(_player.Model.EnergyAmount.CurrentValue);
        return isFinished;
    }

    private void RaiseBet()
    {
        _audio.PlaySound(Sounds.ButtonOnclick);
        if (!this.LetsLeave(View.ButtonRateIncrease))
        {
            return;
        }

        // Without a village the level passed on is 0.
        _model.CurrentRate.Value = _betButtons.NextState(
            _player.Model.EnergyAmount.CurrentValue, _village?.Level ?? 0, _mechanicsUnlockSettings.unlockBetXNecessaryLevel);
        var bet = _model.CurrentRate.Value;
        _analytics.LogAppEvent(AnalyticsAppEvent.ChangedSlotMultiplierValue, ("value", bet));
        var previous = _betInfo;
        _betInfo = View.BetInfoContainer.Add(new BetInfoController());
        // The old display is hidden only when the new one calls back. It may be gone by then,
        // hence the check of Exists.
        _betInfo.Show(bet.BetValue, () =>
        {
            if (previous is { Exists: true })
            {
                previous.Hide();
            }
        });
    }
}
