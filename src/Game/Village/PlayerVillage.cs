/*
 * Builds the village through one VillageController, which the first rebuild creates and binds in
 * the screen's container and later rebuilds initialise again. Once Init has succeeded, it follows
 * the village news and greets the player. When the screen is destroyed, the news, the controller
 * and the binding go with it.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village.Building;

namespace HoardQuest.Game.Village;

/// <summary>The player's own village, and others during a visit.</summary>
public sealed class PlayerVillage : ChunkScreen
{
    [Inject] private readonly IWindowEvents _window = null!;
    [Inject] private readonly IFocusCloudsOverlayController _clouds = null!;
    private VillageController? _controller;
    private IDisposable? _news;

    // Only the player's own village can be left at any time.
    public PlayerVillage() => Add(new VillageScreen()).Controls.BuildingUI.Add(NavigationButton.ToSlots(36, 1690));

    public override void Rebuild() => Build().Forget();

    protected override void Destroyed()
    {
        _news?.Dispose();
        _controller?.Dispose();
        Container!.Unbind<VillageController>();
    }

    /// <summary>
    /// Without a bound camera controller, or while the camera is between sectors, the answer is no.
    /// </summary>
    private bool IsWatched() =>
        !_window.IsMinimised
        && _clouds.IsInactive
        && Container!.TryResolve<ICameraMovementController>(out var screens)
        && screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.PlayerVillage };

    private async Task Build()
    {
        if (_controller is null)
        {
            Container!.Rebind(_controller = Container.Create<VillageController>());
        }

        // Stays false if Init throws, so that the finally block still ends the rebuild, but as a
        // failed one.
        bool isShown = false;
        try
        {
            await _controller.Init(VillageType.Building);
            isShown = true;
            // A second rebuild would otherwise leave the earlier subscription running beside the
            // new one.
            _news?.Dispose();
            _news = Container!.Resolve<VillageNews>().Follow(IsWatched);
            Container.Create<NewVillageGreeting>().Greet();
        }
        finally
        {
            OnRebuildFinished(isShown);
        }
    }
}
