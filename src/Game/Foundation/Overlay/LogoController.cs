using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Overlay;

public delegate void LogoLoadedEvent();

/// <summary>The game's name in the dark, before anything else. Then the night lifts, and the name stays where it is on the title.</summary>
public sealed class LogoController : Node
{
    private const float PopTime = 0.7f;
    private const float FadeTime = 0.5f;

    private static readonly Color Night = new(0x38, 0x30, 0x68);

    private static readonly ParticleStyle Stars = new(Pictures.FxSpark)
    {
        Speed = 0, Life = (1.2f, 2.4f), Size = (12, 30), EndSize = 1, FadeIn = 0.4f, FadeOut = 0.5f, Light = 1,
    };

    private readonly Picture _glow = new(Pictures.FxMoteGold) { Place = (-260, -230, 1600, 1180), Light = 1, Alpha = 0 };
    private readonly Picture _logo = new(Pictures.LoginLogo) { Place = (60, 80, 960, 561), Alpha = 0 };
    private readonly Emitter _stars = new(Stars) { Anchor = Anchor.Stretch };

    public LogoController()
    {
        Anchor = Anchor.Stretch;
        FadesAsOne = true;
        Children = [new Picture(Pictures.LoginBackground) { Anchor = Anchor.Stretch, Color = Night }, _stars, _glow, _logo];
    }

    /// <summary>Raised when the name has been seen. Whatever comes next may begin while the night lifts.</summary>
    public event LogoLoadedEvent? OnLogoLoadedEvent;

    /// <summary>How many seconds the name is seen before the game goes on.</summary>
    public float AnimDuration { get; init; } = 0.9f;

    public Sequence Launch()
    {
        _logo.ScaleTo(1, PopTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this);
        _logo.FadeTo(1, PopTime * 0.4f, from: 0).OwnedBy(this);
        _glow.FadeTo(0.35f, AnimDuration, from: 0).OwnedBy(this);
        var sequence = Motions.Sequence()
            .Wait(AnimDuration)
            .Call(() => OnLogoLoadedEvent?.Invoke())
            .Append(this.FadeTo(0, FadeTime))
            .Call(() => Enabled = false);

        // The start goes on while the window is minimised.
        sequence.OwnedBy(this).SetRealTime();
        return sequence;
    }

    protected override void Created() => _stars.Burst(14);
}
