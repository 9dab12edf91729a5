namespace HoardQuest.Game.Server;

/// <summary>Knows whether the server can be reached.</summary>
public interface IInternetController
{
    bool InternetIsAvailable { get; }

    /// <summary>Goes on once the server can be reached; meanwhile a window says what is wrong.</summary>
    Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable);

    /// <summary>
    /// Tells the player of breaks while he waits for something: a line that has fallen silent answers nobody for a long time.
    /// </summary>
    Task Watch(Task awaited);
}
