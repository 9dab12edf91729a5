using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Slot.Wheel;

public enum WheelPhase
{
    GatheringSpeed,
    Running,
    Stopping,
    Resting,
}

/// <summary>One turn of the wheel: it gathers speed, runs on until it is told where to stop, and comes to rest right there.</summary>
public sealed class WheelTurn(WheelMotion settings, float angle)
{
    private const float FullTurn = 360;
    private const float HalfSector = WheelModel.SectorAngle / 2;

    // Degrees a second. Even if the curve of the start ends in a standstill, the wheel has to run on to its sector.
    private const float LeastSpeed = 90;

    private Curve _curve = settings.StartWeelSpinningAnimationCurve;
    private float _from = angle;
    private float _offset;
    private float _seconds = settings.StartWeelSpinningSeconds;
    private float _left = settings.StartWeelSpinningSeconds;
    private float? _target;

    /// <summary>Degrees anticlockwise, whole turns included.</summary>
    public float Angle { get; private set; } = angle;

    /// <summary>Degrees a second while it runs on.</summary>
    public float Speed { get; } = SpeedAfter(settings);

    /// <summary>Seconds that it has run on at full speed.</summary>
    public float RunningTime { get; private set; }

    public WheelPhase Phase { get; private set; }

    /// <summary>Tells the wheel at which angle to come to rest.</summary>
    public void StopAt(float target) => _target = target;

    public void Advance(float seconds)
    {
        while (seconds > 0 && Phase != WheelPhase.Resting)
        {
            seconds = Phase == WheelPhase.Running ? Run(seconds) : Follow(seconds);
        }
    }

    // Both give back the time that is left for the next phase.
    private float Run(float seconds)
    {
        float ahead = _target is { } target ? WayToBrakesOf(target) : float.PositiveInfinity;
        float time = Math.Min(seconds, ahead / Speed);
        Angle += Speed * time;
        RunningTime += time;
        if (time < seconds || ahead == 0)
        {
            Brake(_target!.Value);
        }

        return seconds - time;
    }

    private float Follow(float seconds)
    {
        float time = Math.Min(seconds, _left);
        _left -= time;
        float left = _left / _seconds;
        Angle = _from + (FullTurn * Math.Clamp(_curve.Evaluate(left), 0, 1)) + (_offset * (1 - left));
        if (_left <= 0)
        {
            Phase++;
        }

        return seconds - time;
    }

    // The brakes take hold where the target's sector begins or, if the wheel is already in that sector, at once.
    private float WayToBrakesOf(float target)
    {
        float ahead = Wrap(target - HalfSector - Angle);
        return ahead > FullTurn - (2 * HalfSector) ? 0 : ahead;
    }

    private void Brake(float target)
    {
        _offset = Wrap(target - Angle + HalfSector) - HalfSector;
        (_from, _curve) = (Angle, settings.EndWeelSpinningAnimationCurve);
        _left = _seconds = settings.EndWeelSpinningSeconds;
        Phase = WheelPhase.Stopping;
    }

    private static float Wrap(float degrees) => ((degrees % FullTurn) + FullTurn) % FullTurn;

    // Taken from the curve and not from the last frame, which may have been a long one.
    private static float SpeedAfter(WheelMotion settings)
    {
        const float Moment = 0.01f;
        float way = FullTurn * (1 - settings.StartWeelSpinningAnimationCurve.Evaluate(Moment));
        return Math.Max(LeastSpeed, way / (Moment * settings.StartWeelSpinningSeconds));
    }
}
