using HoardQuest.Game.Screens;

namespace HoardQuest.Game.App.Grid;

/// <summary>Knows where each screen of the game lies.</summary>
public interface IChunkController
{
    /// <summary>The screen on which the player begins.</summary>
    ScreenPositionParameters StartScreen { get; }

    IReadOnlyList<ScreenPositionParameters> ScreenPositionParameters { get; }

    /// <summary>Puts up all screens; each builds its feature two frames later, when somebody can lead the player between them.</summary>
    void Initialization();
}
