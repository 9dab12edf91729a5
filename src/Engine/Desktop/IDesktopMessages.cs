namespace HoardQuest.Engine.Desktop;

/// <summary>Messages that the desktop shows beside the player's windows.</summary>
public interface IDesktopMessages
{
    /// <summary>Finds out whether the desktop shows any, within some seconds at most.</summary>
    Task<bool> Open();

    /// <summary>Shows a message. Completes when it is gone: with true if the player has pressed it.</summary>
    Task<bool> Show(string title, string text);
}
