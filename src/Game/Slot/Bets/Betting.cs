/*
 * Connects the bet button to the slot model, the player's energy and the raid tutorial. Construct
 * decides whether the button is enabled and then subscribes; Dispose undoes both the click handler
 * and the subscriptions. A click asks BetButtons for the next step and writes it to CurrentRate,
 * and the button's number follows from that subscription rather than from the click itself.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.Slot.Bets;

/// <summary>Lets the player choose how many spins' energy one spin takes, and pays.</summary>
public sealed class Betting(ISlotGameController machine) : IDisposable
{
    private readonly CompositeDisposable _subscriptions = [];
    private readonly BetButton _button = machine.View.ButtonRateIncrease;
    [Inject] private readonly SlotGameModel _model = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly BetButtons _bets = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;
    private BetInfoController? _betInfo;

    public void Construct()
    {
        // Has to come before the energy subscription, which runs at once with the present energy
        // and reads the button's Enabled. The result is kept as it was here, so a raid finished
        // later enables the button but doesn't start the pulse.
        bool isKnown = CheckXBetButtonState();
        _button.Clicked += RaiseBet;
        _model.CurrentRate.Subscribe(_button.Show).AddTo(_subscriptions);
        _player.EnergyAmount.Subscribe(energy =>
        {
            bool isRich = BetButtons.IsAnimateAvailable(energy);
            _button.SuperBetIsOn.Enabled = isRich && _button.Enabled;
            // A button that has just appeared has a lesson to point it out.
            if (isKnown)
            {
                _button.RateIncreaseButtonAnimation.Enable(isRich);
            }
        }).AddTo(_subscriptions);
        _events.OnVillageRaidFinishedBeforeClouds.Subscribe(_ => CheckXBetButtonState()).AddTo(_subscriptions);
    }

    public void Dispose()
    {
        _button.Clicked -= RaiseBet;
        _subscriptions.Dispose();
    }

    // Bets can be raised once the player knows what a raid is.
    private bool CheckXBetButtonState()
    {
        // While the tutorials aren't ready the raid page counts as finished, so the button is
        // enabled.
        bool isFinished = !_tutorials.IsReady || _tutorials.IsPageFinished(RaidTutorialPage.TutorialPageKey);
        _button.Enabled = isFinished;
        _button.SuperBetIsOn.Enabled = isFinished && BetButtons.IsAnimateAvailable(_player.EnergyAmount.CurrentValue);
        return isFinished;
    }

    private void RaiseBet()
    {
        _audio.PlaySound(Sounds.ButtonOnclick);
        if (!machine.DisableAutospin())
        {
            return;
        }

        int necessaryLevel = _settings.GetSettings<MechanicsUnlockSettings>().unlockBetXNecessaryLevel;
        // Without a village the level counts as 0. With 120 energy and the high bets unlocked, a
        // press at 10 tries 20, which needs 200, and lands on 1.
        var bet = _bets.NextState(_player.EnergyAmount.CurrentValue, _village?.Level ?? 0, necessaryLevel);
        _model.CurrentRate.Value = bet;
        _analytics.LogAppEvent(AnalyticsAppEvent.ChangedSlotMultiplierValue, ("value", bet));
        // The callback needs the older tooltip after the field has moved on to the new one. It
        // stays until the new text can be read, and by then it may have destroyed itself, hence
        // the check of Exists.
        var previous = _betInfo;
        _betInfo = machine.View.BetInfoContainer.Add(new BetInfoController());
        _betInfo.Show(bet.BetValue, () =>
        {
            if (previous is { Exists: true })
            {
                previous.Hide();
            }
        });
    }
}
