using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>Screens between which a lesson can lead the player.</summary>
public interface IGuidedScreens
{
    /// <summary>Swipes count although touches are locked.</summary>
    bool IgnoreLockers { get; set; }

    /// <summary>The only screens that can be reached, if there is such a limit.</summary>
    IReadOnlySet<Point>? AvailableGridPositions { get; set; }
}
