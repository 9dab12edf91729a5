using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>Where a screen lies, on the grid and in the world, and which screens a swipe leads to from there.</summary>
public sealed record ScreenPositionParameters(string Name, Point GridPosition, Vector2 RealPosition, IReadOnlyList<Point> AccesScreen);

/// <summary>Remembers the last screen while another scene is shown.</summary>
public sealed class MemCache
{
    public ScreenPositionParameters? LastChunk { get; set; }
}
