using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Documents;

/// <summary>Where clients read documents and listen to them. Nothing can be written from outside.</summary>
internal sealed class DocumentAddresses(AccountService accounts, DocumentReader reader, EventStreams streams)
{
    // A ranking takes long to read, and all calls wait meanwhile. So only one is read before a call has its turn again. Single documents,
    // of which a starting game reads many, don't wait for that.
    private readonly SemaphoreSlim _reading = new(1);

    // Only one reading of a player waits there at a time, so that one who sends hundreds at once keeps no other reader waiting.
    private readonly Lines _readerLines = new();

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/documents/{**path}", context => ForPlayer(context, player => Read(context, player)));
        routes.MapGet("/stream", context => ForPlayer(context, player => Stream(context, player)));
        routes.MapPost("/stream/{id}/{**path}", context => ForPlayer(context, player => Listen(context, player)));
        routes.MapDelete("/stream/{id}/{**path}", context => ForPlayer(context, player => Forget(context, player)));
    }

    private async Task ForPlayer(HttpContext context, Func<string, Task> answer)
    {
        var caller = accounts.Read(context.Request.Headers.Authorization);
        try
        {
            await (caller.Uid is { } player ? answer(player) : context.RefuseToken(caller));
        }
        catch (BadCallException error)
        {
            await context.RespondError(StatusCodes.Status400BadRequest, error.Message);
        }
    }

    private async Task Read(HttpContext context, string player)
    {
        var address = DocumentAddress.Of(context);
        string? json = address.Query is null ? reader.Read(player, address) : await ReadInTurn(context, player, address);
        await (json is null ? Refuse(context) : context.Respond(json));
    }

    private Task<string?> ReadInTurn(HttpContext context, string player, DocumentAddress address) =>
        _readerLines.InTurn(
            player,
            () => _reading.InTurn(() => Task.FromResult(reader.Read(player, address)), context.RequestAborted),
            context.RequestAborted);

    private async Task Stream(HttpContext context, string player)
    {
        // Without this, nginx would keep events back until its buffer is full.
        context.Response.Headers["X-Accel-Buffering"] = "no";
        var stream = streams.Open(player, context.Abort);
        try
        {
            await TypedResults.ServerSentEvents(stream.Read(context.RequestAborted)).ExecuteAsync(context);
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // The client has gone, which is how most streams end.
        }
        finally
        {
            streams.Remove(stream);
        }
    }

    private Task Listen(HttpContext context, string player) =>
        streams.Listen(player, IdOf(context), DocumentAddress.Of(context)) ? context.Respond("{}") : Refuse(context);

    private Task Forget(HttpContext context, string player)
    {
        streams.Forget(player, IdOf(context), DocumentAddress.Of(context));
        return context.Respond("{}");
    }

    private static string IdOf(HttpContext context) => (string)context.Request.RouteValues["id"]!;

    private static Task Refuse(HttpContext context) =>
        context.RespondError(StatusCodes.Status403Forbidden, "The player may not see this.");
}
