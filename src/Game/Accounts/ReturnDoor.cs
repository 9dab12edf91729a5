using System.Net;
using HoardQuest.Engine.Loop;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace HoardQuest.Game.Accounts;

/// <summary>
/// A local web page to which the browser brings the answer to one question. Requests without the right state get a 404.
/// </summary>
internal sealed class ReturnDoor : IAsyncDisposable
{
    private readonly TaskCompletionSource<string> _answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly GameLoop _loop;
    private readonly WebApplication _host;
    private readonly Func<IQueryCollection, string> _page;

    private ReturnDoor(GameLoop loop, WebApplication host, Func<IQueryCollection, string> page)
    {
        (_loop, _host, _page) = (loop, host, page);
        host.Run(Open);
    }

    public int Port { get; private set; }

    /// <summary>The value that the answer must bring back.</summary>
    public string? State { get; set; }

    /// <summary>The query string with which the browser came.</summary>
    public Task<string> Answer => _answer.Task;

    /// <param name="loop">Is told that work is under way while the page closes.</param>
    /// <param name="page">Writes the page that the browser shows after this answer.</param>
    public static Task<ReturnDoor> Open(GameLoop loop, Func<IQueryCollection, string> page) => Task.Run(async () =>
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(static kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        ReturnDoor door = new(loop, builder.Build(), page);
        await door._host.StartAsync();
        door.Port = new Uri(door._host.Urls.Single()).Port;
        return door;
    });

    public async ValueTask DisposeAsync()
    {
        using var errand = _loop.Errand();
        _answer.TrySetCanceled();
        await _host.StopAsync(TimeSpan.FromSeconds(1));
        await _host.DisposeAsync();
    }

    private Task Open(HttpContext context)
    {
        if (context.Request.Path != "/" || State is null || context.Request.Query["state"] != State)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return Task.CompletedTask;
        }

        _answer.TrySetResult(context.Request.QueryString.Value!);
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(_page(context.Request.Query), context.RequestAborted);
    }

    /// <summary>Signals and the console belong to the game.</summary>
    private sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
