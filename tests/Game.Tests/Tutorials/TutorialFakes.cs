/*
 * Lets tests of the tutorials play the page, the server and the analytics themselves. TestPage
 * reports progress only through its two events, TestRest keeps a list of saves and either answers
 * at once or holds the request until Reply, and TestAnalytics writes events down as text. A test
 * drives the page, decides when the save is answered, and then compares the recorded lists.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Http;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.TutorialPages;
using R3;

namespace HoardQuest.Game.Tests.Tutorials;

/// <summary>A page that does nothing until the test says so.</summary>
internal sealed class TestPage(string id, int final = 1) : ITutorialPage
{
    public event Action<int>? CompleteTutorialPageEvent;

    public event Action<bool>? TerminateTutorialPageEvent;

    public string Id => id;

    public int PageFinalCompleteValue => final;

    /// <summary>The steps from which it was shown.</summary>
    public List<int> Shown { get; } = [];

    /// <summary>
    /// Returned only after the step has been recorded and the view added, so a page that refuses to
    /// be shown still leaves both behind.
    /// </summary>
    public bool CanBeShown { get; init; } = true;

    /// <summary>
    /// Completes the page with its final value inside InstantiatePage, so listeners hear of the end
    /// before the call that shows the page has returned.
    /// </summary>
    public bool IsOverAtOnce { get; init; }

    /// <summary>
    /// Thrown before anything is recorded: Shown and View stay as they were.
    /// </summary>
    public Exception? Failure { get; init; }

    public Node? View { get; private set; }

    public bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null)
    {
        if (Failure is not null)
        {
            throw Failure;
        }

        Shown.Add(pageCurrentCompleteValue);
        View = pageContainer.Add(new Node());
        if (IsOverAtOnce)
        {
            Complete(final);
        }

        return CanBeShown;
    }

    /// <summary>
    /// Any value may be reported, so a test can stop at a step below the final one. Without
    /// listeners nothing happens.
    /// </summary>
    public void Complete(int value) => CompleteTutorialPageEvent?.Invoke(value);

    public void Terminate(bool markAsFinished) => TerminateTutorialPageEvent?.Invoke(markAsFinished);
}

/// <summary>A server that answers saves when the test lets it.</summary>
internal sealed class TestRest : IRESTService
{
    /// <summary>
    /// Holds the latest waiting request. Another one that has to wait takes its place, so Reply
    /// reaches only the newest.
    /// </summary>
    private TaskCompletionSource<TutorialSetDataResponse?>? _pending;

    public List<string> Saves { get; } = [];

    /// <summary>Gives the answer at once. While this is null, a request waits for <see cref="Reply"/>.</summary>
    public Func<TutorialSetDataResponse?>? Answer { get; set; } = () => new TutorialSetDataResponse { success = true };

    public ReadOnlyReactiveProperty<string?> UserId { get; } = new ReactiveProperty<string?>("player-9");

    public ReadOnlyReactiveProperty<SyncDataModel?> SyncData => throw new NotSupportedException();

    public ReadOnlyReactiveProperty<ServerDataModel?> ServerData => throw new NotSupportedException();

    public async Task<TResponse?> Get<TRequest, TResponse>(
        TRequest requestParameters, IRestClient? restClient = null, bool checkInternet = true, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse
    {
        // Recorded before any answer, so a save is listed even while it waits or if its answer is
        // a failure. Unescaping lets tests compare readable text.
        Saves.Add(Uri.UnescapeDataString(requestParameters.Address));
        if (Answer is { } answer)
        {
            // The cast goes by way of object because TResponse is open here. It works for
            // TutorialSetDataResponse and for null, which stands for no response; another type
            // would throw. An Answer that returns null thus replies at once, whereas Answer being
            // null makes the request wait.
            return (TResponse?)(object?)answer();
        }

        _pending = new TaskCompletionSource<TutorialSetDataResponse?>();
        return (TResponse?)(object?)await _pending.Task;
    }

    /// <summary>
    /// Needs a waiting request and may be called once for each: with none there is nothing to
    /// complete, and SetResult throws on a task that is already done. The code that waited may run
    /// on inside this call.
    /// </summary>
    public void Reply(bool success) => _pending!.SetResult(new TutorialSetDataResponse { success = success });

    public Task<bool> Initialize() => throw new NotSupportedException();

    public Task<TResponse?> GetQueued<TRequest, TResponse>(TRequest requestParameters)
        where TRequest : IRequest
        where TResponse : class, IResponse => throw new NotSupportedException();

    public Task<TResponse?> Post<TRequest, TResponse>(TRequest request, IRestClient? restClient = null, bool showError = true)
        where TRequest : IRequest
        where TResponse : class, IResponse => throw new NotSupportedException();

    public void UpdateUrl(ServerDataResponse response) => throw new NotSupportedException();

    public bool IsHere(string? uid) => uid == UserId.CurrentValue;

    public void RefreshUserId() => throw new NotSupportedException();

    public Task RefreshUserData() => throw new NotSupportedException();

    public IRestClient CreateRestClient() => throw new NotSupportedException();
}

internal sealed class TestAnalytics : IAnalyticsController
{
    public List<string> Events { get; } = [];

    public void LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters) =>
        LogAppEvent(logEventName.ToString(), parameters);

    /// <summary>
    /// Keeps the values and drops their names: event "step" with ("page", "attack") and ("value",
    /// 2) becomes "step attack 2". A null value adds empty text, and an event without parameters
    /// ends in a space.
    /// </summary>
    public void LogAppEvent(string logEventName, params IEnumerable<(string Name, object? Value)> parameters) =>
        Events.Add($"{logEventName} {string.Join(" ", parameters.Select(parameter => parameter.Value))}");
}
