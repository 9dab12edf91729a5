/*
 * Builds the wheel's view and controller, and replaces both at each Rebuild. The old controller is
 * disposed before the view that it was given is destroyed, and the new one gets its view only when
 * the slot button is in place.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Screens;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The wheel of fortune, above the slot machine.</summary>
public sealed class WheelScreen : ChunkScreen
{
    [Inject] private readonly ProjectBuildSettings _settings = null!;
    private WheelView? _view;
    private WheelController? _controller;

    public override void Rebuild()
    {
        _controller?.Dispose();
        _view?.Destroy();
        _view = Add(new WheelView());
        _view.Controls.Add(NavigationButton.ToSlots(450, 1680, diameter: 180));
        _controller = _settings.DebugWheelButtons ? Container!.Create<WheelDebugController>() : Container!.Create<WheelController>();
        _controller.Init(_view);
        OnRebuildFinished(true);
    }

    protected override void Destroyed() => _controller?.Dispose();
}
