/*
 * Holds the write side of the player model: balances pass through the setters here, and readers
 * see them through the reactive properties. Initialization must run first, as it hooks the shown
 * energy to the real one and fills in the loaded state. From then on each change of energy starts
 * a short motion of DynamicEnergyAmount. Regaining energy is a separate loop that
 * UpdateEnergyRestoringTime starts, and that ends when energy is full or the controller is
 * disposed.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Player;

/// <summary>Writes the player's state, lets energy come back and makes the energy bar follow it.</summary>
public sealed class PlayerController(
    PlayerModel model,
    GameLoop loop,
    Log log,
    IAnalyticsController analytics,
    IGameModel gameModel,
    IAccountManager accounts,
    ProjectBuildSettings buildSettings)
    : IPlayerController, IDisposable
{
    private const float DisplayTime = 0.5f;

    private readonly ReactiveProperty<long> _numSpins = new(0);
    private readonly CompositeDisposable _disposables = [];
    private Motion? _display;
    /// <summary>
    /// When the next energy is due. Null makes the loop in RestoreEnergy stop at its next check.
    /// </summary>
    private DateTimeOffset? _restoreEnergyTimestamp;
    /// <summary>
    /// True while the loop runs, so that a second one can't start beside it and add each step
    /// twice.
    /// </summary>
    private bool _isRestoring;

    public IPlayerModel Model => model;

    public ReadOnlyReactiveProperty<long> NumSpins => _numSpins;

    /// <summary>Takes over what the server says when the game has just been loaded.</summary>
    public void Initialization(PlayerModelResponse playerModelResponse, VillageModelResponse villageModelResponse)
    {
        var player = playerModelResponse.playerModel;
        // Subscribed before the values are set, so the loaded energy below already moves the bar.
        model.EnergyAmount.Subscribe(MoveDisplay).AddTo(_disposables);
        model.MaxEnergy.Value = player.maxEnergy;
        model.MoneyAmount.Value = player.coins;
        model.EnergyAmount.Value = player.energy;
        model.GuardAmount.Value = villageModelResponse.village.defenceLevel;
        model.RaitingAmount.Value = player.rating;
        model.FreeFeedTime.Value = player.freeFeedTime.UtcDateTime;
        (model.IsZeroEnergyRewardReceived, model.IsPayer) = (player.zeroEnergyRewardReceived, player.payer);
        _numSpins.Value = player.numSpins;
        // Not awaited: the game goes on without a profile, and LoadProfile logs its own failures.
        _ = LoadProfile(player);
        if (buildSettings.EnabledFacebookFriends)
        {
            accounts.GetFriends().Forget();
        }
    }

    public void SetCoinsValue(long value)
    {
        if (value != model.MoneyAmount.Value)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.UserCoinsLevel, ("value", value));
        }

        model.MoneyAmount.Value = value;
    }

    public void SetGuardValue(int value)
    {
        log.Info($"SetGuardValue {value}");
        model.GuardAmount.Value = value;
    }

    public void SetEnergyValue(long value)
    {
        if (value != model.EnergyAmount.Value)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.UserEnergyLevel, ("value", value));
            // Going from 3 to 0 logs the start of being without energy, going from 0 to 5 logs its
            // end. The old value is needed here, so the model is written only afterwards.
            if (value < 1)
            {
                analytics.LogAppEvent(AnalyticsAppEvent.OBSStartPlayerHasZeroEnergy);
            }
            else if (model.EnergyAmount.Value <= 0)
            {
                analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerHasZeroEnergy);
            }
        }

        model.EnergyAmount.Value = value;
    }

    public void SetMaxEnergy(long value) => model.MaxEnergy.Value = value;

    // Fame only grows, so an answer that knows less of it is an older one.
    public void SetRatingValue(long value) => model.RaitingAmount.Value = Math.Max(value, model.RaitingAmount.Value);

    public void SetDuelTokensValue(long value) => model.DuelTokensAmount.Value = value;

    public void SetNumSpins(long value) => _numSpins.Value = value;

    public void SetFreeFeedTime(DateTime value) => model.FreeFeedTime.Value = value;

    public void SetProfile(IProfileModel profile) => model.Profile.Value = profile;

    public void SetPayer(bool isPayer) => model.IsPayer = isPayer;

    public void UpdateEnergyRestoringTime(DateTimeOffset next)
    {
        // A running loop reads this field afresh at each check, so a new time takes effect there
        // without a restart.
        _restoreEnergyTimestamp = next;
        if (!_isRestoring)
        {
            RestoreEnergy().Forget();
        }
    }

    public void Dispose()
    {
        _disposables.Dispose();
        // The loop may be in its one-second wait. It finds null when it wakes, and ends.
        _restoreEnergyTimestamp = null;
        _display?.Kill();
    }

    private void MoveDisplay(long energy)
    {
        // Two motions would fight over the same value. The new one starts from what is shown now,
        // so the bar doesn't jump.
        _display?.Kill();
        _display = loop.Motions
            .To(model.DynamicEnergyAmount.Value, energy, DisplayTime, value => model.DynamicEnergyAmount.Value = value)
            .SetEase(Ease.CubicOut);
    }

    private async Task LoadProfile(PlayerModelParameters player)
    {
        try
        {
            model.Profile.Value = await accounts.GetProfile(player);
        }
        catch (Exception problem)
        {
            log.Error(problem, "[PlayerController]: The profile can't be loaded.");
        }
    }

    // The energy is checked once a second, so a step is noticed late. The next one still counts from when this one was due, or an hour
    // would be short of a step.
    private DateTimeOffset NextStep(DateTimeOffset due, DateTimeOffset now)
    {
        var step = TimeSpan.FromMilliseconds(gameModel.IncreaseEnergyTimeout);
        // With a step of 60 s due at 12:00:00 and noticed at 12:00:01, the next is due at
        // 12:01:00. Noticed only at 12:05:00, it is due at 12:06:00.
        return due + step > now ? due + step : now + step;
    }

    // Each check adds one step at most. Steps missed while the game slept come with the server's next balances.
    private async Task RestoreEnergy()
    {
        // Set before the first await, thus before the caller gets control back.
        _isRestoring = true;
        while (_restoreEnergyTimestamp is { } next && model.EnergyAmount.Value < model.MaxEnergy.Value)
        {
            var now = loop.RealTime.GetUtcNow();
            if (now >= next)
            {
                // The last step is cut at the maximum: 48 and a step of 5 give 50 if the maximum
                // is 50.
                model.EnergyAmount.Value = Math.Min(model.EnergyAmount.Value + gameModel.EnergyRecover, model.MaxEnergy.Value);
                if (model.EnergyAmount.Value >= model.MaxEnergy.Value)
                {
                    _restoreEnergyTimestamp = null;
                    break;
                }

                next = NextStep(next, now);
                _restoreEnergyTimestamp = next;
            }

            model.RemainingTimeRestoreEnergy.Value = next - now;
            // Waits on the same clock that gives the current time above.
            await Task.Delay(TimeSpan.FromSeconds(1), loop.RealTime);
        }

        // Once the loop is over, energy spent later doesn't wake it. Only the next call of
        // UpdateEnergyRestoringTime does, which needs the flag cleared.
        model.RemainingTimeRestoreEnergy.Value = TimeSpan.Zero;
        _isRestoring = false;
    }
}
