namespace HoardQuest.Engine.Desktop;

/// <summary>What the player does to the window as a whole.</summary>
public interface IWindowEvents
{
    bool IsMinimised { get; }

    event Action? Minimised;

    event Action? Restored;

    /// <summary>The player closes the window.</summary>
    event Action? QuitWished;

    /// <summary>Raises what has happened since the last call; call it once a frame.</summary>
    void Update();
}
