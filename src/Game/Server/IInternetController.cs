namespace HoardQuest.Game.Server;

/// <summary>Knows whether the server can be reached.</summary>
public interface IInternetController
{
    bool InternetIsAvailable { get; }

    /// <summary>Completes once the server can be reached. Meanwhile a window tells the player, who closes it.</summary>
    Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable);

    /// <summary>
    /// Tells the player of a lost connection while a task is awaited: a request on a dead connection fails only after a long time.
    /// </summary>
    Task Watch(Task awaited);
}
