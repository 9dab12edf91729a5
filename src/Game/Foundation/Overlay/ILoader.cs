using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>What the overlay shows while something loads.</summary>
public interface ILoader : IActivatable;

/// <summary>Shows how far the loading is.</summary>
public interface IHaveBarProgress
{
    void SetBarProgress(float progress);

    void ResetBarProgress();
}

public enum ScreenType
{
    /// <summary>The login screen, while the game starts.</summary>
    GameLoader = 0,

    /// <summary>Covers the change from one scene to another.</summary>
    SceneLoader = 1,

    /// <summary>Blocks touches while the game waits for a single answer.</summary>
    WaitLoader = 2,
}
