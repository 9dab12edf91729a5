using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;

namespace HoardQuest.Backend.Documents;

/// <summary>Where clients read documents and listen to them. Nothing can be written from outside.</summary>
internal sealed class DocumentAddresses(AccountService accounts, DocumentReader reader, EventStreams streams)
{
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

    private Task Read(HttpContext context, string player) =>
        reader.Read(player, DocumentAddress.Of(context)) is { } json ? context.Respond(json) : Refuse(context);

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
