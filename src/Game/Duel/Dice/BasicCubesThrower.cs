/*
 * Simulates a die as a rigid cube in small time steps and keeps every eighth state as a pose.
 * Throw draws a random start, then lets gravity, spin and Touch act until the die is slow and
 * flat, and Settle straightens and shifts the recording. The table is the plane Z = 0 and the
 * corners lie 1 from the die's middle along each axis, so it rests at Z = 1. The top side results
 * from the motion and isn't chosen beforehand.
 */
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>Lets a die fall, bounce, tumble and come to rest as a real one does, and records its way.</summary>
internal static class BasicCubesThrower
{
    public const int PosesPerSecond = 60;

    private const int StepsPerPose = 8;
    private const float Step = 1f / (PosesPerSecond * StepsPerPose);
    /// <summary>
    /// Two seconds of simulated poses; those that Settle adds come on top.
    /// </summary>
    private const int MostPoses = 120;
    private const float Gravity = 62;
    /// <summary>
    /// For a cube of mass 1 and edge 2: mass times edge squared over 6 is 4 / 6.
    /// </summary>
    private const float Inertia = 2f / 3;
    private const float Bounce = 0.5f;
    private const float Friction = 0.42f;
    private const float SettleTime = 0.12f;

    private static readonly Vector3[] Corners =
    [
        new(1, 1, 1), new(1, 1, -1), new(1, -1, 1), new(1, -1, -1), new(-1, 1, 1), new(-1, 1, -1), new(-1, -1, 1), new(-1, -1, -1),
    ];

    /// <summary>Throws a die away from the player, with whatever swing chance gives it.</summary>
    /// <returns>Its way, ending at the middle of the table; null if it didn't come to rest in time.</returns>
    public static CubeFlight? Throw(Random random)
    {
        Vector3 place = new(0, 0, 1.5f + random.NextSingle());
        Vector3 speed = new(Swing(random, 1.5f), 13 + (4 * random.NextSingle()), 9 + (2 * random.NextSingle()));
        // A negative spin about X rolls the die the way it flies, towards positive Y.
        Vector3 spin = new(-6 - (9 * random.NextSingle()), Swing(random, 7), Swing(random, 7));
        var turn = Quaternion.CreateFromYawPitchRoll(Swing(random, 3), Swing(random, 3), Swing(random, 3));
        List<CubePose> poses = [new(place, turn)];
        float? landing = null;
        while (poses.Count < MostPoses)
        {
            for (int i = 0; i < StepsPerPose; i++)
            {
                speed.Z -= Gravity * Step;
                place += speed * Step;
                // Half of spin times turn is the rate at which a rotation changes; adding it up
                // step by step spoils the unit length, hence Normalize.
                turn = Quaternion.Normalize(turn + new Quaternion(spin * (Step / 2), 0) * turn);
                if (Touch(ref place, turn, ref speed, ref spin))
                {
                    landing ??= poses.Count / (float)PosesPerSecond;
                }
            }

            poses.Add(new CubePose(place, turn));
            // Low speeds alone aren't enough, as a die balanced on an edge can be almost still
            // too.
            if (landing is { } landed && speed.LengthSquared() < 0.3f && spin.LengthSquared() < 0.4f && Lies(turn, out var side))
            {
                return Settle(poses, landed, side);
            }
        }

        return null;
    }

    private static float Swing(Random random, float most) => ((random.NextSingle() * 2) - 1) * most;

    // Each corner below the table is pushed back and rubs against it.
    private static bool Touch(ref Vector3 place, Quaternion turn, ref Vector3 speed, ref Vector3 spin)
    {
        float deepest = 0;
        foreach (var corner in Corners)
        {
            var arm = Vector3.Transform(corner, turn);
            float depth = -(place.Z + arm.Z);
            if (depth <= 0)
            {
                continue;
            }

            deepest = Math.Max(deepest, depth);
            var moving = speed + Vector3.Cross(spin, arm);
            // A corner that is already rising gets no push, but its depth still counts for the
            // lift below.
            if (moving.Z >= 0)
            {
                continue;
            }

            // Slow contacts don't bounce, so the die can come to rest. With arm (1, 1, -1) the
            // resistance is 1 + 2 / (2 / 3) = 4; a corner falling at 4 gets 4 * 1.5 / 4 = 1.5 and
            // leaves at -4 + 1.5 * 4 = 2, half its speed.
            float push = -moving.Z * (1 + (moving.Z < -2 ? Bounce : 0)) / Resistance(arm, Vector3.UnitZ);
            Push(arm, Vector3.UnitZ * push, ref speed, ref spin);
            Vector3 sliding = new(moving.X, moving.Y, 0);
            if (sliding.Length() is > 0.001f and var pace)
            {
                var way = sliding / pace;
                // The second limit is the push that just stops the sliding, so friction can't turn
                // it around.
                Push(arm, way * -Math.Min(Friction * push, pace / Resistance(arm, way)), ref speed, ref spin);
            }
        }

        // Lifts the die by only part of the depth, which eases it out over several steps instead
        // of making it jump.
        place.Z += deepest * 0.4f;
        if (deepest > 0)
        {
            spin *= 1 - (2.5f * Step);
        }

        return deepest > 0;
    }

    /// <summary>
    /// How much a unit push along way changes the corner's own speed in that direction; 1 if it
    /// goes through the middle, more if it also turns the die.
    /// </summary>
    private static float Resistance(Vector3 arm, Vector3 way) => 1 + (Vector3.Cross(arm, way).LengthSquared() / Inertia);

    private static void Push(Vector3 arm, Vector3 push, ref Vector3 speed, ref Vector3 spin)
    {
        speed += push;
        spin += Vector3.Cross(arm, push) / Inertia;
    }

    private static bool Lies(Quaternion turn, out CubeSide side)
    {
        side = TopOf(turn);
        // A cosine of 0.995 allows a tilt of just under 6 degrees, which Settle then removes.
        return Vector3.Transform(side.Normal(), turn).Z > 0.995f;
    }

    private static CubeSide TopOf(Quaternion turn)
    {
        var best = CubeSide.One;
        for (var side = CubeSide.One; side <= CubeSide.Six; side++)
        {
            // Compares heights of the turned normals; on a tie the lower side stays.
            if (Vector3.Transform(side.Normal(), turn).Z > Vector3.Transform(best.Normal(), turn).Z)
            {
                best = side;
            }
        }

        return best;
    }

    // The die loses the rest of its tilt, and its whole way is moved so that it ends at the middle.
    private static CubeFlight Settle(List<CubePose> poses, float landing, CubeSide side)
    {
        var (place, turn) = poses[^1];
        var up = Vector3.Transform(side.Normal(), turn);
        var axis = Vector3.Cross(up, Vector3.UnitZ);
        float tilt = MathF.Asin(Math.Clamp(axis.Length(), 0, 1));
        // Without tilt the axis has no length and can't be normalized, so the turn is kept.
        var flat = tilt < 0.0001f ? turn : Quaternion.Normalize(Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), tilt) * turn);
        CubePose rest = new(place with { Z = 1 }, flat);
        int count = (int)(SettleTime * PosesPerSecond);
        for (int i = 1; i <= count; i++)
        {
            // Each pose starts from the one just added and covers 1/7, 2/7 and so on of what is
            // left; the last share is 1, so the way ends exactly at rest.
            poses.Add(CubePose.Between(poses[^1], rest, (float)i / count));
        }

        // Z stays 0 here, so the shift leaves the heights above the table alone.
        Vector3 end = new(place.X, place.Y, 0);
        return new CubeFlight([.. poses.Select(pose => pose with { Place = pose.Place - end })], landing, side);
    }
}
