using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>
/// Moves one reel: it speeds up, rolls on until it knows its symbol and has rolled long enough, and then stops on it.
/// </summary>
public sealed class SlotListContainerController(SlotListContainerView view) : Node
{
    private const float StepTime = 1f / GameLoop.FixedStepsPerSecond;

    [Inject] private readonly SlotMachineLook _look = null!;
    private Phase _phase;
    private SlotType _target;
    private Action? _finishEvent;
    private float _rollTime;
    private float _rollTimeToMaxSpeed;
    private float _rollTimeToZeroSpeed;
    private float _rollSpeed;
    private float _time;

    private enum Phase
    {
        Still,
        Rolling,
        Stopping,
    }

    public SlotListContainerView View => view;

    /// <summary>Forgets the last symbol, so that the reel rolls until it hears of the next.</summary>
    public void ResetAndSetFinishCallback(Action callback)
    {
        _rollTime = float.PositiveInfinity;
        _finishEvent = callback;
    }

    public void Roll()
    {
        view.Settle();
        (_phase, _time, _rollSpeed) = (Phase.Rolling, 0, 0);
    }

    /// <summary>Says on which symbol to stop, and for how long to roll at full speed at least.</summary>
    public void SetTargetAndRollTime(SlotType target, float time) => (_target, _rollTime) = (target, time);

    /// <summary>Makes the reel start and stop faster while the machine spins by itself.</summary>
    public void OnAutoSpinEnable(bool enabled) =>
        (_rollTimeToMaxSpeed, _rollTimeToZeroSpeed) = enabled
            ? (_look.AutoSpinRollTimeToMaxSpeed, _look.AutoSpinRollTimeToZeroSpeed)
            : (_look.RollTimeToMaxSpeed, _look.RollTimeToZeroSpeed);

    /// <summary>Puts the reel on a symbol at once, without rolling.</summary>
    public void Show(SlotType symbol) => view.StripPosition = -PlaceOf(symbol);

    protected override void Created() => OnAutoSpinEnable(enabled: false);

    protected override void FixedUpdate()
    {
        if (_phase == Phase.Rolling)
        {
            KeepRolling();
        }
        else if (_phase == Phase.Stopping)
        {
            Brake();
        }
    }

    private float PlaceOf(SlotType symbol) => view.List.Icons[symbol].StripPlace;

    private void KeepRolling()
    {
        _rollSpeed = Math.Min(_rollSpeed + (StepTime * _look.RollSpeedMax / _rollTimeToMaxSpeed), _look.RollSpeedMax);
        view.BlurValue = _rollSpeed / _look.RollSpeedMax;
        view.StripPosition = (view.StripPosition - (_rollSpeed * StepTime)) % view.List.ListHeight;
        _time += StepTime;
        if (_time >= _rollTimeToMaxSpeed + _rollTime)
        {
            // Stopping always takes one whole turn of the strip, so the strip jumps to where that turn begins. At this speed no symbol can
            // be made out.
            (_phase, _time) = (Phase.Stopping, 0);
        }
    }

    private void Brake()
    {
        _time += StepTime / _rollTimeToZeroSpeed;
        if (_time > _look.DefaultEffectEnd)
        {
            Finish();
            return;
        }

        float way = _look.DefaultEffect.Evaluate(_time);
        view.BlurValue = way;
        view.StripPosition = (view.List.ListHeight * way) - PlaceOf(_target);
    }

    private void Finish()
    {
        _phase = Phase.Still;
        view.BlurValue = 0;
        Show(_target);
        view.Land(_target);
        _finishEvent?.Invoke();
    }
}
