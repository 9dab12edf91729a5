/*
 * Shows the albums through one view that lasts as long as the screen, while each Rebuild makes a
 * new controller for it.
 */
using HoardQuest.Game.PetsCollections.Collections;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The player's albums.</summary>
public sealed class Collection : ChunkScreen
{
    private readonly CollectionsView _view;
    private LocalCollectionsController? _controller;

    public Collection()
    {
        _view = Add(new CollectionsView());
        Add(new NavigationButton(450, 1724, Pictures.IconSlots, null, LeaveToTheLeft));
    }

    public override void Rebuild()
    {
        // The old controller goes first, so that two never work on the same view; on the first
        // Rebuild there is none.
        _controller?.Dispose();
        _controller = Container!.Create<LocalCollectionsController>(_view);
        _controller.Init();
        OnRebuildFinished(true);
    }

    protected override void Destroyed() => _controller?.Dispose();

    private static void LeaveToTheLeft(ICameraMovementController screens) => screens.MoveToSectorByDirection(new Point(-2, 0));
}
