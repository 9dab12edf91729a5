using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Wheel;

// The road of one turn, from the push to the coins in the player's purse.
public partial class WheelController
{
    private const float SectorAngle = 360f / WheelModel.NumberOfSectors;

    // Where a turn stops that nobody has answered: the pointer shows no prize.
    private const float BetweenSectors = SectorAngle / 2;

    [Inject] private readonly GameLoop _loop = null!;
    private int _spinSound;
    private int _winSound;
    private int _fountainSound;

    /// <param name="ask">Asks what the turn brings, once the wheel is at full speed.</param>
    protected async Task Turn(Func<Task<WheelSpinResponse?>> ask)
    {
        _frames.TargetFrameRate = DynamicFrames.Moving;
        _model.WheelIsSpinning.Value = true;
        _server.HoldBalancesBack();
        _sync.PauseForSync();
        _spinSound = _audio.PlaySound(Sounds.WheelSpin);
        View.Glow.Turn(true);
        await View.Wheel.Push();

        var answer = Ask(ask);
        await AsyncHelper.WaitUntilAsync(() => _disposed || HasRunEnough(answer.IsCompleted), 20);
        if (_disposed)
        {
            return;
        }

        bool isAnswered = answer.IsCompleted;
        var prize = isAnswered ? await answer : null;
        View.Glow.Turn(false);
        if (prize is { sector: >= 0 and < WheelModel.NumberOfSectors })
        {
            var freeSpinAt = _model.TimeAfter(prize.timeLeftUntilFreeSpin);
            await View.Wheel.StopAt(prize.sector * SectorAngle);
            await HandOver(prize.winAmount);
            await TakeOver(prize, freeSpinAt);
        }
        else
        {
            await View.Wheel.StopAt(BetweenSectors);
            GiveUp();
            if (!isAnswered)
            {
                await HearLate(answer);
            }
        }
    }

    /// <summary>Shows a prize until the player has taken it, and pays it.</summary>
    protected async Task HandOver(long coins)
    {
        Silence(ref _spinSound);
        _audio.PlaySound(Sounds.WheelStop);
        _winSound = _audio.PlaySound(Sounds.WheelWin, loopCount: 0);
        View.Glow.Pulse();
        View.Wheel.Chosen.Celebrate();
        await _loop.Motions.Wait(_settings.CelebrationTime, static () => { }).OwnedBy(View);
        if (_disposed)
        {
            return;
        }

        await View.Reward.Offer(coins, _settings.DurationVFXAnimationStep1);

        Silence(ref _winSound);
        View.CoinFlight.Play();
        _player.SetCoinsValue(_player.Model.MoneyAmount.CurrentValue + coins);
        TakeBalancesOver();
        _fountainSound = _audio.PlaySound(Sounds.WheelFountain, loopCount: 0);
        await View.Reward.Leave(_settings.DurationVFXAnimation2);
        await _loop.Motions.Wait(_settings.DurationVFXAnimationStep3, static () => { }).OwnedBy(View);
        Silence(ref _fountainSound);
        View.Glow.Rest();
        _frames.TargetFrameRate = DynamicFrames.Resting;
    }

    protected void Finish() => _model.WheelIsSpinning.Value = false;

    private bool HasRunEnough(bool isAnswered) =>
        View.Wheel.RunningTime >= (isAnswered ? _settings.MinimumSpinningTime : _settings.MaximumSpinningTime);

    private async Task<WheelSpinResponse?> Ask(Func<Task<WheelSpinResponse?>> ask)
    {
        try
        {
            return await ask();
        }
        catch (Exception problem)
        {
            _log.Error(problem, "The wheel got no answer.");
            return null;
        }
    }

    private async Task TakeOver(WheelSpinResponse prize, DateTimeOffset freeSpinAt)
    {
        if (_disposed)
        {
            return;
        }

        _player.SetEnergyValue(prize.energy);
        _model.StartupCostPerEnergy.Value = prize.startupCostPerEnergy;
        _model.WaitUntil(freeSpinAt);
        AnalyticsHelper.LogReceiveRewardGoodEvent(_analytics, prize.winAmount, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.Wheel);
        if (prize is WheelFreeSpinResponse)
        {
            await ChangeToElite();
        }
        else
        {
            Finish();
        }
    }

    private void GiveUp()
    {
        Silence(ref _spinSound);
        _frames.TargetFrameRate = DynamicFrames.Resting;
        Finish();
        TakeBalancesOver();
        _internet.ShowInternetErrorPopup();
    }

    // The server may have booked a turn that the wheel no longer waits for.
    private async Task HearLate(Task<WheelSpinResponse?> answer)
    {
        if (await answer is { } prize && !_disposed && !_model.WheelIsSpinning.Value)
        {
            _model.StartupCostPerEnergy.Value = prize.startupCostPerEnergy;
            _model.WaitUntil(_model.TimeAfter(prize.timeLeftUntilFreeSpin));
            SwitchTo(elite: !_model.FreeSpinIsReady);
            TakeBalancesOver();
        }
    }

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
