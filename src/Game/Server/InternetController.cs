using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Http;
using HoardQuest.Game.Server.Windows;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>
/// Asks the game's server every few seconds whether it is there, and has connections replaced that have died without a sign.
/// </summary>
public sealed class InternetController : IInternetController, IDisposable
{
    private static readonly TimeSpan PauseAfterAnswer = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestAnswer = TimeSpan.FromSeconds(10);

    /// <summary>The first answer of a run takes many times as long as the later ones, on a slow computer more than a second.</summary>
    private static readonly TimeSpan FirstAnswerLimit = TimeSpan.FromSeconds(3);

    private readonly FailureWindows _failures;
    private readonly GameLoop _loop;
    private readonly Connections _connections;

    /// <summary>For the checks alone. A request would take their connection, and a new one tells nothing of the old ones.</summary>
    private readonly Connections _ownConnections;

    /// <summary>What the last check has found; null until the first one of a series is done.</summary>
    private readonly ReactiveProperty<bool?> _internetIsAvailable = new();
    private CancellationTokenSource _checking = new();

    /// <summary>How long an answer may take. A slow line is no broken one.</summary>
    private TimeSpan _limit = FirstAnswerLimit;

    /// <summary>Completes when a request takes too long. Then the next check follows at once.</summary>
    private TaskCompletionSource _doubt = new();

    /// <summary>Whether the connection of the earlier checks owes an answer. Meanwhile, each further check opens one of its own.</summary>
    private bool _oldIsSilent;

    /// <summary>
    /// Completes with the first response to any check that is still under way. When the player tries again, earlier checks still count.
    /// </summary>
    private TaskCompletionSource<TimeSpan> _answer = new();

    public InternetController(FailureWindows failures, ServerSettings settings, Connections connections, GameLoop loop)
    {
        (_failures, _connections, _loop) = (failures, connections, loop);
        _ownConnections = new Connections(settings);
        CheckedAddress = new Uri(new Uri(settings.LocalServerURL), "anon/serverRoute");
        _ = KeepChecking(_checking.Token);
    }

    public bool InternetIsAvailable => _internetIsAvailable.Value == true;

    private Uri CheckedAddress { get; }

    public async Task RequireInternetAvailable(bool useNewestStatusOfInternetIsAvailable)
    {
        if (useNewestStatusOfInternetIsAvailable && InternetIsAvailable)
        {
            Restart();
        }

        await KnowStatus();
        while (!InternetIsAvailable)
        {
            // Closed in vain, the window opens again. It also stays when the server is back, until the player closes it.
            _ = _failures.OfferRetry();
            await Task.Delay(TimeSpan.FromMilliseconds(20), _loop.RealTime);
            await KnowStatus();
        }
    }

    public async Task Watch(Task awaited)
    {
        long began = _loop.RealTime.GetTimestamp();
        while (!awaited.IsCompleted)
        {
            await RequireInternetAvailable(false);
            await Task.WhenAny(awaited, Task.Delay(AnswerLimit, _loop.RealTime));
            if (_loop.RealTime.GetElapsedTime(began) >= _limit)
            {
                _doubt.TrySetResult();
                began = _loop.RealTime.GetTimestamp();
            }
        }
    }

    public void Dispose()
    {
        _checking.Cancel();
        _checking.Dispose();
        _ownConnections.Dispose();
    }

    private async Task KnowStatus()
    {
        // Before the waiting code goes on, another failed request may have begun a new check.
        while (_internetIsAvailable.Value is null)
        {
            await _internetIsAvailable.Until(static isAvailable => isAvailable is not null);
        }
    }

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
        while (!cancellation.IsCancellationRequested)
        {
            long began = _loop.RealTime.GetTimestamp();
            await AwaitAnswer(cancellation);
            if (cancellation.IsCancellationRequested)
            {
                return;
            }

            bool answered = _answer.Task.IsCompleted;
            _internetIsAvailable.Value = answered;
            if (answered)
            {
                var usual = 2 * await _answer.Task;
                _limit = usual > AnswerLimit ? usual : AnswerLimit;
                (_answer, _doubt) = (new(), new());
                if (_oldIsSilent)
                {
                    await ReplaceDeadConnections(cancellation);
                }
                else
                {
                    await Task.WhenAny(_doubt.Task, Task.Delay(PauseAfterAnswer, _loop.RealTime, cancellation));
                }

                continue;
            }

            // A server that refuses at once is not asked more often than one that stays silent. A late answer counts, too.
            _limit = AnswerLimit;
            var pause = AnswerLimit - _loop.RealTime.GetElapsedTime(began);
            if (pause > TimeSpan.Zero)
            {
                await Task.WhenAny(_answer.Task, Task.Delay(pause, _loop.RealTime, cancellation));
            }
        }
    }

    private async Task AwaitAnswer(CancellationToken cancellation)
    {
        // If a late answer has just come, a further question would pass for a silent connection.
        if (_answer.Task.IsCompleted)
        {
            return;
        }

        var limit = Task.Delay(_limit, _loop.WakingTime, cancellation);
        bool isNew = _oldIsSilent;
        var asked = Ask(_answer);
        if (!isNew)
        {
            // The connection may have died while the server is well, so a new one is tried as well.
            await Task.WhenAny(_answer.Task, asked, Task.Delay(_limit / 2, _loop.WakingTime, cancellation));
            if (!asked.IsCompleted && !_answer.Task.IsCompleted && !cancellation.IsCancellationRequested)
            {
                asked = Ask(_answer);
            }
        }

        await Task.WhenAny(_answer.Task, asked, limit);
    }

    // New connections work. If the old one still doesn't a moment later, all others that are as old are dead, too.
    private async Task ReplaceDeadConnections(CancellationToken cancellation)
    {
        await Task.WhenAny(Task.Delay(AnswerLimit, _loop.RealTime, cancellation));
        if (_oldIsSilent && !cancellation.IsCancellationRequested)
        {
            _connections.Renew();
            _oldIsSilent = false;
        }
    }

    private async Task Ask(TaskCompletionSource<TimeSpan> answer)
    {
        long began = _loop.WakingTime.GetTimestamp();
        bool isNew = _oldIsSilent;
        _oldIsSilent = true;
        try
        {
            using var errand = _loop.Errand();
            using var limit = new CancellationTokenSource(LongestAnswer, _loop.WakingTime);
            using HttpRequestMessage request = new(HttpMethod.Get, CheckedAddress) { Headers = { ConnectionClose = isNew } };
            using var response = await _ownConnections.Client.SendAsync(request, limit.Token);
            _oldIsSilent &= isNew;
            answer.TrySetResult(_loop.WakingTime.GetElapsedTime(began));
        }
        catch (OperationCanceledException)
        {
            // The missing response is enough: Check() treats it as a break.
        }
        catch (Exception problem) when (problem is HttpRequestException or IOException)
        {
            // A connection that fails by itself isn't silent.
            _oldIsSilent &= isNew;
        }
    }
}
