using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>One step of loading a player's game.</summary>
public interface IDataLoader
{
    /// <summary>From 0 to 1.</summary>
    ReadOnlyReactiveProperty<float> Progress { get; }

    /// <summary>Raised with the name of each stage that the loader comes to.</summary>
    event Action<string>? OnEventHappened;

    /// <summary>Does the work; called again from the beginning if it fails.</summary>
    Task Init(RequiredData requiredData);
}

/// <summary>What all loaders share: they say when they begin and when they are done.</summary>
public abstract class BaseDataLoader(string startStageId, string endStageId) : IDataLoader
{
    private readonly AlwaysNotifying<float> _progress = new(0);

    public event Action<string>? OnEventHappened;

    public ReadOnlyReactiveProperty<float> Progress => _progress;

    public async Task Init(RequiredData requiredData)
    {
        OnEventHappened?.Invoke(startStageId);
        await Load(requiredData);
        OnEventHappened?.Invoke(endStageId);
        SetProgress(1);
    }

    protected abstract Task Load(RequiredData requiredData);

    protected void SetProgress(float value) => _progress.Value = value;

    /// <summary>Ends what serves the former player, if there was one. The container disposes only what it has made itself.</summary>
    protected static void End<T>(Container container)
    {
        if (container.TryResolve<T>(out var former))
        {
            (former as IDisposable)?.Dispose();
        }
    }
}
