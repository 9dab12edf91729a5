using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;
using R3;
using static HoardQuest.Game.Slot.SlotGameModel;

namespace HoardQuest.Game.Slot.SpinButton;

/// <summary>What starts a spin: the button, code that has taken the button over, and the machine itself.</summary>
public sealed class SpinStarter(SlotGameController machine) : IDisposable
{
    private const int AutoSpinVibration = 500;

    // Less than the pause between two turns, so that a spin that has waited goes before an offer.
    private const int LookAgain = 25;

    private static readonly TimeSpan TimeToSeeSymbols = TimeSpan.FromSeconds(0.1);
    private static readonly TimeSpan TimeToLetPrizeIn = TimeSpan.FromSeconds(0.4);

    private readonly CompositeDisposable _subscriptions = [];
    private readonly Queue<Action> _queueOfSpinActions = new();
    private readonly SpinButtonViewController _button = machine.View.SpinButtonViewController;
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly SlotGameModel _model = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IGameEventsManager _gameEvents = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly VibrationManager _vibration = null!;
    private Action? _externalSpinProcessor;
    private Action? _externalAutoSpinProcessor;
    private IDisposable? _rewardWindowsWait;
    private bool _isPressedToStop;
    private double _stoppedAt = double.NegativeInfinity;
    private double _forgottenAt = double.NegativeInfinity;

    private int SpinsForAutoSpin => _settings.GetSettings<SlotMachineSettings>().numSpinsForAutospinEnabled;

    private bool IsCovered =>
        _windows.GetWindows().Length > 0
        || (_container.TryResolve<IGameEventCoinsProcessor>(out var coins) && coins.LockedByGetCoinsWindow.CurrentValue);

    private string[] ActiveGameEventIds => [.. _gameEvents.ActiveGameEvents.Select(static gameEvent => gameEvent.Id)];

    public void Construct()
    {
        _player.Model.EnergyAmount.Where(energy => energy == 0 && _model.IsAutoSpin.Value)
            .Subscribe(_ => StopWithoutEnergy()).AddTo(_subscriptions);
        _button.SpinButton.PointerDown += PressSpinButton;
        _button.SpinButton.ButtonDown += StartSpin;
        _button.SpinButton.PointerUp += ReleaseSpinButton;
        _button.SpinButton.PointerDownMore2Seconds += HoldSpinButton;
        _model.IsAutoSpin.Subscribe(ShowAutoSpin).AddTo(_subscriptions);
        _model.SpinIsRoll.Where(isRolling => !isRolling && _model.IsAutoSpin.Value)
            .Subscribe(_ => SpinAgain().Forget()).AddTo(_subscriptions);
        _player.NumSpins.Where(spins => spins >= SpinsForAutoSpin).Take(1)
            .Do(_ => _log.Info("<color=#ff0000>AUTOSPIN IS ON!</color>"))
            .SelectMany(_ => FollowLessons())
            .Subscribe(isInLesson => _button.ShowAutoSpinLabel(!isInLesson))
            .AddTo(_subscriptions);
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _button.SpinButton.PointerDown -= PressSpinButton;
        _button.SpinButton.ButtonDown -= StartSpin;
        _button.SpinButton.PointerUp -= ReleaseSpinButton;
        _button.SpinButton.PointerDownMore2Seconds -= HoldSpinButton;
    }

    /// <inheritdoc cref="ISlotGameController.SetProcessors"/>
    public void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor) =>
        (_externalSpinProcessor, _externalAutoSpinProcessor) = (spinProcessor, autoSpinProcessor);

    /// <inheritdoc cref="ISlotGameController.DisableAutospin"/>
    public bool DisableAutospin()
    {
        SetAutoSpin(false);
        EndRewardWindowsWait();
        return _model is { IsAutoSpin.Value: false, IsWaiting.Value: WaitingType.None, SpinIsRoll.Value: false };
    }

    /// <inheritdoc cref="ISlotGameController.ForgetPress"/>
    public void ForgetPress()
    {
        if (!_model.IsAutoSpin.Value)
        {
            _forgottenAt = _loop.RealTime.Seconds;
            EndRewardWindowsWait();
        }
    }

    /// <summary>Asks for a certain outcome; takes the place of the next spin if the reels turn.</summary>
    public void DebugSpin(SlotType slotType)
    {
        _queueOfSpinActions.Enqueue(() => machine.Spin(new SlotMachineTurnDebugRequest
        {
            slotType = slotType, multiplier = _model.CurrentRate.Value.BetValue, activeGameEvents = ActiveGameEventIds,
        }));
        GoThrowSpinTasksQueue().Forget();
    }

    public void SetAutoSpin(bool value)
    {
        value &= _player.NumSpins.CurrentValue >= SpinsForAutoSpin && !_tutorials.TutorialIsActive;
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

    // Automatic spinning can't be switched on during a lesson, so the hint for it is hidden then.
    private Observable<bool> FollowLessons() => Observable.FromEvent<TutorialIsActiveHandler, bool>(
            static react => (_, isActive) => react(isActive),
            react => _tutorials.TutorialIsActiveChangeEvent += react,
            react => _tutorials.TutorialIsActiveChangeEvent -= react)
        .Prepend(_tutorials.TutorialIsActive);

    // If the first click of a double click has stopped automatic spinning, the second mustn't start a spin.
    private void PressSpinButton()
    {
        _isPressedToStop = _model.IsAutoSpin.Value;
        if (_isPressedToStop)
        {
            DisableAutospin();
        }
        else if (_model.SpinIsRoll.Value || _loop.RealTime.Seconds - _stoppedAt < Touches.DoubleClickTime)
        {
            _button.SetUpDownWhenSpinning();
        }
        else
        {
            _button.SetUpDown(true);
        }
    }

    // If a press has stopped automatic spinning, holding it mustn't start it again.
    private void HoldSpinButton()
    {
        if (!_isPressedToStop)
        {
            (_externalAutoSpinProcessor ?? DefaultAutoSpinProcessor)();
        }
    }

    private void ReleaseSpinButton()
    {
        if (_isPressedToStop)
        {
            (_isPressedToStop, _stoppedAt) = (false, _loop.RealTime.Seconds);
        }

        if (!_model.IsAutoSpin.Value)
        {
            _button.SetUpDown(false);
        }
    }

    // A press while an outcome is played out normally starts the next spin after it. But an attack or a raid leads the player away first,
    // and a spin on their return would come as a surprise.
    private void StartSpin()
    {
        if (_model.IsWaiting.Value == WaitingType.Delay && machine.Outcome is SlotType.Attack or SlotType.Raid)
        {
            return;
        }

        _audio.PlaySound(Sounds.ButtonSpin);
        RunSpinProcessor();
    }

    private void ShowAutoSpin(bool isOn)
    {
        _button.SetUpDown(isOn);
        _button.SetUpAutoSpin(isOn);
        foreach (var reel in machine.Reels)
        {
            reel.OnAutoSpinEnable(isOn);
        }
    }

    private void StopWithoutEnergy()
    {
        _model.IsWaiting.Value = WaitingType.None;
        _button.SetUpDown(false);
        DisableAutospin();
    }

    // Won coins still fly while the next spin begins. A prize that comes in between goes first, and so does an outcome that is played out.
    private async Task SpinAgain()
    {
        await Task.Delay(_turns.IsAwaited(Turn.Prize) ? TimeToLetPrizeIn : TimeToSeeSymbols, _loop.GameTime);
        await AsyncHelper.WaitUntilAsync(() => !_turns.IsTaken || !_model.IsAutoSpin.Value, LookAgain);
        await _model.IsAutoSpin.CombineLatest(_model.IsWaiting, static (isOn, waiting) => !isOn || waiting != WaitingType.Delay)
            .Until(static isOver => isOver);
        if (!_subscriptions.IsDisposed && _model.IsAutoSpin.Value)
        {
            RunSpinProcessor();
        }
    }

    private void RunSpinProcessor() => (_externalSpinProcessor ?? DefaultSpinProcessor)();

    private void DefaultSpinProcessor() => GoThrowSpinTasksQueue().Forget();

    private void DefaultAutoSpinProcessor()
    {
        SetAutoSpin(!_model.IsAutoSpin.Value);
        GoThrowSpinTasksQueue().Forget();
    }

    private async Task DefaultSpin()
    {
        if (_model.IsWaiting.Value == WaitingType.Terminate)
        {
            return;
        }

        var (askedAt, wasAutoSpin) = (_loop.RealTime.Seconds, _model.IsAutoSpin.Value);
        await _model.IsWaiting.Until(static waiting => waiting == WaitingType.None);

        // A player who has pressed STOP meanwhile, has ended automatic spinning some other way, or does something else by now, no longer
        // expects this spin.
        bool isExpected = !_isPressedToStop && Math.Max(_stoppedAt, _forgottenAt) < askedAt && (_model.IsAutoSpin.Value || !wasAutoSpin);
        if (!_subscriptions.IsDisposed && isExpected)
        {
            SpinAfterRewardWindows(new SlotMachineTurnRequest
            {
                multiplier = _model.CurrentRate.Value.BetValue, activeGameEvents = ActiveGameEventIds,
            });
        }
    }

    private void EndRewardWindowsWait()
    {
        _rewardWindowsWait?.Dispose();
        _rewardWindowsWait = null;
    }

    // Windows come first: prizes that are on their way, and whatever has opened since the press. However often the player presses
    // meanwhile, only one spin waits.
    private void SpinAfterRewardWindows(SlotMachineTurnRequest request)
    {
        EndRewardWindowsWait();
        if (!IsCovered)
        {
            machine.Spin(request);
            return;
        }

        string? player = _restService.UserId.CurrentValue;
        _rewardWindowsWait = Observable.Interval(TimeSpan.FromMilliseconds(LookAgain), _loop.RealTime)
            .Where(_ => !IsCovered && !_turns.IsTaken)
            .Take(1)
            .Subscribe(_ =>
            {
                _rewardWindowsWait = null;
                if (_restService.IsHere(player))
                {
                    machine.Spin(request);
                }
            })
            .AddTo(_subscriptions);
    }
}
