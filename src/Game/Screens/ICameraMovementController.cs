using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>Moves the view between the screens that lie side by side.</summary>
public interface ICameraMovementController
{
    Point CurrentSector { get; }

    string CurrentSectorName { get; }

    bool IsInTransition { get; }

    /// <summary>
    /// Whether the view rests at another screen, or is leaving this one. While it leaves, this screen's buttons can still be pressed.
    /// </summary>
    bool HasLeft(string screen) => IsInTransition == (CurrentSectorName == screen);

    /// <summary>Completes when the view has come to rest, at the given screen if one is named, or when the screens are gone.</summary>
    Task Arrival(string? screen = null);

    /// <summary>Swipes are ignored; moves that the game asks for are not.</summary>
    bool LockTransaction { get; }

    void SetLockTransaction(bool value);

    /// <summary>Swipes count although touches are locked.</summary>
    bool IgnoreLockers { get; set; }

    /// <summary>The only screens that can be reached, if there is such a limit.</summary>
    IReadOnlySet<Point>? AvailableGridPositions { get; set; }

    void MoveToSectorByName(string name);

    void MoveToSectorByIndex(Point indexSector);

    void MoveToSectorByDirection(Point direction);

    void Initialization(IReadOnlyList<ScreenPositionParameters> allScreens, ScreenPositionParameters currentScreen);
}
