using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>A wisp that bobs in a turning wreath, for waits that fill the screen.</summary>
public sealed class BusyWisp : Node
{
    private const float Rise = 5;

    private readonly Picture _wisp = new(Pictures.IconEnergy) { Width = 168, Height = 168 };

    public BusyWisp() => Children = [new Spinner(Pictures.OverlaySpinner) { Width = 380, Height = 380 }, _wisp];

    protected override void Created() =>
        Motions.To(-Rise, Rise, 1.2f, y => _wisp.Y = y).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this).SetRealTime();
}
