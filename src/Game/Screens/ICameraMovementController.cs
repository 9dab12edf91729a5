using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>Moves the view between the screens that lie side by side.</summary>
public interface ICameraMovementController
{
    /// <summary>The player wants to go to a screen that is still locked.</summary>
    event Action<ScreenPositionParameters>? OnMovingRefused;

    Point CurrentSector { get; }

    string CurrentSectorName { get; }

    bool IsInTransition { get; }

    /// <summary>
    /// The view rests before another screen, or is on its way from this one, and what it shows of it can still be pressed.
    /// </summary>
    bool HasLeft(string screen) => IsInTransition == (CurrentSectorName == screen);

    /// <summary>Goes on when the view has come to rest, before this screen if one is named, or when the screens are gone.</summary>
    Task Arrival(string? screen = null);

    /// <summary>Swipes are ignored; moves that the game asks for are not.</summary>
    bool LockTransaction { get; }

    void SetLockTransaction(bool value);

    void MoveToSectorByName(string name);

    void MoveToSectorByIndex(Point indexSector);

    void MoveToSectorByDirection(Point direction);

    void Initialization(IReadOnlyList<ScreenPositionParameters> allScreens, ScreenPositionParameters currentScreen);
}
