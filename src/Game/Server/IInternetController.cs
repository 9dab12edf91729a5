namespace HoardQuest.Game.Server;

/// <summary>Knows whether the server can be reached.</summary>
public interface IInternetController
{
    bool InternetIsAvailable { get; }

    /// <summary>How often the line has been broken. Connections that are older than a break may be dead, though they look open.</summary>
    int Breaks { get; }

    /// <summary>Completes once the server can be reached. If that takes long, a window tells the player.</summary>
    Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable);

    /// <summary>
    /// Tells the player of a lost connection while a task is awaited: a request on a dead connection fails only after a long time.
    /// </summary>
    Task Watch(Task awaited);

    /// <summary>
    /// Waits for a request. False if the line has been broken meanwhile and the answer doesn't come soon after: its connection may be dead,
    /// though new ones work.
    /// </summary>
    Task<bool> OutlastsBreak(Task request);
}
