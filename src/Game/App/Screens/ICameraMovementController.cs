using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>Moves the view between the screens that lie side by side.</summary>
public interface ICameraMovementController
{
    Point CurrentSector { get; }

    string CurrentSectorName { get; }

    bool IsInTransition { get; }

    /// <summary>Swipes are ignored; moves that the game asks for are not.</summary>
    bool LockTransaction { get; }

    void SetLockTransaction(bool value);

    void MoveToSectorByName(string name);

    void MoveToSectorByIndex(Point indexSector);

    void MoveToSectorByDirection(Point direction);

    void Initialization(IReadOnlyList<ScreenPositionParameters> allScreens, ScreenPositionParameters currentScreen);
}
