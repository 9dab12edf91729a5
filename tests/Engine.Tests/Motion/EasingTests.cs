/*
 * Pins down the numbers that Easing and Curve give. The easing tests go through the Ease values
 * for what they share, such as their ends, their symmetry and their range, and compare some at
 * half time. The curve tests evaluate small curves whose values can be worked out by hand.
 */
using HoardQuest.Engine.Motion;

namespace HoardQuest.Engine.Tests.Motion;

public class EasingTests
{
    [Fact]
    public void Every_easing_begins_at_the_start_and_ends_exactly_at_the_end() =>
        Assert.All(Enum.GetValues<Ease>(), ease =>
        {
            Assert.Equal(0, Easing.At(ease, 0), 1e-6f);
            // The end is compared without tolerance, so that a motion can land exactly on its
            // target. Flash is the exception: it is at 1 half way and back at 0 at the end.
            Assert.Equal(ease == Ease.Flash ? 0 : 1, Easing.At(ease, 1));
        });

    /// <summary>
    /// For example, QuadOut gives 1 - 0.5² = 0.75 and ExpoOut 1 - 2^-5 = 0.96875.
    /// </summary>
    [Theory]
    [InlineData(Ease.QuadOut, 0.75f)]
    [InlineData(Ease.Linear, 0.5f)]
    [InlineData(Ease.QuadIn, 0.25f)]
    [InlineData(Ease.CubicIn, 0.125f)]
    [InlineData(Ease.ExpoOut, 0.96875f)]
    [InlineData(Ease.BounceOut, 0.765625f)]
    [InlineData(Ease.Flash, 1)]
    public void Half_the_time_is_this_share_of_the_way(Ease ease, float way) => Assert.Equal(way, Easing.At(ease, 0.5f), 1e-5f);

    [Theory]
    [InlineData(Ease.QuadIn, Ease.QuadOut, Ease.QuadInOut)]
    [InlineData(Ease.CubicIn, Ease.CubicOut, Ease.CubicInOut)]
    [InlineData(Ease.SineIn, Ease.SineOut, Ease.SineInOut)]
    [InlineData(Ease.ExpoIn, Ease.ExpoOut, Ease.ExpoInOut)]
    [InlineData(Ease.BackIn, Ease.BackOut, Ease.BackInOut)]
    [InlineData(Ease.BounceIn, Ease.BounceOut, Ease.BounceInOut)]
    public void Out_mirrors_in_and_in_out_mirrors_itself(Ease into, Ease outOf, Ease both)
    {
        for (float t = 0; t <= 1; t += 0.05f)
        {
            Assert.Equal(1 - Easing.At(into, 1 - t), Easing.At(outOf, t), 1e-5f);
            Assert.Equal(1 - Easing.At(both, 1 - t), Easing.At(both, t), 1e-5f);
        }
    }

    [Fact]
    public void Only_back_goes_too_far() =>
        Assert.All(Enum.GetValues<Ease>(), ease =>
        {
            float[] ways = [.. Enumerable.Range(0, 101).Select(i => Easing.At(ease, i / 100f))];
            // The margin of 0.05 on either side lets rounding pass but not a real overshoot.
            Assert.Equal(ease is Ease.BackOut or Ease.BackInOut, ways.Max() > 1.05f);
            Assert.Equal(ease is Ease.BackIn or Ease.BackInOut, ways.Min() < -0.05f);
        });

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(0.5f, 1)]
    [InlineData(1, 2)]
    [InlineData(1.5f, 1.5f)]
    [InlineData(2, 1)]
    [InlineData(9, 1)]
    public void A_flat_curve_passes_its_points_and_is_level_outside(float time, float value) =>
        Assert.Equal(value, Curve.Flat((2, 1), (0, 0), (1, 2)).Evaluate(time), 1e-5f);

    [Fact]
    public void A_curve_with_slopes_follows_them()
    {
        // Slope 0 at time 0 and slope 4 on arrival at time 2 describe x², hence 1.5² = 2.25.
        Curve parabola = new(new CurvePoint(0, 0, 0, 0), new CurvePoint(2, 4, 4, 0));

        Assert.Equal(1, parabola.Evaluate(1), 1e-5f);
        Assert.Equal(2.25f, parabola.Evaluate(1.5f), 1e-5f);
    }

    [Fact]
    public void A_key_time_given_twice_is_a_step()
    {
        var step = Curve.Flat((0, 0), (1, 0), (1, 5), (2, 5));

        // At the doubled time itself the later point counts.
        Assert.Equal([0, 5], [step.Evaluate(0.999f), step.Evaluate(1)]);
    }
}
