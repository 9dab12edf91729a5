using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Rewards;

/// <summary>What great prizes stand on: a night that hides the old screen, with turning rays and a glow behind the prize.</summary>
public sealed class PrizeNight : Node
{
    private const float FadeTime = 0.2f;
    private const float RaysTime = 0.5f;

    private readonly Node _light;
    [Inject] private readonly Limelight _limelight = null!;
    private Motion? _change;

    /// <param name="middle">How far below the window's upper edge the prize has its middle.</param>
    public PrizeNight(float middle)
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.FxNight) { Anchor = Anchor.Stretch },
            _light = new Node
            {
                Place = (540, middle, 0, 0),
                Children = [new Spinner(Pictures.FxRays) { Width = 1900, Height = 1900, DegreesPerSecond = 15 }, new Picture(Pictures.SymbolGlow) { Width = 900, Height = 900 }],
            },
        ];
    }

    /// <summary>Night falls, and then it gets light round the prize.</summary>
    public void Fall()
    {
        _change?.Kill();
        _limelight.TurnTo(this);
        (Enabled, Alpha, _light.Scale) = (true, 0, 0.3f);
        _change = Motions.Sequence()
            .Append(this.FadeTo(1, FadeTime))
            .Join(_light.ScaleTo(1, RaysTime))
            .OwnedBy(this);
    }

    /// <summary>The old screen comes back.</summary>
    public void Lift(float seconds = FadeTime)
    {
        _change?.Kill();
        _limelight.TurnFrom(this);
        _change = this.FadeTo(0, seconds).OwnedBy(this).OnComplete(() => Enabled = false);
    }

    protected override void Destroyed() => _limelight.TurnFrom(this);
}
