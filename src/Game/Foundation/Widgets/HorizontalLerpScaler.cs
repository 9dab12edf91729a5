using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>Makes what lies in it smaller where there is little width, and larger where there is more than enough.</summary>
public class HorizontalLerpScaler : Node
{
    public float MinScale { get; init; } = 0.7f;

    public float MaxScale { get; init; } = 1;

    /// <summary>Up to this width everything has the smallest scale.</summary>
    public float MinWidthLimit { get; init; } = 512;

    /// <summary>From this width on the scale grows with the width.</summary>
    public float MaxWidthLimit { get; init; } = 1024;

    /// <summary>Never leaves a gap above or below.</summary>
    public bool EnvelopeInParent { get; init; }

    public float EnvelopeHeight { get; init; } = 2048;

    protected override void ChildrenChanged() => ArrangementChanged();

    protected override void Arrange()
    {
        foreach (var child in Children)
        {
            float scale = ScaleAt(child.Width);
            child.Scale = EnvelopeInParent && child.Height > 0 ? Math.Max(scale, EnvelopeHeight / child.Height) : scale;
        }
    }

    private float ScaleAt(float width)
    {
        if (width > MaxWidthLimit)
        {
            return width / MaxWidthLimit;
        }

        float range = MaxWidthLimit - MinWidthLimit;
        return MathHelper.Lerp(MinScale, MaxScale, range > 0 ? Math.Clamp((width - MinWidthLimit) / range, 0, 1) : 1);
    }
}
