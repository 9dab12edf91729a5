using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;
using R3;
using static HoardQuest.Game.Slot.SlotGameModel;

namespace HoardQuest.Game.Slot;

// What starts a spin: the button, code that has taken the button over, and the machine itself.
public partial class SlotGameController
{
    private const int AutoSpinVibration = 500;

    private readonly Queue<Action> _queueOfSpinActions = new();
    [Inject] private readonly VibrationManager _vibration = null!;
    private Action? _externalSpinProcessor;
    private Action? _externalAutoSpinProcessor;
    private IDisposable? _rewardWindowsWait;
    private bool _isPressedToStop;
    private double _stoppedAt = double.NegativeInfinity;

    private string[] ActiveGameEventIds => [.. _gameEvents.ActiveGameEvents.Select(static gameEvent => gameEvent.Id)];

    public void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor) =>
        (_externalSpinProcessor, _externalAutoSpinProcessor) = (spinProcessor, autoSpinProcessor);

    public bool DisableAutospin()
    {
        SetAutoSpin(false);
        CallOffWaitingSpin();
        return _model is { IsAutoSpin.Value: false, IsWaiting.Value: WaitingType.None, SpinIsRoll.Value: false };
    }

    /// <summary>Asks for a certain outcome; takes the place of the next spin if the reels turn.</summary>
    public void DebugSpin(SlotType slotType)
    {
        _queueOfSpinActions.Enqueue(() => Spin(new SlotMachineTurnDebugRequest
        {
            slotType = slotType, multiplier = _model.CurrentRate.Value.BetValue, activeGameEvents = ActiveGameEventIds,
        }));
        GoThrowSpinTasksQueue().Forget();
    }

    private void BindSpinButton(SpinButtonViewController spinButton)
    {
        var button = spinButton.SpinButton;
        _player.Model.EnergyAmount.Where(energy => energy == 0 && _model.IsAutoSpin.Value)
            .Subscribe(_ => StopWithoutEnergy(spinButton)).AddTo(_initDisposables);
        On(handler => button.PointerDown += handler, handler => button.PointerDown -= handler, () => PressSpinButton(spinButton));
        On(handler => button.ButtonDown += handler, handler => button.ButtonDown -= handler, StartSpin);
        On(handler => button.PointerUp += handler, handler => button.PointerUp -= handler, () => ReleaseSpinButton(spinButton));
        On(handler => button.PointerDownMore2Seconds += handler, handler => button.PointerDownMore2Seconds -= handler, HoldSpinButton);
        _model.IsAutoSpin.Subscribe(isOn => ShowAutoSpin(spinButton, isOn)).AddTo(_initDisposables);
        _model.SpinIsRoll.Where(isRolling => !isRolling && _model.IsAutoSpin.Value)
            .Subscribe(_ => SpinAgain().Forget()).AddTo(_initDisposables);
        _player.NumSpins.Where(spins => spins >= _slotMachineSettings.numSpinsForAutospinEnabled).Take(1)
            .Do(_ => _log.Info("<color=#ff0000>AUTOSPIN IS ON!</color>"))
            .SelectMany(_ => FollowLessons())
            .Subscribe(isInLesson => spinButton.ShowAutoSpinLabel(!isInLesson))
            .AddTo(_initDisposables);
    }

    // Automatic spinning can't be switched on during a lesson, so the hint for it is hidden then.
    private Observable<bool> FollowLessons() => Observable.FromEvent<TutorialIsActiveHandler, bool>(
            static react => (_, isActive) => react(isActive),
            react => _tutorials.TutorialIsActiveChangeEvent += react,
            react => _tutorials.TutorialIsActiveChangeEvent -= react)
        .Prepend(_tutorials.TutorialIsActive);

    // Buttons may outlive the controller that they serve.
    private void On(Action<Action> add, Action<Action> remove, Action react) =>
        Observable.FromEvent(add, remove).Subscribe(_ => react()).AddTo(_initDisposables);

    // If the first click of a double click has stopped automatic spinning, the second mustn't start a spin.
    private void PressSpinButton(SpinButtonViewController spinButton)
    {
        _isPressedToStop = _model.IsAutoSpin.Value;
        if (_isPressedToStop)
        {
            DisableAutospin();
        }
        else if (_model.SpinIsRoll.Value || _loop.RealTime.Seconds - _stoppedAt < Touches.DoubleClickTime)
        {
            spinButton.SetUpDownWhenSpinning();
        }
        else
        {
            spinButton.SetUpDown(true);
        }
    }

    // If a press has stopped automatic spinning, holding it mustn't start it again.
    private void HoldSpinButton()
    {
        if (!_isPressedToStop)
        {
            RunAutoSpinProcessor();
        }
    }

    private void ReleaseSpinButton(SpinButtonViewController spinButton)
    {
        if (_isPressedToStop)
        {
            (_isPressedToStop, _stoppedAt) = (false, _loop.RealTime.Seconds);
        }

        if (!_model.IsAutoSpin.Value)
        {
            spinButton.SetUpDown(false);
        }
    }

    // A press while an outcome is played out normally starts the next spin after it. But an attack or a raid leads the player away first,
    // and a spin on their return would come as a surprise.
    private void StartSpin()
    {
        if (_model.IsWaiting.Value == WaitingType.Delay && _outcome?.Outcome is SlotType.Attack or SlotType.Raid)
        {
            return;
        }

        _audio.PlaySound(Sounds.ButtonSpin);
        RunSpinProcessor();
    }

    private void ShowAutoSpin(SpinButtonViewController spinButton, bool isOn)
    {
        spinButton.SetUpDown(isOn);
        spinButton.SetUpAutoSpin(isOn);
        foreach (var reel in Reels)
        {
            reel.OnAutoSpinEnable(isOn);
        }
    }

    private void StopWithoutEnergy(SpinButtonViewController spinButton)
    {
        _model.IsWaiting.Value = WaitingType.None;
        spinButton.SetUpDown(false);
        DisableAutospin();
    }

    // The next spin clears away what this one has won, so the player gets a moment to see it.
    private async Task SpinAgain()
    {
        await Task.Delay(TimeSpan.FromSeconds(_outcome?.Outcome is null ? 0.1 : 0.6), _loop.GameTime);
        await AsyncHelper.WaitUntilAsync(() => _disposed || !View.Effects.CoinWinEffect.IsPlaying, 50);
        await _model.IsAutoSpin.CombineLatest(_model.IsWaiting, static (isOn, waiting) => !isOn || waiting != WaitingType.Delay)
            .Until(static isOver => isOver);
        if (!_disposed && _model.IsAutoSpin.Value)
        {
            RunSpinProcessor();
        }
    }

    private void RunSpinProcessor() => (_externalSpinProcessor ?? DefaultSpinProcessor)();

    private void RunAutoSpinProcessor() => (_externalAutoSpinProcessor ?? DefaultAutoSpinProcessor)();

    private void DefaultSpinProcessor() => GoThrowSpinTasksQueue().Forget();

    private void DefaultAutoSpinProcessor()
    {
        SetAutoSpin(!_model.IsAutoSpin.Value);
        GoThrowSpinTasksQueue().Forget();
    }

    private void SetAutoSpin(bool value)
    {
        value &= _player.NumSpins.CurrentValue >= _slotMachineSettings.numSpinsForAutospinEnabled && !_tutorials.TutorialIsActive;
        if (value == _model.IsAutoSpin.Value)
        {
            return;
        }

        if (value)
        {
            _vibration.Vibrate(AutoSpinVibration);
        }

        _model.IsAutoSpin.Value = value;
    }

    private async Task GoThrowSpinTasksQueue()
    {
        if (_model.SpinIsRoll.Value)
        {
            return;
        }

        if (_queueOfSpinActions.TryDequeue(out var spin))
        {
            spin();
        }
        else
        {
            await DefaultSpin();
        }
    }

    private async Task DefaultSpin()
    {
        if (_model.IsWaiting.Value == WaitingType.Terminate)
        {
            return;
        }

        await _model.IsWaiting.Until(static waiting => waiting == WaitingType.None);
        if (!_disposed)
        {
            SpinAfterRewardWindows(new SlotMachineTurnRequest
            {
                multiplier = _model.CurrentRate.Value.BetValue, activeGameEvents = ActiveGameEventIds,
            });
        }
    }

    // Windows that hand out prizes come first. However often the player presses meanwhile, only one spin waits for them.
    private void SpinAfterRewardWindows(SlotMachineTurnRequest request)
    {
        if (!_container.TryResolve<IGameEventCoinsProcessor>(out var coins) || !coins.LockedByGetCoinsWindow.CurrentValue)
        {
            Spin(request);
            return;
        }

        _rewardWindowsWait ??= coins.LockedByGetCoinsWindow
            .Where(static isLocked => !isLocked)
            .Take(1)
            .Subscribe(_ =>
            {
                _rewardWindowsWait = null;
                Spin(request);
            })
            .AddTo(_initDisposables);
    }

    // The player does something else by now, and no longer expects the spin that waits for the prizes.
    private void CallOffWaitingSpin()
    {
        _rewardWindowsWait?.Dispose();
        _rewardWindowsWait = null;
    }
}
