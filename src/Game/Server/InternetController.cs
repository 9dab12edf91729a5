using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>Asks the game's server every few seconds whether it is there.</summary>
public sealed class InternetController : IInternetController, IDisposable
{
    private static readonly TimeSpan PauseAfterAnswer = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan AnswerAfterBreak = TimeSpan.FromSeconds(5);

    /// <summary>The player hears of longer breaks only.</summary>
    private static readonly TimeSpan ShortBreak = TimeSpan.FromSeconds(2.5);

    private readonly FailureWindows _failures;
    private readonly GameLoop _loop;
    private readonly HttpClient _httpClient;

    /// <summary>What the last check has found; null until the first one of a series is done.</summary>
    private readonly ReactiveProperty<bool?> _internetIsAvailable = new();
    private CancellationTokenSource _checking = new();

    /// <summary>
    /// Completes with the first response to any check that is still under way. When the player tries again, earlier checks still count.
    /// </summary>
    private TaskCompletionSource<TimeSpan> _answer = new();

    public InternetController(FailureWindows failures, ServerSettings settings, GameLoop loop)
    {
        (_failures, _loop) = (failures, loop);
        _httpClient = new HttpClient(settings.CreateHandler()) { Timeout = Timeout.InfiniteTimeSpan };
        CheckedAddress = new Uri(new Uri(settings.LocalServerURL), "anon/serverRoute");
        _ = KeepChecking(_checking.Token);
    }

    public bool InternetIsAvailable => _internetIsAvailable.Value == true;

    public int Breaks { get; private set; }

    private Uri CheckedAddress { get; }

    public async Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable)
    {
        if (useNewestStatusOfInternetIsAvailable && InternetIsAvailable)
        {
            Restart();
        }

        await KnowStatus();
        long began = _loop.RealTime.GetTimestamp();
        Task? offer = null;
        while (!InternetIsAvailable)
        {
            if (offer is { IsCompleted: true })
            {
                // The player may know better than the last check.
                offer = null;
                Restart();
                await KnowStatus();
            }
            else
            {
                bool isLong = _internetIsAvailable.Value == false && _loop.RealTime.GetElapsedTime(began) > ShortBreak;
                offer ??= isLong ? _failures.OfferRetry() : null;
                await Task.Delay(TimeSpan.FromMilliseconds(20), _loop.RealTime);
            }
        }

        if (offer is { IsCompleted: false })
        {
            _failures.EndBreak();
        }
    }

    public async Task Watch(Task awaited)
    {
        while (!awaited.IsCompleted)
        {
            await RequireInternetAvailable(false);
            await Task.WhenAny(awaited, Task.Delay(AnswerLimit, _loop.RealTime));
        }
    }

    public async Task<bool> OutlastsBreak(Task request)
    {
        int breaks = Breaks;
        while (!request.IsCompleted)
        {
            bool isOver = Breaks != breaks && InternetIsAvailable;
            await Task.WhenAny(request, Task.Delay(isOver ? AnswerAfterBreak : AnswerLimit, _loop.RealTime));
            if (isOver)
            {
                break;
            }
        }

        return request.IsCompleted;
    }

    public void Dispose()
    {
        _checking.Cancel();
        _checking.Dispose();
        _httpClient.Dispose();
    }

    private Task KnowStatus() => _internetIsAvailable.Until(static isAvailable => isAvailable is not null);

    private void Restart()
    {
        if (_internetIsAvailable.Value is null)
        {
            return;
        }

        _checking.Cancel();
        _checking.Dispose();
        _checking = new CancellationTokenSource();
        _internetIsAvailable.Value = null;
        _ = KeepChecking(_checking.Token);
    }

    private async Task KeepChecking(CancellationToken cancellation)
    {
        try
        {
            await Check(cancellation);
        }
        catch (Exception problem)
        {
            _loop.Report(problem);
        }
    }

    private async Task Check(CancellationToken cancellation)
    {
        var limit = AnswerLimit;
        while (!cancellation.IsCancellationRequested)
        {
            long began = _loop.RealTime.GetTimestamp();
            await Task.WhenAny(_answer.Task, Ask(_answer), Task.Delay(limit, _loop.WakingTime, cancellation));
            if (cancellation.IsCancellationRequested)
            {
                return;
            }

            bool answered = _answer.Task.IsCompleted;
            _internetIsAvailable.Value = answered;
            if (answered)
            {
                // A slow line is no broken one.
                var usual = 2 * await _answer.Task;
                limit = usual > AnswerLimit ? usual : AnswerLimit;
                _answer = new();
                await Task.WhenAny(Task.Delay(PauseAfterAnswer, _loop.RealTime, cancellation));
                continue;
            }

            Breaks++;

            // A server that refuses at once is not asked more often than one that stays silent. A late answer counts, too.
            limit = AnswerLimit;
            var pause = AnswerLimit - _loop.RealTime.GetElapsedTime(began);
            if (pause > TimeSpan.Zero)
            {
                await Task.WhenAny(_answer.Task, Task.Delay(pause, _loop.RealTime, cancellation));
            }
        }
    }

    private async Task Ask(TaskCompletionSource<TimeSpan> answer)
    {
        long began = _loop.WakingTime.GetTimestamp();
        try
        {
            using var errand = _loop.Errand();
            using var limit = new CancellationTokenSource(LongestAnswer, _loop.WakingTime);
            using var response = await _httpClient.GetAsync(CheckedAddress, limit.Token);
            answer.TrySetResult(_loop.WakingTime.GetElapsedTime(began));
        }
        catch (Exception problem) when (problem is HttpRequestException or IOException or OperationCanceledException)
        {
            // The missing response is enough: Check() treats it as a break.
        }
    }
}
