using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>The recorded way of one die.</summary>
/// <param name="Poses">Its poses, sixty a second.</param>
/// <param name="Landing">When it first touches the table, in seconds.</param>
/// <param name="Top">The face that is up in the end.</param>
internal sealed record CubeFlight(CubePose[] Poses, float Landing, CubeSide Top)
{
    public float Length => (Poses.Length - 1f) / BasicCubesThrower.PosesPerSecond;

    public CubePose Rest => Poses[^1];

    /// <summary>How far its edges are turned from those of the table, at most 45 degrees.</summary>
    public float Askew
    {
        get
        {
            var edge = Vector3.Transform(Top.Top(), Rest.Turn);
            float degrees = MathHelper.ToDegrees(MathF.Atan2(edge.Y, edge.X)) % 90;
            return degrees > 45 ? degrees - 90 : degrees < -45 ? degrees + 90 : degrees;
        }
    }

    public CubePose At(float seconds)
    {
        float place = Math.Clamp(seconds * BasicCubesThrower.PosesPerSecond, 0, Poses.Length - 1);
        int before = (int)place;
        return before == Poses.Length - 1 ? Rest : CubePose.Between(Poses[before], Poses[before + 1], place - before);
    }

    /// <summary>What the faces have to be turned by so that this one ends on top, with its picture as upright as can be.</summary>
    public Quaternion Correct(CubeSide side, Quaternion table)
    {
        var best = Quaternion.Identity;
        float bestUp = float.MinValue;
        var toTop = Between(side.Normal(), Top.Normal());
        for (int quarter = 0; quarter < 4; quarter++)
        {
            var turn = Quaternion.CreateFromAxisAngle(Top.Normal(), quarter * MathHelper.PiOver2) * toTop;
            float up = Vector3.Transform(Vector3.Transform(side.Top(), turn), table * Rest.Turn).Y;
            if (up > bestUp)
            {
                (best, bestUp) = (turn, up);
            }
        }

        return best;
    }

    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        float same = Vector3.Dot(from, to);
        var axis = same is > -0.5f and < 0.5f ? Vector3.Cross(from, to) : new Vector3(from.Y, from.Z, from.X);
        return same > 0.5f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, same < -0.5f ? MathHelper.Pi : MathHelper.PiOver2);
    }
}
