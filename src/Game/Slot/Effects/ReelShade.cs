using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Darkens the reels for a while, so that what happens before them stands out.</summary>
public sealed class ReelShade() : ColorRect(Color.Transparent)
{
    private const float FadeIn = 0.2f;
    private const float FadeOut = 0.3f;

    private Motion? _motion;

    public void Darken(Color color, float seconds)
    {
        Color = color;
        _motion?.Kill();
        _motion = Motions.Sequence()
            .Append(Motions.To(Alpha, 1, FadeIn, alpha => Alpha = alpha))
            .Wait(seconds - FadeIn)
            .Append(Motions.To(1, 0, FadeOut, alpha => Alpha = alpha))
            .OwnedBy(this);
    }

    /// <summary>The reels turn again and want to be seen.</summary>
    public void Lift()
    {
        _motion?.Kill();
        _motion = Motions.To(Alpha, 0, FadeOut, alpha => Alpha = alpha).OwnedBy(this);
    }

    protected override void Created() => Alpha = 0;
}
