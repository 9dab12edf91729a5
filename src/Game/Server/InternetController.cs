using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.Server;

/// <summary>Asks the game's own server every few seconds whether it is there.</summary>
public sealed class InternetController : IInternetController, IDisposable
{
    private static readonly TimeSpan PauseAfterAnswer = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(1);

    private readonly FailureWindows _failures;
    private readonly GameLoop _loop;
    private readonly HttpClient _httpClient;
    private readonly Uri _checkedAddress;
    private CancellationTokenSource _checking = new();
    private bool? _internetIsAvailable;

    public InternetController(FailureWindows failures, ServerSettings settings, GameLoop loop)
    {
        (_failures, _loop) = (failures, loop);
        _httpClient = new HttpClient(settings.CreateHandler()) { Timeout = Timeout.InfiniteTimeSpan };
        _checkedAddress = new Uri(new Uri(settings.LocalServerURL), "anon/serverRoute");
        _ = KeepChecking(_checking.Token);
    }

    public bool InternetIsAvailable => _internetIsAvailable == true;

    public async Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable)
    {
        if (useNewestStatusOfInternetIsAvailable && InternetIsAvailable)
        {
            Restart();
        }

        await AsyncHelper.WaitUntilAsync(() => _internetIsAvailable is not null, 50);
        Task? offer = null;
        while (!InternetIsAvailable)
        {
            offer = offer is { IsCompleted: false } ? offer : _failures.OfferRetry();
            await Task.Delay(TimeSpan.FromMilliseconds(100), _loop.RealTime);
        }
    }

    public void ShowInternetErrorPopup() => _failures.OfferRetry().Forget();

    public void Dispose()
    {
        _checking.Cancel();
        _checking.Dispose();
        _httpClient.Dispose();
    }

    private void Restart()
    {
        _checking.Cancel();
        _checking.Dispose();
        _checking = new CancellationTokenSource();
        _internetIsAvailable = null;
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
        while (!cancellation.IsCancellationRequested)
        {
            long began = _loop.RealTime.GetTimestamp();
            bool answered = await Ask(cancellation);
            if (cancellation.IsCancellationRequested)
            {
                return;
            }

            _internetIsAvailable = answered;

            // A server that refuses at once is not asked more often than one that stays silent.
            var pause = answered ? PauseAfterAnswer : AnswerLimit - _loop.RealTime.GetElapsedTime(began);
            if (pause > TimeSpan.Zero)
            {
                await Task.Delay(pause, _loop.RealTime, cancellation)
                    .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
            }
        }
    }

    private async Task<bool> Ask(CancellationToken cancellation)
    {
        try
        {
            using var errand = _loop.Errand();
            using var limit = new CancellationTokenSource(AnswerLimit, _loop.RealTime);
            using var either = CancellationTokenSource.CreateLinkedTokenSource(limit.Token, cancellation);
            using var answer = await _httpClient.GetAsync(_checkedAddress, either.Token);
            return true;
        }
        catch (Exception problem) when (problem is HttpRequestException or IOException or OperationCanceledException)
        {
            return false;
        }
    }
}
