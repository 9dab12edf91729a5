using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;
using R3;

namespace HoardQuest.Game.LiveEvents;

/// <summary>An event in which chips are collected.</summary>
public interface IGameEvent
{
    string Id { get; }
}

/// <summary>Runs the events in which chips are collected.</summary>
public interface IGameEventsManager : IGameService
{
    /// <summary>The running events, in the order in which they began.</summary>
    ReadOnlyReactiveProperty<IReadOnlyList<IGameEvent>> ActiveGameEvents { get; }

    /// <summary>The event that each spin has fed; empty if it fed none.</summary>
    Observable<string> PrimaryGameEventStream { get; }

    void SetNextPrimaryGameEventStream(string primaryGameEvent);
}

/// <summary>The server runs no events yet, so there is nothing to wait for.</summary>
public sealed class GameEventsManager : LiveEventsService, IGameEventsManager, IDisposable
{
    private readonly ReactiveProperty<IReadOnlyList<IGameEvent>> _activeGameEvents = new([], null);
    private readonly Subject<string> _primaryGameEventStream = new();

    public ReadOnlyReactiveProperty<IReadOnlyList<IGameEvent>> ActiveGameEvents => _activeGameEvents;

    public Observable<string> PrimaryGameEventStream => _primaryGameEventStream;

    /// <summary>Names the settings that belong to the server's version.</summary>
    public string ServerVersion { get; private set; } = "";

    public void SetNextPrimaryGameEventStream(string primaryGameEvent) => _primaryGameEventStream.OnNext(primaryGameEvent);

    public void Dispose()
    {
        _activeGameEvents.Dispose();
        _primaryGameEventStream.Dispose();
    }

    protected override void Start(string serverVersion)
    {
        ServerVersion = serverVersion;
        BeReady();
    }
}
