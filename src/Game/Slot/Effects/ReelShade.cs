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

    /// <summary>Darkens the reels until <see cref="Lift"/>.</summary>
    public void Darken(Color color)
    {
        Color = color;
        _motion?.Kill();
        _motion = this.FadeTo(1, FadeIn).OwnedBy(this);
    }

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
    public void Lift(float seconds = FadeOut)
    {
        _motion?.Kill();
        _motion = this.FadeTo(0, seconds).SetEase(Ease.Linear).OwnedBy(this);
    }

    protected override void Created() => Alpha = 0;
}
