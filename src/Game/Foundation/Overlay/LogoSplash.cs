/*
 * Builds the night sky and the common ending of a splash. A subclass composes its own opening in
 * Launch and passes that sequence to Finish, which appends the ending and returns the same
 * sequence. Stars start when the node is created, not at Launch.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>What all splashes share: a night that covers the screen, and how they end.</summary>
public abstract class LogoSplash : Node, ILogoController
{
    private const float FadeTime = 0.5f;

    private static readonly Color Night = new(0x1B, 0x10, 0x4A);

    private static readonly ParticleStyle Stars = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (1.2f, 2.4f), Size = (12, 30), EndSize = 1, FadeIn = 0.4f, FadeOut = 0.5f, Light = 1,
    };

    private readonly Emitter _stars = new(Stars) { Anchor = Anchor.Stretch };

    protected LogoSplash()
    {
        Anchor = Anchor.Stretch;
        TakesTouch = true;
        Children = [new ColorRect(Night) { Anchor = Anchor.Stretch }, _stars];
    }

    public event LogoLoadedEvent? OnLogoLoadedEvent;

    public abstract Sequence Launch();

    protected override void Created()
    {
        _stars.Burst(10);
        _stars.Stream(16);
    }

    /// <summary>Says that the name has been seen, fades and switches the splash off.</summary>
    protected Sequence Finish(Sequence sequence)
    {
        // The event comes before the fade, so listeners run while the splash still covers the
        // screen, half a second before it is switched off. Disabling doesn't destroy it.
        sequence
            .Call(() => OnLogoLoadedEvent?.Invoke())
            .Append(this.FadeTo(0, FadeTime, from: 1))
            .Call(() => Enabled = false)
            .OwnedBy(this);
        return sequence;
    }
}
