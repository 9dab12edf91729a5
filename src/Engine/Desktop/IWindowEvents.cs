namespace HoardQuest.Engine.Desktop;

/// <summary>What the player does to the window as a whole.</summary>
public interface IWindowEvents
{
    bool IsMinimised { get; }

    /// <summary>Whether the player's keyboard belongs to the game.</summary>
    bool HasFocus { get; }

    event Action? Minimised;

    event Action? Restored;

    event Action? FocusLost;

    /// <summary>Raised when the game is asked to quit, as when the player closes the window.</summary>
    event Action? QuitWished;

    /// <summary>Raises the events for what has happened since the last call; call it once a frame.</summary>
    void Update();

    /// <summary>Shows the window above all others, even if it was minimised.</summary>
    void BringToFront();
}
