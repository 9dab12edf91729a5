using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Runs loaders once. One that fails is run again whenever the player chooses to try again.</summary>
public abstract class DataLoaderStrategy : IDataLoaderStrategy
{
    private readonly ServerErrorWindowTaskController _retry;
    private readonly Log _log;
    private readonly DataLoaderQueue _queue;
    private readonly string _end;
    private Exception? _problem;
    private Task? _load;

    /// <param name="retry">Asks the player whether to try again.</param>
    /// <param name="log">Where failures and the end are noted.</param>
    /// <param name="loaders">What loads the game, in this order.</param>
    /// <param name="end">What the log says at the end.</param>
    protected DataLoaderStrategy(ServerErrorWindowTaskController retry, Log log, IEnumerable<IDataLoader> loaders, string end)
    {
        (_retry, _log, _queue, _end) = (retry, log, new DataLoaderQueue(log), end);
        foreach (var loader in loaders)
        {
            _queue.Add(loader);
        }
    }

    public event Action<string>? OnStageChanged
    {
        add => _queue.OnEventHappened += value;
        remove => _queue.OnEventHappened -= value;
    }

    public ReadOnlyReactiveProperty<float> Progress => _queue.Progress;

    public Task Initialize() => _load ??= Load();

    /// <summary>What has to be done before the first loader.</summary>
    protected virtual Task Prepare() => Task.CompletedTask;

    /// <summary>What has to be done when everything is loaded.</summary>
    protected virtual Task Complete() => Task.CompletedTask;

    private async Task Load()
    {
        _queue.OnHandledException += problem => _problem = problem;
        await Try(Prepare);

        // After a failure, the queue goes on where it has stopped.
        await Try(_queue.Run);
        await Complete();
        _log.Info(_end);
    }

    private Task Try(Func<Task> step) => _retry.Load(() => Pass(step), () => ServerErrorWindow.ReasonOf(_problem!));

    private async Task<bool> Pass(Func<Task> step)
    {
        _problem = null;
        try
        {
            await step();
        }
        catch (Exception problem)
        {
            _problem = problem;
        }

        if (_problem is not null)
        {
            _log.Error(_problem, $"[{GetType().Name}]: A loader has failed.");
        }

        return _problem is null;
    }
}
