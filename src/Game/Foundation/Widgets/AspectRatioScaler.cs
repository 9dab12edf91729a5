/*
 * Sets the scale of each child from the chosen mode and ratio and leaves its size alone. A change
 * of mode, ratio or children asks for a new arrangement, in which Arrange takes the scale from
 * ScaleOf. The two modes led by one side stretch a single axis, while the two led by the parent
 * scale both axes alike through Cover.
 */
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

public enum AspectMode
{
    None = 0,
    WidthControlsHeight = 1,
    HeightControlsWidth = 2,

    /// <summary>As large as fits.</summary>
    FitInParent = 3,

    /// <summary>As small as covers everything.</summary>
    EnvelopeParent = 4,
}

/// <summary>Brings its children to an aspect ratio by scaling them. Their size stays.</summary>
public class AspectRatioScaler : Node
{
    public AspectMode AspectMode
    {
        get;
        set
        {
            field = value;
            ArrangementChanged();
        }
    }

    /// <summary>Width divided by height.</summary>
    public float AspectRatio
    {
        get;
        set
        {
            field = value;
            ArrangementChanged();
        }
    } = 1;

    protected override void ChildrenChanged() => ArrangementChanged();

    protected override void Arrange()
    {
        foreach (var child in Children)
        {
            // All three are divisors in the scale; a child without a size keeps the scale it has.
            if (child.Width > 0 && child.Height > 0 && AspectRatio > 0)
            {
                child.Stretching = ScaleOf(child, child.Size);
            }
        }
    }

    /// <summary>
    /// With ratio 2, a child of 200 by 50 gets (1, 2) if its width leads and (0.5, 1) if its height
    /// leads.
    /// </summary>
    private Vector2 ScaleOf(Node child, Vector2 size) => AspectMode switch
    {
        AspectMode.WidthControlsHeight => new Vector2(1, size.X / AspectRatio / size.Y),
        AspectMode.HeightControlsWidth => new Vector2(size.Y * AspectRatio / size.X, 1),
        AspectMode.FitInParent => new Vector2(Cover(child, size, Height * AspectRatio < Width)),
        AspectMode.EnvelopeParent => new Vector2(Cover(child, size, Height * AspectRatio >= Width)),
        _ => child.Stretching,
    };

    /// <summary>
    /// With ratio 2, no anchor span and a parent of 300 by 100, a child of 100 by 50 fits at scale
    /// 2, by height, and covers at 3, by width.
    /// </summary>
    private float Cover(Node child, Vector2 size, bool byHeight) => byHeight
        ? (Height * AspectRatio - Width * child.Anchor.Span.X) / size.X
        : (Width / AspectRatio - Height * child.Anchor.Span.Y) / size.Y;
}
