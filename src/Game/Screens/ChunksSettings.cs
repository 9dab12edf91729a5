using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>A place on the grid that has something to show.</summary>
public interface IParametersForScreen
{
    Point GridPosition { get; }
}

public sealed record ParametersForChunkScreen(string Name, Point GridPosition) : IParametersForScreen;

/// <summary>What the player passes on the way from one screen to the next.</summary>
public sealed record ParametersForIntermediateScreen(Point GridPosition) : IParametersForScreen;

/// <summary>A swipe may lead from one place to the other.</summary>
public sealed record TransactionPermission(Point StartGridPosition, Point EndGridPosition);

/// <summary>How the screens of the game lie side by side.</summary>
public static class ChunksSettings
{
    public const string Wheel = "Wheel";
    public const string SlotGame = "SlotGame";
    public const string PlayerVillage = "PlayerVillage";
    public const string Collection = "Collection";

    /// <summary>While the view is at rest, no swipe starts on a node with this tag.</summary>
    public const string SpinButtonTag = "SpinButton";

    /// <summary>Screens stand on every other place of the grid, so one step on it is half a screen.</summary>
    private const float HeightFactor = 0.5f;
    private const float WightFactor = 0.5f;

    /// <summary>Where the game opens: at the slot machine.</summary>
    public static readonly Point StartChunkCoordinate = new(2, 2);

    /// <summary>Where the game opens before the player has learned to swipe, and after a captured city: at the village.</summary>
    public static readonly Point InitialStartChunkCoordinate = new(2, 0);

    public static IReadOnlyList<IParametersForScreen> GetParametersForScreens() =>
    [
        new ParametersForChunkScreen(Wheel, new(2, 4)),
        new ParametersForChunkScreen(SlotGame, new(2, 2)),
        new ParametersForChunkScreen(PlayerVillage, new(2, 0)),
        new ParametersForChunkScreen(Collection, new(4, 4)),
        new ParametersForChunkScreen(Collection, new(4, 2)),
        new ParametersForChunkScreen(Collection, new(4, 0)),
        new ParametersForIntermediateScreen(new(3, 4)),
        new ParametersForIntermediateScreen(new(2, 3)),
        new ParametersForIntermediateScreen(new(3, 2)),
        new ParametersForIntermediateScreen(new(2, 1)),
        new ParametersForIntermediateScreen(new(3, 0)),
    ];

    public static IReadOnlyList<TransactionPermission> GetPermission() =>
    [
        new(new(2, 4), new(4, 4)), new(new(4, 4), new(2, 4)),
        new(new(2, 4), new(2, 2)), new(new(2, 2), new(2, 4)),
        new(new(4, 2), new(2, 2)), new(new(2, 2), new(4, 2)),
        new(new(2, 0), new(2, 2)), new(new(2, 2), new(2, 0)),
        new(new(2, 0), new(4, 0)), new(new(4, 0), new(2, 0)),
    ];

    /// <summary>The screen that stands there, if one does.</summary>
    public static string? NameOf(Point grid) =>
        GetParametersForScreens().OfType<ParametersForChunkScreen>().FirstOrDefault(screen => screen.GridPosition == grid)?.Name;

    public static Vector2 CalculateRealPosition(Point grid) =>
        new(WightFactor * Stage.Width * grid.X, HeightFactor * Stage.Height * grid.Y);
}
