using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>The game's own name: it pops up softly, and a spark runs over its gold.</summary>
public sealed class LogoController : LogoSplash
{
    private const float PopTime = 0.7f;

    private static readonly ParticleStyle Sparks = new(Pictures.FxSpark)
    {
        Speed = (10, 40), Life = (0.5f, 0.9f), Size = (50, 90), EndSize = 0.4f, FadeIn = 0.3f, FadeOut = 0.6f, Spin = 60, Light = 1,
    };

    private readonly Picture _glow = new(Pictures.FxMoteGold) { Width = 1500, Height = 1100, Light = 1, Alpha = 0 };
    private readonly Picture _logo = new(Pictures.LoginLogo) { Width = 960, Height = 561, Alpha = 0 };
    private readonly Emitter _sparks = new(Sparks) { Width = 760, Height = 340 };
    [Inject] private readonly ISpeakers _speakers = null!;
    private ISource? _source;

    public LogoController() => Children = [_glow, _logo, _sparks];

    /// <summary>How long the name is seen before the game goes on.</summary>
    public float AnimDuration { get; init; } = 1.8f;

    public override Sequence Launch()
    {
        _source ??= _speakers.CreateSource();
        _source.Play(Sounds.MainBubblePop.Id());
        _logo.FadeTo(1, PopTime * 0.4f, from: 0).OwnedBy(this);
        _glow.FadeTo(0.3f, AnimDuration, from: 0).OwnedBy(this);
        _logo.ScaleTo(1, PopTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this).OnComplete(() => _sparks.Stream(7, 0.8f));
        return Finish(Motions.Sequence().Wait(AnimDuration));
    }

    protected override void Destroyed() => _source?.Dispose();
}
