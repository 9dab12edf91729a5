using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A small living light that hovers where it is.</summary>
public sealed class Wisp : Node
{
    private readonly Picture _light = new(Pictures.FxMoteEnergy) { Anchor = Anchor.Stretch, Light = 0.5f };

    public Wisp() => Children = [_light];

    /// <summary>From one end of its bobbing to the other and back.</summary>
    public float Seconds { get; init; } = 2.4f;

    protected override void Created()
    {
        Motions.To(-3, 3, Seconds / 2, y => _light.Y = y).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
        _light.FadeTo(0.8f, Seconds * 0.7f, from: 0.35f).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }
}
