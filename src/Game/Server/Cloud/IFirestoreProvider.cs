using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Http;

namespace HoardQuest.Game.Server.Cloud;

/// <summary>Gives the one <see cref="CloudDatabase"/> that all share.</summary>
public interface IFirestoreProvider
{
    CloudDatabase DefaultInstance { get; }
}

public sealed class FirestoreProvider(
    CloudAuth auth, ServerSettings settings, Connections connections, GameLoop loop, Log log, Live<IInternetController> internet)
    : IFirestoreProvider, IDisposable
{
    private CloudDatabase? _defaultInstance;

    public CloudDatabase DefaultInstance => _defaultInstance ??= new CloudDatabase(auth, settings, connections, loop, log, internet);

    public void Dispose() => _defaultInstance?.Dispose();
}
