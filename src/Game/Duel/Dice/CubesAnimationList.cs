using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Dice;

/// <summary>A throw of both dice. The right one always comes to rest a little later.</summary>
internal sealed record DiceThrow(CubeFlight Left, CubeFlight Right)
{
    public static readonly Vector3 LeftPlace = new(-1.75f, -0.35f, 0);
    public static readonly Vector3 RightPlace = new(1.75f, -0.7f, 0);

    public float Landing => Math.Min(Left.Landing, Right.Landing);

    public float Length => Math.Max(Left.Length, Right.Length);
}

/// <summary>A handful of throws in random order. When all were seen, all but the last begin anew, so none comes twice in a row.</summary>
internal sealed class CubesAnimationList(Random random)
{
    private const int Throws = 7;
    private const int MostTries = 3000;
    private const float Apart = 2.5f;

    private static readonly Lazy<DiceThrow[]> Recorded = new(Record);

    private readonly List<int> _ids = [.. Enumerable.Range(0, Recorded.Value.Length)];
    private readonly List<int> _usedIds = [];

    public static IReadOnlyList<DiceThrow> All => Recorded.Value;

    /// <summary>The number of the next throw in <see cref="All"/>.</summary>
    public int GetRandomID()
    {
        int id = _ids[random.Next(_ids.Count)];
        _ids.Remove(id);
        if (_ids.Count == 0)
        {
            _ids.AddRange(_usedIds);
            _usedIds.Clear();
        }

        _usedIds.Add(id);
        return id;
    }

    // Most ways don't please the eye: dice that lie as straight as bricks, roll for too long, or through each other.
    private static DiceThrow[] Record()
    {
        List<DiceThrow> throws = [];
        List<CubeFlight> lefts = [], rights = [];
        Random swing = new(7);
        for (int i = 0; i < MostTries && throws.Count < Throws; i++)
        {
            if (BasicCubesThrower.Throw(swing) is not { Landing: > 0.34f and < 0.42f } flight)
            {
                continue;
            }

            switch (flight)
            {
                case { Askew: > 5 and < 20, Length: > 0.95f and < 1.25f }:
                    lefts.Add(flight);
                    break;
                case { Askew: < -5 and > -20, Length: > 1.3f and < 1.6f }:
                    rights.Add(flight);
                    break;
            }

            Pair(lefts, rights, throws);
        }

        return [.. throws];
    }

    private static void Pair(List<CubeFlight> lefts, List<CubeFlight> rights, List<DiceThrow> throws)
    {
        foreach (var left in lefts)
        {
            if (rights.Find(right => StayApart(left, right)) is { } partner)
            {
                lefts.Remove(left);
                rights.Remove(partner);
                throws.Add(new DiceThrow(left, partner));
                return;
            }
        }
    }

    private static bool StayApart(CubeFlight left, CubeFlight right)
    {
        var between = DiceThrow.RightPlace - DiceThrow.LeftPlace;
        for (int i = 0; i < right.Poses.Length; i++)
        {
            var way = right.Poses[i].Place + between - left.Poses[Math.Min(i, left.Poses.Length - 1)].Place;
            if (way.X < 0 || way.Length() < Apart)
            {
                return false;
            }
        }

        return true;
    }
}
