using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Rewards;

/// <summary>What the services of the live events share: each starts once, and then it is ready.</summary>
public abstract class LiveEventsService : IGameService
{
    private bool _isInitialized;

    public event GameServiceReadyHandler? ReadyEvent;

    public bool IsReady { get; private set; }

    /// <summary>Takes the server's version, which names the settings.</summary>
    public void Initialize(params object[] args)
    {
        if (_isInitialized)
        {
            return;
        }

        _isInitialized = true;
        _ = BecomeReady(args.FirstOrDefault() as string ?? "");
    }

    /// <summary>The service is ready when this is done.</summary>
    protected abstract Task Start(string serverVersion);

    // Nobody has to wait for gifts and events: without them the game goes on.
    private async Task BecomeReady(string serverVersion)
    {
        try
        {
            await Start(serverVersion);
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }

        IsReady = true;
        ReadyEvent?.Invoke(this);
    }
}
