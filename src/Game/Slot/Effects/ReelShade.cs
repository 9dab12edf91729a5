using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Darkens the reels for a while, so that what happens in front of them stands out.</summary>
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
            .Append(this.FadeTo(1, FadeIn))
            .Wait(seconds - FadeIn)
            .Append(this.FadeTo(0, FadeOut, from: 1))
            .OwnedBy(this);
    }

    /// <summary>Takes the shade away, so that the reels can be seen turning again.</summary>
    public void Lift()
    {
        _motion?.Kill();
        _motion = this.FadeTo(0, FadeOut).OwnedBy(this);
    }

    protected override void Created() => Alpha = 0;
}
