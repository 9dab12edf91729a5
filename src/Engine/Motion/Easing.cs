/*
 * Turns a share of the time into a share of the way, starting at 0 and ending at 1, except for
 * Flash, which ends at 0. Of picks the function for an Ease, and At also calls it. Within an In
 * and Out pair one formula is written out and the other mirrors it as 1 - f(1 - t); the InOut
 * forms join two half-size copies at 0.5.
 */
namespace HoardQuest.Engine.Motion;

/// <summary>The formula behind each <see cref="Ease"/>: a share of the time becomes a share of the way.</summary>
public static class Easing
{
    // Lets the back easings swing a tenth of the way too far.
    private const float Swing = 1.70158f;
    /// <summary>
    /// BackInOut halves its result: this factor swings about 0.2 too far, which leaves a tenth.
    /// </summary>
    private const float WideSwing = Swing * 1.525f;

    public static float At(Ease ease, float time) => Of(ease)(time);

    /// <summary>
    /// An unknown value throws here, before any function is returned, so a new Ease needs its own
    /// arm.
    /// </summary>
    public static Func<float, float> Of(Ease ease) => ease switch
    {
        Ease.QuadOut => QuadOut,
        Ease.Linear => Linear,
        Ease.QuadIn => QuadIn,
        Ease.QuadInOut => QuadInOut,
        Ease.CubicIn => CubicIn,
        Ease.CubicOut => CubicOut,
        Ease.CubicInOut => CubicInOut,
        Ease.SineIn => SineIn,
        Ease.SineOut => SineOut,
        Ease.SineInOut => SineInOut,
        Ease.ExpoIn => ExpoIn,
        Ease.ExpoOut => ExpoOut,
        Ease.ExpoInOut => ExpoInOut,
        Ease.BackIn => BackIn,
        Ease.BackOut => BackOut,
        Ease.BackInOut => BackInOut,
        Ease.BounceIn => BounceIn,
        Ease.BounceOut => BounceOut,
        Ease.BounceInOut => BounceInOut,
        Ease.Flash => Flash,
        _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, "There is no such easing."),
    };

    private static float Linear(float t) => t;

    private static float QuadIn(float t) => t * t;

    private static float QuadOut(float t) => 1 - QuadIn(1 - t);

    /// <summary>
    /// For example, 0.25 gives 0.125 and 0.75 gives 0.875.
    /// </summary>
    private static float QuadInOut(float t) => t < 0.5f ? QuadIn(2 * t) / 2 : 1 - QuadIn(2 - 2 * t) / 2;

    private static float CubicIn(float t) => t * t * t;

    private static float CubicOut(float t) => 1 - CubicIn(1 - t);

    private static float CubicInOut(float t) => t < 0.5f ? CubicIn(2 * t) / 2 : 1 - CubicIn(2 - 2 * t) / 2;

    private static float SineIn(float t) => 1 - SineOut(1 - t);

    private static float SineOut(float t) => MathF.Sin(t * MathF.PI / 2);

    private static float SineInOut(float t) => t < 0.5f ? SineIn(2 * t) / 2 : 1 - SineIn(2 - 2 * t) / 2;

    // The power never reaches zero by itself.
    private static float ExpoIn(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));

    /// <summary>
    /// The guard in ExpoIn makes this exactly 1 at the end instead of about 0.999.
    /// </summary>
    private static float ExpoOut(float t) => 1 - ExpoIn(1 - t);

    private static float ExpoInOut(float t) => t < 0.5f ? ExpoIn(2 * t) / 2 : 1 - ExpoIn(2 - 2 * t) / 2;

    private static float BackIn(float t) => Back(t, Swing);

    private static float BackOut(float t) => 1 - Back(1 - t, Swing);

    private static float BackInOut(float t) => t < 0.5f ? Back(2 * t, WideSwing) / 2 : 1 - Back(2 - 2 * t, WideSwing) / 2;

    /// <summary>
    /// Below zero until t passes swing / (swing + 1), about 0.63 for Swing; at t = 1 it is 1 for
    /// any swing.
    /// </summary>
    private static float Back(float t, float swing) => t * t * ((swing + 1) * t - swing);

    private static float BounceIn(float t) => 1 - BounceOut(1 - t);

    private static float BounceInOut(float t) => t < 0.5f ? BounceIn(2 * t) / 2 : 1 - BounceIn(2 - 2 * t) / 2;

    // A fall to 1 and three hops back from it. Each is a parabola that is furthest from 1, at `floor`, when t is `middle` / 2.75.
    private static float BounceOut(float t) => t switch
    {
        >= 1 => 1,
        < 1 / 2.75f => Hop(t, 0, 0),
        < 2 / 2.75f => Hop(t, 1.5f, 0.75f),
        < 2.5f / 2.75f => Hop(t, 2.25f, 0.9375f),
        _ => Hop(t, 2.625f, 0.984375f),
    };

    /// <summary>
    /// 7.5625 is 2.75 squared, so the hop adds (2.75t - middle) squared to its floor. The second
    /// one starts at 2.75t = 1 with 0.25 + 0.75 = 1, where the fall ended.
    /// </summary>
    private static float Hop(float t, float middle, float floor) => 7.5625f * QuadIn(t - middle / 2.75f) + floor;

    /// <summary>
    /// Peaks at 1 halfway; the guard gives an exact 0 at the end, which the float sine of pi
    /// misses.
    /// </summary>
    private static float Flash(float t) => t >= 1 ? 0 : QuadIn(MathF.Sin(t * MathF.PI));
}
