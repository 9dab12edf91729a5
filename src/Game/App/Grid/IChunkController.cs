using HoardQuest.Game.Screens;

namespace HoardQuest.Game.App.Grid;

/// <summary>Knows where each screen of the game lies.</summary>
public interface IChunkController
{
    /// <summary>The screen on which the player begins.</summary>
    ScreenPositionParameters StartScreen { get; }

    IReadOnlyList<ScreenPositionParameters> ScreenPositionParameters { get; }

    /// <summary>Puts up all screens, one after the other so that the loading screen keeps moving.</summary>
    Task Initialization();

    /// <summary>Builds the features on them, once somebody can lead the player from one to the other. Done when all stand.</summary>
    Task BuildFeatures();
}
