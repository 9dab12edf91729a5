/*
 * Builds the grid of screens in two steps that must run in order. Initialization creates the
 * screens at their places, then the clouds between them, and fills the lists that the properties
 * expose. BuildFeatures later goes through the same screens and fills them with what they offer.
 * Both yield after each screen, which spreads the work and lets the loading screen move.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Grid;

/// <summary>Puts the game's screens side by side.</summary>
public sealed class ChunkController(Scene scene, Container container, CampaignStateHolder campaignState, GameLoop loop) : IChunkController
{
    /// <summary>
    /// The longest that one screen's features may hold up the next screen.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly List<ScreenPositionParameters> _places = [];
    private readonly List<ChunkScreen> _screens = [];
    private readonly List<IntermediateScreen> _clouds = [];

    public IReadOnlyList<ScreenPositionParameters> ScreenPositionParameters => _places;

    /// <summary>The clouds between the screens.</summary>
    public IReadOnlyList<IntermediateScreen> Clouds => _clouds;

    /// <summary>
    /// Worked out anew on each read, so it follows the campaign and the tutorial. It throws until
    /// Initialization has added the place in question.
    /// </summary>
    public ScreenPositionParameters StartScreen => _places.First(place => place.GridPosition == StartChunkCoordinate);

    private Point StartChunkCoordinate =>
        campaignState.State != CampaignExitState.CityCaptured && CanSwipe
            ? ChunksSettings.StartChunkCoordinate
            : ChunksSettings.InitialStartChunkCoordinate;

    /// <summary>
    /// True if there is no tutorial manager, if it isn't ready yet, or if the swipe page is
    /// finished. Only a ready manager with that page unfinished keeps the player on the initial
    /// start screen.
    /// </summary>
    private bool CanSwipe =>
        !container.TryResolve<ITutorialManager>(out var tutorials) || !tutorials.IsReady
        || tutorials.IsPageFinished(SwipeToSlotMachineTutorialPage.TutorialPageKey);

    public async Task Initialization()
    {
        foreach (var place in ChunksSettings.GetParametersForScreens().OfType<ParametersForChunkScreen>())
        {
            var position = ChunksSettings.CalculateRealPosition(place.GridPosition);
            var screen = Create(place.Name);
            screen.Initialization(place.GridPosition, position);
            _screens.Add(scene.World.Add(screen));
            _places.Add(new ScreenPositionParameters(place.Name, place.GridPosition, position, NeighboursOf(place.GridPosition)));
            await Task.Yield();
        }

        foreach (var place in ChunksSettings.GetParametersForScreens().OfType<ParametersForIntermediateScreen>())
        {
            // Clouds get no entry in _places, so they can't be chosen as a start screen.
            _clouds.Add(scene.World.Add(new IntermediateScreen(place.GridPosition, scene.Camera)));
        }
    }

    public async Task BuildFeatures()
    {
        // Checked again before each screen, so the building stops at the first one that is gone,
        // as when the scene is left halfway.
        foreach (var screen in _screens.TakeWhile(static screen => screen.Exists))
        {
            // One that fails must not lock the player out of the others.
            try
            {
                // After five seconds this throws a TimeoutException, which is reported below. Only
                // the waiting ends: the build itself isn't cancelled and may still finish later.
                await screen.BuildFeature().WaitAsync(Patience, loop.WakingTime);
            }
            catch (Exception problem)
            {
                loop.Report(problem);
            }

            await Task.Yield();
        }
    }

    /// <summary>
    /// Takes the ways that start here, so a neighbour counts in one direction only unless the way
    /// back is listed too.
    /// </summary>
    private static Point[] NeighboursOf(Point place) =>
        [.. ChunksSettings.GetPermission().Where(way => way.StartGridPosition == place).Select(way => way.EndGridPosition)];

    /// <summary>
    /// A new screen in ChunksSettings needs a case here, or Initialization stops with this
    /// exception.
    /// </summary>
    private ChunkScreen Create(string name) => name switch
    {
        ChunksSettings.SlotGame => container.Create<SlotGameScreen>(),
        ChunksSettings.PlayerVillage => container.Create<PlayerVillage>(),
        ChunksSettings.Wheel => container.Create<WheelScreen>(),
        ChunksSettings.Collection => container.Create<Collection>(),
        _ => throw new ArgumentException($"There is no screen {name}.", nameof(name)),
    };
}
