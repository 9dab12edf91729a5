using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Effects;

/// <summary>Lets a building lean while its foot stays flat on the ground: turned, squashed and turned back, it is slanted.</summary>
public sealed class Leaning : Node
{
    private readonly Node _inside = new() { Anchor = Anchor.Stretch, Pivot = HouseView.Foot };

    public Leaning(params IEnumerable<Node> building)
    {
        (Anchor, Pivot) = (Anchor.Stretch, HouseView.Foot);
        _inside.Children = [.. building];
        Add(_inside);
    }

    /// <summary>How far to the right, for each unit of height.</summary>
    public float Lean
    {
        set
        {
            float turn = MathHelper.ToDegrees(MathF.Atan2(2, value) / 2), squash = (value + MathF.Sqrt((value * value) + 4)) / 2;
            (Rotation, Stretching, _inside.Rotation) = (turn, new Vector2(squash, 1 / squash), turn - 90);
        }
    }
}
