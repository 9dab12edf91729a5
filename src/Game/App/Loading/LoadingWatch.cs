using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.App.Loading;

/// <summary>Moves the bar during the first load, reports its stages, and tells the player when it takes too long.</summary>
public sealed class LoadingWatch(
    LoaderScreenManager loaderScreen,
    IAnalyticsController analyticsController,
    FailureWindows failures,
    IRESTService restService,
    GameLoop loop,
    Log log)
    : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(120);

    /// <summary>The bar shows that time passes: nobody can know how long a server takes.</summary>
    private static readonly (double Seconds, float Progress)[] Timeline = [(1.5, 0.25f), (3, 0.5f), (4.5, 0.75f)];

    private readonly CancellationTokenSource _loaded = new();
    private readonly CancellationTokenSource _end = new();
    private readonly long _began = loop.RealTime.GetTimestamp();
    private string _lastStageId = "";

    /// <summary>What counts as too long in reports.</summary>
    public TimeSpan MaxLoadingTimeValue { get; set; } = Patience;

    public void Begin()
    {
        loaderScreen.SetBarProgress(0);
        foreach (var (seconds, progress) in Timeline)
        {
            After(TimeSpan.FromSeconds(seconds), () => loaderScreen.SetBarProgress(progress), _loaded.Token).Forget();
        }

        After(Patience, GiveUp, _end.Token).Forget();
    }

    /// <summary>Notes a stage of a loader.</summary>
    public void LogStage(string stageId)
    {
        analyticsController.LogAppEvent(AnalyticsAppEvent.Technical, ("step_name", stageId));
        LogLoadingScreenEvent(stageId);
    }

    public void LogLoadingScreenEvent(string stageId)
    {
        loaderScreen.SetCurrentLoadingStage(stageId);
        var passed = loop.RealTime.GetElapsedTime(_began);
        bool isInTime = passed < MaxLoadingTimeValue;
        long milliseconds = (long)passed.TotalMilliseconds;
        analyticsController.LogAppEvent(
            AnalyticsAppEvent.LoadingStartScreen, ("result", isInTime), ("time_ms", milliseconds), ("stage", stageId));
        if (!isInTime)
        {
            log.Failure(new LoaderStartException(restService.UserId.CurrentValue, milliseconds, stageId));
        }

        _lastStageId = stageId;
    }

    /// <summary>Called when the loaders are done, and only a few questions are left.</summary>
    public void FillBar()
    {
        _loaded.Cancel();
        loaderScreen.SetBarProgress(1);
    }

    /// <summary>Called when everything is there.</summary>
    public void End()
    {
        _end.Cancel();
        failures.CloseWayOut();
    }

    public void Dispose()
    {
        _loaded.Cancel();
        _loaded.Dispose();
        _end.Cancel();
        _end.Dispose();
    }

    private async Task After(TimeSpan time, Action act, CancellationToken end)
    {
        await Task.Delay(time, loop.WakingTime, end)
            .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        if (!end.IsCancellationRequested)
        {
            act();
        }
    }

    private void GiveUp()
    {
        LogLoadingScreenEvent(_lastStageId);
        _ = failures.ShowWayOut();
    }
}
