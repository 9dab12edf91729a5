using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Rewards;

/// <summary>The background of a great prize: night over the old screen, and light that grows round the prize.</summary>
public sealed class PrizeNight : Node
{
    private const float FadeTime = 0.2f;
    private const float RaysTime = 0.5f;

    private readonly Node _light;
    private Motion? _change;

    /// <param name="glory">The colours of the moment.</param>
    /// <param name="middle">How far below the window's upper edge the prize has its middle.</param>
    public PrizeNight(Glory glory, float middle)
        : this(glory.CreateSky(), new Node { Place = (540, middle, 0, 0), Children = [glory.CreateRays()] })
    {
    }

    /// <param name="sky">What lies over the old screen.</param>
    /// <param name="light">What grows in front of the sky.</param>
    public PrizeNight(Node sky, Node light)
    {
        Anchor = Anchor.Stretch;
        Children = [sky, _light = light];
    }

    /// <summary>Night falls, and light grows round the prize.</summary>
    public void Fall()
    {
        _change?.Kill();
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
        _change = this.FadeTo(0, seconds).OwnedBy(this).OnComplete(() => Enabled = false);
    }
}
