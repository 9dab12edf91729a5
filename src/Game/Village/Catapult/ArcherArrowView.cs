using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Catapult;

/// <summary>An arrow, or whatever else points where it flies.</summary>
public sealed class ArcherArrowView : CatapultStoneView
{
    public ArcherArrowView()
        : this(Pictures.BattleArrow, new Vector2(128, 40))
    {
    }

    public ArcherArrowView(PictureId picture, Vector2 size)
        : base(picture)
    {
        Size = size;
        Add(Tip);
    }

    /// <summary>The point that hits.</summary>
    public Node Tip { get; } = new() { Anchor = Anchor.Right };

    // It trails one frame behind the point that flies ahead, and so always sees where that is going.
    protected override Tween CreateMovePath(IPath path, float duration)
    {
        var last = path.At(0);
        return Motions.Along(path, duration, ahead =>
        {
            PutAt(last);
            var way = ahead - last;
            if (way.X != 0 || way.Y != 0)
            {
                Rotation = MathHelper.ToDegrees(MathF.Atan2(way.Y, way.X));
            }

            last = ahead;
        }).SetEase(Ease.Linear);
    }
}
