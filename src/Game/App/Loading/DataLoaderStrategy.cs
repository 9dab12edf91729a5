using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Runs loaders once. One that fails is tried again at the player's word, as often as it takes.</summary>
public abstract class DataLoaderStrategy : IDataLoaderStrategy
{
    private readonly FailureWindows _failures;
    private readonly Log _log;
    private readonly DataLoaderQueue _queue;
    private bool _isInited;

    protected DataLoaderStrategy(FailureWindows failures, Log log, IEnumerable<IDataLoader> loaders)
    {
        (_failures, _log, _queue) = (failures, log, new DataLoaderQueue(log));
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
        await Prepare();
        _queue.OnEventHappened += OnStageChanged;
        _queue.OnHandledException += AskForRetry;
        await Load();
    }

    /// <summary>What has to be done before the first loader.</summary>
    protected virtual Task Prepare() => Task.CompletedTask;

    /// <summary>What has to be done when everything is loaded.</summary>
    protected virtual Task Complete() => Task.CompletedTask;

    private async Task Load()
    {
        (IsFinished, IsHandledException) = (false, false);
        await _queue.Run();
        IsFinished = true;
        if (!IsHandledException)
        {
            await Complete();
            IsSuccessful = true;
            _log.Info("user data finished");
        }
    }

    private void AskForRetry(Exception problem)
    {
        IsHandledException = true;
        _log.Error(problem, $"[{GetType().Name}]: A loader has failed.");
        LoadAtHisWord(problem).Forget();
    }

    private async Task LoadAtHisWord(Exception problem)
    {
        if (await _failures.OfferRetry(ServerErrorWindow.ID, ServerErrorWindow.ReasonOf(problem)))
        {
            await Load();
        }
    }
}
