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
        Start(args.FirstOrDefault() as string ?? "");
    }

    protected abstract void Start(string serverVersion);

    protected void BeReady()
    {
        IsReady = true;
        ReadyEvent?.Invoke(this);
    }
}
