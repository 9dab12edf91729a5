using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>Runs loaders one after the other. Where one fails it stops, and the next run goes on from there.</summary>
public sealed class DataLoaderQueue(Log log, TimeProvider? timeProvider = null)
{
    private readonly TimeProvider _time = timeProvider ?? TimeProvider.System;
    private readonly AlwaysNotifying<float> _progress = new(0);
    private readonly List<List<IDataLoader>> _nodes = [];
    private readonly RequiredData _requiredData = new();
    private TimeSpan _timeTaken;
    private int _current;

    public event Action<string>? OnEventHappened;

    /// <summary>The run has ended at a loader that failed.</summary>
    public event Action<Exception>? OnHandledException;

    public ReadOnlyReactiveProperty<float> Progress => _progress;

    /// <summary>The loader runs when all before it are done.</summary>
    public void Add(IDataLoader dataLoader) => _nodes.Add([dataLoader]);

    /// <summary>The loader runs together with the one that was added last.</summary>
    public void AddParallel(IDataLoader dataLoader)
    {
        if (_nodes.Count == 0)
        {
            Add(dataLoader);
            return;
        }

        _nodes[^1].Add(dataLoader);
    }

    /// <summary>Never fails itself: <see cref="OnHandledException"/> tells of failures.</summary>
    public async Task Run()
    {
        long began = _time.GetTimestamp();
        try
        {
            for (; _current < _nodes.Count; _current++)
            {
                await Run(_nodes[_current]);
                await Task.Yield();
            }
        }
        catch (Exception problem)
        {
            _timeTaken += _time.GetElapsedTime(began);
            OnHandledException?.Invoke(problem);
            return;
        }

        _timeTaken += _time.GetElapsedTime(began);
        log.Info($"total time took: {_timeTaken}");
        _requiredData.Clear();
        _current = 0;
        OnHandledException = null;
    }

    private async Task Run(List<IDataLoader> node)
    {
        CompositeDisposable subscriptions = [];
        try
        {
            await Task.WhenAll(node.ConvertAll(loader => Run(loader, subscriptions)));
        }
        finally
        {
            subscriptions.Dispose();
            node.ForEach(loader => loader.OnEventHappened -= Report);
        }
    }

    private async Task Run(IDataLoader loader, CompositeDisposable subscriptions)
    {
        loader.OnEventHappened += Report;
        loader.Progress.Subscribe(_ => SumUp()).AddTo(subscriptions);
        long began = _time.GetTimestamp();
        await loader.Init(_requiredData);
        double passed = _time.GetElapsedTime(began).TotalMilliseconds;
        log.Info(string.Create(CultureInfo.InvariantCulture, $"[DataLoaderQueue]: {loader.GetType().Name} took {passed:0.0} ms."));
    }

    private void Report(string stage) => OnEventHappened?.Invoke(stage);

    // Only the latest progress of each loader counts, however often it reports.
    private void SumUp() =>
        _progress.Value = _nodes.Sum(static node => node.Average(static loader => loader.Progress.CurrentValue)) / _nodes.Count;
}
