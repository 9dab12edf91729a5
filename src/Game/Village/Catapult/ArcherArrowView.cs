using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Catapult;

/// <summary>An arrow, or whatever else points where it flies.</summary>
public sealed class ArcherArrowView : CatapultStoneView
{
    private Vector3 _last;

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

    protected override void SetOff(Vector3 start)
    {
        base.SetOff(start);
        _last = start;
    }

    // The arrow stays one frame behind the flight, so that it can turn towards the next point.
    protected override void Fly(Vector3 ahead)
    {
        PutAt(_last);
        var way = ahead - _last;
        if (way.X != 0 || way.Y != 0)
        {
            Rotation = MathHelper.ToDegrees(MathF.Atan2(way.Y, way.X));
        }

        _last = ahead;
    }
}
