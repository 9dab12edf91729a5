using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Storage;

namespace HoardQuest.Backend.Calls;

/// <summary>Takes each call through the same steps: who asks, what is due, what the rule says, what is kept.</summary>
internal sealed class CallPipeline(
    DocumentStore store,
    CallServices services,
    IReadOnlyList<Action<Call>> preparations,
    ILogger logger)
{
    // The store does one call after the other. While calls wait for it, they hold no threads, which the connections of all others need.
    private readonly SemaphoreSlim _storeLine = new(1);

    // Only one call of a player waits there at a time, so that one who sends hundreds at once keeps nobody else waiting.
    private readonly Lines _playerLines = new();

    public async Task Answer(HttpContext context, CallRoute route)
    {
        var caller = route.NeedsPlayer
            ? services.Accounts.Read(context.Request.Headers.Authorization)
            : new TokenReading("", null);
        if (caller.Uid is null)
        {
            await context.RefuseToken(caller);
            return;
        }

        try
        {
            using StreamReader body = new(context.Request.Body);
            string text = await body.ReadToEndAsync(context.RequestAborted);
            string? requestId = StoredAnswers.CheckId(context.Request.Headers["Request-Id"]);
            CallPath path = new(route.Address, context);
            (var answer, long revision) = await InTurn(
                caller.Uid,
                documents =>
                {
                    string player = MovedGuests.PlayerOf(documents, caller.Uid);
                    return Apply(route, new Call(path, services, player, documents), text, requestId);
                },
                context.RequestAborted);
            context.Response.SetRevision(revision);
            await context.Respond(Complete(answer));
        }
        catch (BadCallException error)
        {
            logger.LogWarning("{Method} {Address} was refused: {Reason}", route.Method, route.Address, error.Message);
            await context.RespondError(StatusCodes.Status400BadRequest, error.Message);
        }
    }

    private Task<(T Result, long Revision)> InTurn<T>(string uid, Func<DocumentSet, T> work, CancellationToken cancellation) =>
        _playerLines.InTurn(uid, () => _storeLine.InTurn(() => Task.FromResult(store.Run(work, uid)), cancellation), cancellation);

    private StoredAnswer Apply(CallRoute route, Call call, string body, string? requestId)
    {
        if (!route.NeedsPlayer)
        {
            return Play(route, call, body);
        }

        if (services.Answers.Find(call.Documents, call.PlayerId, requestId) is { } known)
        {
            return known;
        }

        foreach (var preparation in preparations)
        {
            preparation(call);
        }

        int prepared = call.Documents.Writes;
        var answer = Play(route, call, body);
        if (requestId is not null && call.Documents.Writes - call.IdleWrites > prepared)
        {
            services.Answers.Keep(call.Documents, call.PlayerId, requestId, answer);
        }

        return answer;
    }

    private static StoredAnswer Play(CallRoute route, Call call, string body)
    {
        object? answer = route.Rule(call, body);
        return new StoredAnswer(answer is null ? null : WireJson.WriteAny(answer), call.SynchronisesBalances);
    }

    // The clock is set anew each time, also for a kept answer: the game sets its own by it.
    private string Complete(StoredAnswer stored)
    {
        if (stored.Answer is not { } answer)
        {
            return "";
        }

        string separator = answer == "{}" ? "" : ",";
        string force = stored.SynchronisesBalances ? "true" : "false";
        long now = services.Time.GetUtcNow().ToUnixTimeMilliseconds();
        string serverData = services.Operator.Describe();
        return $$"""
            {{answer[..^1]}}{{separator}}"synchorizeData":{"force":{{force}},"currentTime":{{now}}},"currentServerData":{{serverData}}}
            """;
    }
}
