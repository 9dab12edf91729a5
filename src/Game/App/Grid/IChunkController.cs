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

    /// <summary>Builds the features on the screens. To be called once the player can be led from one screen to the other.</summary>
    Task BuildFeatures();
}
