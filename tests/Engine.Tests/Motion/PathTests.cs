/*
 * Checks paths through space and the motions that build on offsets and curves. The path tests ask
 * a MeasuredPath for places by share of its length, so equal shares must give equal distances. The
 * motion tests drive a Motions by hand with Update and look at what its setters received.
 */
using HoardQuest.Engine.Motion;
using Microsoft.Xna.Framework;
using Curve = HoardQuest.Engine.Motion.Curve;

namespace HoardQuest.Engine.Tests.Motion;

public class PathTests
{
    /// <summary>
    /// Two legs of very unequal length, 1 and 9, so that a path paced by points instead of by
    /// length shows up.
    /// </summary>
    private static readonly Vector3[] Corner = [Vector3.Zero, new(1, 0, 0), new(1, 9, 0)];

    [Fact]
    public void A_line_keeps_its_pace_however_far_apart_its_points_are()
    {
        var line = Paths.Line(Corner);

        Assert.Equal(10, line.Length);
        // Half of length 10 is 5: the first leg uses 1, which leaves 4 upwards.
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 4, 0), line.At(0.5f)), 1e-5f);
    }

    public static TheoryData<MeasuredPath, Vector3, Vector3> AllKinds => new()
    {
        { Paths.Line(Corner), Corner[0], Corner[^1] },
        { Paths.CatmullRom(Corner), Corner[0], Corner[^1] },
        { Paths.Bezier(Corner[0], new(0, 5, 0), new(5, 9, 2), Corner[^1]), Corner[0], Corner[^1] },
        { Paths.CatmullRom(Paths.BezierPoints(Corner[0], new(0, 5, 0), new(5, 9, 2), Corner[^1], 10)), Corner[0], Corner[^1] },
        { Paths.Line(Corner[1]), Corner[1], Corner[1] },
        { Paths.CatmullRom([Corner[1], Corner[1]]), Corner[1], Corner[1] },
    };

    [Theory]
    [MemberData(nameof(AllKinds), DisableDiscoveryEnumeration = true)]
    public void A_path_runs_evenly_from_its_first_point_to_its_last(MeasuredPath path, Vector3 first, Vector3 last)
    {
        Assert.Equal(first, path.At(0));
        Assert.Equal(last, path.At(1));
        for (int i = 0; i < 50; i++)
        {
            // Each of the 50 steps may differ from the even step by a fifth of it, as a chord is
            // shorter than its curve.
            Assert.Equal(path.Length / 50, Vector3.Distance(path.At(i / 50f), path.At((i + 1) / 50f)), path.Length / 250);
        }
    }

    [Fact]
    public void A_smooth_path_passes_its_middle_points()
    {
        var path = Paths.CatmullRom([Vector3.Zero, new(3, 4, 0), new(6, 0, 0)]);

        // The path is symmetric, so its middle point lies at half its length.
        Assert.Equal(0, Vector3.Distance(new Vector3(3, 4, 0), path.At(0.5f)), 0.01f);
    }

    [Fact]
    public void A_shake_stays_within_its_strength_fades_and_comes_to_rest()
    {
        Motions motions = new();
        List<float> turns = [];
        motions.Shake(2, new Vector3(0, 0, 15), offset => turns.Add(offset.Z), new Random(4), randomness: 45);

        // The first of the 201 updates only shows the start; the other 200 make up the 2 seconds.
        for (int frame = 0; frame <= 200; frame++)
        {
            motions.Update(0.01f, 0.01f);
        }

        Assert.Equal(0, turns[0]);
        Assert.Equal(0, turns[^1]);
        Assert.InRange(turns.Max(MathF.Abs), 10, 15);
        Assert.True(turns.Take(100).Max() > 2 * turns.Skip(150).Max());
        // Counts the changes of sign between neighbouring frames, that is, the swings through
        // rest.
        Assert.InRange(turns.Zip(turns.Skip(1)).Count(pair => pair.First * pair.Second < 0), 15, 20);
    }

    [Fact]
    public void A_curved_move_bends_to_the_left_of_its_way()
    {
        Motions motions = new();
        var hill = Curve.Flat((0, 0), (0.5f, 1), (1, 0));
        Vector2 place = default;
        Vector3 placeInSpace = default;
        motions.Curved(Vector2.Zero, new Vector2(10, 0), 1, hill, 3, at => place = at).SetEase(Ease.Linear);
        motions.Curved(Vector3.Zero, new Vector3(0, 10, 4), 1, hill, 3, at => placeInSpace = at).SetEase(Ease.Linear);

        motions.Update(0, 0);
        motions.Update(0.5f, 0.5f);
        // Half way is (5, 0), and left of +x is +y, so the height 3 gives (5, 3). In space, left
        // of +y is -x, and z just follows the line.
        Assert.Equal(0, Vector2.Distance(new Vector2(5, 3), place), 1e-5f);
        Assert.Equal(0, Vector3.Distance(new Vector3(-3, 5, 2), placeInSpace), 1e-5f);

        motions.Update(0.5f, 0.5f);
        Assert.Equal(new Vector2(10, 0), place);
    }
}
