using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>The player's albums.</summary>
public sealed class Collection : ChunkScreen
{
    private readonly CollectionsView _view;
    [Inject] private readonly ProjectBuildSettings _settings = null!;
    private LocalCollectionsController? _controller;
    private CollectionsDebugButtons? _debugButtons;

    public Collection()
    {
        _view = Add(new CollectionsView());
        WayBack = Add(new NavigationButton(RoundStyle.OnPicture with { Diameter = 144 }, new(468, 1768), Pictures.IconSlots, null, LeaveToTheLeft));
    }

    /// <summary>Leads back to the screen beside the albums.</summary>
    public NavigationButton WayBack { get; }

    public override void Rebuild()
    {
        Destroyed();
        _controller = Container!.Create<LocalCollectionsController>(_view);
        _controller.Init();
        if (_settings.DebugCollectionsButtons)
        {
            _debugButtons = Container.Create<CollectionsDebugButtons>(_view);
            _debugButtons.Init();
        }

        OnRebuildFinished(true);
    }

    protected override void Destroyed()
    {
        _controller?.Dispose();
        _debugButtons?.Dispose();
    }

    private static void LeaveToTheLeft(ICameraMovementController screens) => screens.MoveToSectorByDirection(new Point(-2, 0));
}
