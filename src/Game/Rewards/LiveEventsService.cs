using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Rewards;

/// <summary>What the services of the live events share: each starts once, and then it is ready.</summary>
public abstract class LiveEventsService : IGameService
{
    private bool _isInitialized;

    public event GameServiceReadyHandler? ReadyEvent;

    public bool IsReady { get; private set; }

    public void Initialize(params object[] args)
    {
        if (_isInitialized)
        {
            return;
        }

        _isInitialized = true;
        _ = BecomeReady();
    }

    /// <summary>The service is ready when this is done.</summary>
    protected abstract Task Start();

    // The service counts as ready even if its start has failed: the game can go on without gifts and events.
    private async Task BecomeReady()
    {
        try
        {
            await Start();
        }
        catch (Exception problem)
        {
            GameLoop.Current.Report(problem);
        }

        IsReady = true;
        ReadyEvent?.Invoke(this);
    }
}
