/*
 * Hosts the albums as a screen of the map and gives it a button back to the neighbouring screen.
 * The view is made once, in the constructor, and stays. Rebuild puts a fresh controller on that
 * view, and debug buttons if the build settings ask for them, while Destroyed disposes of both.
 * The button is made in Created, since its look depends on the grid position.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Screens;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>The player's albums.</summary>
public sealed class Collection : ChunkScreen
{
    private static readonly Point ToTheLeft = new(-2, 0);

    private readonly CollectionsView _view;
    [Inject] private readonly ProjectBuildSettings _settings = null!;
    private LocalCollectionsController? _controller;
    private CollectionsDebugButtons? _debugButtons;

    public Collection() => _view = Add(new CollectionsView());

    /// <summary>Leads back to the screen beside the albums, and shows which one that is.</summary>
    public NavigationButton WayBack { get; private set; } = null!;

    public override void Rebuild()
    {
        // The view outlives its controllers, so the old ones go first; otherwise two would drive
        // the same view after a second Rebuild.
        _controller?.Dispose();
        _debugButtons?.Dispose();
        _controller = Container!.Create<LocalCollectionsController>(_view);
        _controller.Init();
        if (_settings.DebugCollectionsButtons)
        {
            _debugButtons = Container.Create<CollectionsDebugButtons>(_view);
            _debugButtons.Init();
        }

        OnRebuildFinished(true);
    }

    protected override void Created()
    {
        // The same offset picks the picture and later the move, so the button shows where it
        // leads. A neighbour that is neither wheel nor village gets the slot look.
        var (icon, caption) = ChunksSettings.NameOf(GridPosition + ToTheLeft) switch
        {
            ChunksSettings.Wheel => (Pictures.IconWheel, Texts.NavWheelCaption),
            ChunksSettings.PlayerVillage => (Pictures.IconVillage, Texts.NavVillageCaption),
            _ => (Pictures.IconSlots, Texts.NavSlotCaption),
        };
        var style = RoundStyle.OnPicture with { Diameter = 120, CaptionTop = 112 };
        WayBack = Add(new NavigationButton(
            style, new(480, 1766), icon, caption, static screens => screens.MoveToSectorByDirection(ToTheLeft)));
    }

    protected override void Destroyed()
    {
        _controller?.Dispose();
        _debugButtons?.Dispose();
    }
}
