using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Server;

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

    /// <summary>Follows settings, and logs a problem if there are none.</summary>
    protected static async Task<IDisposable> Follow<T>(ISettingsRepository settings, Action<T> takeOver, Log log, string problem)
        where T : class, ISettings
    {
        bool isThere = false;
        var following = await settings.Follow<T>(found =>
        {
            isThere = true;
            takeOver(found);
        });
        if (!isThere)
        {
            log.Error(problem);
        }

        return following;
    }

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
