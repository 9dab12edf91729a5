using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Wheel;

// The road of one turn, from the push to the coins in the player's purse.
public partial class WheelController
{
    // Where the wheel stops if there is no prize to show: the pointer stands between two sectors.
    private const float BetweenSectors = WheelModel.SectorAngle / 2;

    [Inject] private readonly FailureWindows _failures = null!;

    // A turn whose prize the player hasn't seen. Asked again, the server gives the same prize.
    private (bool IsElite, Func<Task<WheelSpinResponse?>> Ask)? _unseen;
    private int _spinSound;
    private int _winSound;
    private int _fountainSound;

    /// <param name="ask">Asks what the turn brings, once the wheel is at full speed.</param>
    protected async Task StartSpinning(Func<Task<WheelSpinResponse?>> ask)
    {
        _frames.TargetFrameRate = DynamicFrames.Moving;
        _model.WheelIsSpinning.Value = true;
        _unseen = (_isElite, ask);
        _sync.PauseForShow();
        _spinSound = _audio.PlaySound(Sounds.WheelSpin);
        View.Glow.Turn(true);
        await View.WheelTransform.Push();

        var answer = ask();
        await AsyncHelper.WaitUntilAsync(() => _disposed || HasRunEnough(answer.IsCompleted), 20);
        if (_disposed || !answer.IsCompleted || await answer is not { sector: >= 0 and < WheelModel.NumberOfSectors } prize)
        {
            HearLate(answer).Forget();
            await GiveUp(answer);
            return;
        }

        _unseen = null;
        LogStop(prize.sector, prize.winAmount, prize.timeLeftUntilFreeSpin, prize.energy, prize.startupCostPerEnergy);
        var freeSpinAt = _model.TimeAfter(prize.timeLeftUntilFreeSpin);
        await StopAt(prize.sector * WheelModel.SectorAngle);
        await AfterEndSpinning(prize.winAmount, prize.energy);
        await TakeOver(prize, freeSpinAt);
    }

    /// <summary>Shows a prize until the player has taken it, and pays it.</summary>
    /// <param name="coins">The prize.</param>
    /// <param name="energy">What the turn has left the player.</param>
    protected async Task AfterEndSpinning(long coins, long energy)
    {
        Silence(ref _spinSound);
        _audio.PlaySound(Sounds.WheelStop);
        _winSound = _audio.PlaySound(Sounds.WheelWin, loopCount: 0);
        View.Glow.Pulse();
        View.WheelTransform.Chosen.Celebrate();
        await View.Reward.Rise(_settings.DurationVFXAnimationStep1);
        if (_disposed)
        {
            return;
        }

        await View.Reward.Offer(coins, View.WheelTransform.Chosen.IsGreatest);

        Silence(ref _winSound);
        View.WheelFlyCoinEffManager.Play();
        _player.SetCoinsValue(_player.Model.MoneyAmount.CurrentValue + coins);
        _player.SetEnergyValue(energy);

        // The player may have got more of both while the prize waited, so the server's balances count.
        TakeBalancesOver();
        _fountainSound = _audio.PlaySound(Sounds.WheelFountain, loopCount: 0);
        await View.Reward.Leave(_settings.DurationVFXAnimation2);
        await _loop.Motions.Wait(_settings.DurationVFXAnimationStep3).OwnedBy(View);
        Silence(ref _fountainSound);
        View.Glow.Rest();
        _frames.TargetFrameRate = DynamicFrames.Resting;
    }

    protected void Finish() => _model.WheelIsSpinning.Value = false;

    private bool HasRunEnough(bool isAnswered) =>
        View.WheelTransform.RunningTime >= (isAnswered ? _settings.MinimumSpinningTime : _settings.MaximumSpinningTime);

    private async Task StopAt(float angle)
    {
        await View.WheelTransform.Brake(angle);
        View.Glow.Turn(false);
        await View.WheelTransform.Rest();
    }

    private async Task TakeOver(WheelSpinResponse prize, DateTimeOffset freeSpinAt)
    {
        _model.StartupCostPerEnergy.Value = prize.startupCostPerEnergy;
        _model.SetFreeSpinTime(freeSpinAt);
        if (_disposed)
        {
            return;
        }

        View.FadeTimeLeft(1);
        AnalyticsHelper.LogReceiveRewardGoodEvent(
            _analytics, prize.winAmount, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.Wheel);

        // If the prize has waited for hours, the next free turn is ready already.
        if (prize is WheelFreeSpinResponse && !_model.FreeSpinIsReady)
        {
            await ChangeToElite();
        }
        else
        {
            // A paid turn whose answer was lost may be shown when the next free one is ready already.
            ActivateAllEliteSwitcher(elite: !_model.FreeSpinIsReady);
            Finish();
        }
    }

    private async Task GiveUp(Task<WheelSpinResponse?> answer)
    {
        if (_disposed)
        {
            return;
        }

        LogStop(-1, 0, _model.TimeLeftUntilFreeSpin.Value, Energy, _model.StartupCostPerEnergy.Value);
        await StopAt(BetweenSectors);
        Silence(ref _spinSound);
        _frames.TargetFrameRate = DynamicFrames.Resting;
        Finish();
        TakeBalancesOver();
        bool isRefused = answer.IsCompleted && await answer is not null;
        if (!isRefused)
        {
            _failures.OfferRetry().Forget();
        }
    }

    // The server may have booked a turn that the wheel no longer waits for, and says in any case when the next free one is due.
    private async Task HearLate(Task<WheelSpinResponse?> answer)
    {
        if (await answer is not { } news)
        {
            return;
        }

        var freeSpinAt = _model.TimeAfter(news.timeLeftUntilFreeSpin);
        await _model.WheelIsSpinning.Until(static isSpinning => !isSpinning);
        if (news.sector < 0)
        {
            _unseen = null;
        }
        else if (_unseen is { } unseen)
        {
            // Asked again, the server would still say how long it was to the next free turn then.
            _unseen = unseen with
            {
                Ask = () => Task.FromResult<WheelSpinResponse?>(news with { timeLeftUntilFreeSpin = _model.TimeLeft }),
            };
        }

        _model.StartupCostPerEnergy.Value = news.startupCostPerEnergy;
        _model.SetFreeSpinTime(freeSpinAt);
        if (!_disposed)
        {
            ActivateAllEliteSwitcher(elite: !_model.FreeSpinIsReady);

            // The player may be back at the reels, whose win is still a secret.
            _sync.SyncAll();
        }
    }

    private void LogStop(int sector, long win, long timeLeft, long energy, long price) => _log.Info(
        $"sector: {sector}, win: {win}, timeLeftUntilFreeSpin: {timeLeft}, next value energy: {energy}, startupCostPerEnergy: {price}");

    private void SilenceAll()
    {
        Silence(ref _spinSound);
        Silence(ref _winSound);
        Silence(ref _fountainSound);
    }

    private void Silence(ref int sound)
    {
        if (sound != 0)
        {
            _audio.StopSound(sound);
        }

        sound = 0;
    }
}
