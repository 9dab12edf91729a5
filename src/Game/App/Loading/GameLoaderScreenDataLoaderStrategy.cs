using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.App.Loading.Loaders;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads everything when the game starts. A loader that fails is tried again at the player's word, as often as it takes.</summary>
public sealed class GameLoaderScreenDataLoaderStrategy : IDataLoaderStrategy
{
    private readonly IWindowManager _windowManager;
    private readonly Log _log;
    private readonly DataLoaderQueue _queue;
    private bool _isInited;

    public GameLoaderScreenDataLoaderStrategy(Container container, IWindowManager windowManager, Log log)
        : this(windowManager, log, BootLoaders.Create(container))
    {
    }

    public GameLoaderScreenDataLoaderStrategy(IWindowManager windowManager, Log log, IEnumerable<IDataLoader> loaders)
    {
        (_windowManager, _log, _queue) = (windowManager, log, new DataLoaderQueue(log));
        foreach (var loader in loaders)
        {
            _queue.Add(loader);
        }
    }

    public event Action<string>? OnStageChanged;

    public ReadOnlyReactiveProperty<float> Progress => _queue.Progress;

    public bool IsFinished { get; private set; }

    public bool IsSuccessful { get; private set; }

    /// <summary>The last pass has stopped at a loader that failed.</summary>
    public bool IsHandledException { get; private set; }

    public async Task Initialize()
    {
        if (_isInited)
        {
            return;
        }

        _isInited = true;
        _queue.OnEventHappened += OnStageChanged;
        _queue.OnHandledException += AskForRetry;
        await Load();
    }

    private async Task Load()
    {
        (IsFinished, IsHandledException) = (false, false);
        await _queue.Run();
        IsFinished = true;
        if (!IsHandledException)
        {
            IsSuccessful = true;
            _log.Info("user data finished");
        }
    }

    private void AskForRetry(Exception problem)
    {
        IsHandledException = true;
        _log.Error(problem, "[GameLoaderScreenDataLoaderStrategy]: A loader has failed.");
        _windowManager.ForceShowWindow(ServerErrorWindow.ID, [(Action)(() => Load().Forget())]);
    }
}
