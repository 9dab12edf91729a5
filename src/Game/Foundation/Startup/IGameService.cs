namespace HoardQuest.Game.Foundation.Startup;

public delegate void GameServiceReadyHandler(IGameService service);

/// <summary>A service that has to start before it can be used.</summary>
public interface IGameService
{
    event GameServiceReadyHandler? ReadyEvent;

    bool IsReady { get; }

    void Initialize(params object[] args);
}
