using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>The publisher's name, which comes in beside an emblem that moves by itself.</summary>
public sealed class PlumoraLogoController : LogoSplash
{
    private const float AppearTime = 1;

    private readonly Node _plumoraLogo;

    public PlumoraLogoController(Node plumoraLogo, Node wendLogo)
    {
        _plumoraLogo = plumoraLogo;
        Children = [wendLogo, plumoraLogo];
    }

    /// <summary>The pause before the name comes in, and again the time for which it then stands.</summary>
    public float AnimDuration { get; init; } = 0.8f;

    public override Sequence Launch()
    {
        _plumoraLogo.Alpha = 0;
        return Finish(Motions.Sequence()
            .Wait(AnimDuration)
            .Append(_plumoraLogo.FadeTo(1, AppearTime, from: 0))
            .Wait(AnimDuration));
    }
}
