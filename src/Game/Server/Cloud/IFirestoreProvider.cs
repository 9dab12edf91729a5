namespace HoardQuest.Game.Server.Cloud;

/// <summary>Gives the one instance of the cloud's documents.</summary>
public interface IFirestoreProvider
{
    CloudDatabase DefaultInstance { get; }
}

public sealed class FirestoreProvider(CloudAuth auth, ServerSettings settings, Engine.Loop.GameLoop loop, Engine.Storage.Log log) : IFirestoreProvider, IDisposable
{
    private CloudDatabase? _defaultInstance;

    public CloudDatabase DefaultInstance => _defaultInstance ??= new CloudDatabase(auth, settings, loop, log);

    public void Dispose() => _defaultInstance?.Dispose();
}
