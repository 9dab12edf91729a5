using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>How the wheel turns. Its curves lead from the share of time that is left to the share of the way that is done.</summary>
public sealed record WheelMotion
{
    /// <summary>A heavy wheel that is pushed: slow to come, then faster and faster.</summary>
    public Curve StartWeelSpinningAnimationCurve { get; init; } = new(new CurvePoint(0, 1, 0, -3), new CurvePoint(1, 0));

    /// <summary>Takes over the speed that the start has reached, and crawls through the last sector.</summary>
    public Curve EndWeelSpinningAnimationCurve { get; init; } =
        new(new CurvePoint(0, 1), new CurvePoint(0.5f, 0.9375f, -0.5f, -0.5f), new CurvePoint(1, 0, -4));

    /// <summary>Seconds that the wheel runs on without an answer before it gives up.</summary>
    public float MaximumSpinningTime { get; init; } = 10;

    /// <summary>Seconds that it runs on even if the answer is there.</summary>
    public float MinimumSpinningTime { get; init; } = 1.2f;

    public float StartWeelSpinningSeconds { get; init; } = 1.8f;

    public float EndWeelSpinningSeconds { get; init; } = 2.4f;

    /// <summary>Seconds in which the glow of a win rises. The player sees where the wheel has stopped.</summary>
    public float DurationVFXAnimationStep1 { get; init; } = 1;

    /// <summary>Seconds in which it sinks when the win is collected.</summary>
    public float DurationVFXAnimation2 { get; init; } = 0.6f;

    /// <summary>Seconds after that for the last coins.</summary>
    public float DurationVFXAnimationStep3 { get; init; } = 1.7f;
}
