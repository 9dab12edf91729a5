using System.Globalization;
using System.Net;
using HoardQuest.Backend.Calls;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.HttpOverrides;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace HoardQuest.Backend.Hosting;

/// <summary>Sets up the web server with no more than the game needs.</summary>
internal static class WebHost
{
    // Some calls carry a list of all tutorial pages in their address.
    private const int LongestAddress = 256 * 1024;

    // The longest body names thousands of friends. The rest of a larger one is read and dropped, so that the client gets an answer.
    private const int LargestBody = 128 * 1024;
    private const int MostRead = 1024 * 1024;

    // A game has some ten connections. Each takes a file handle, and without any left the server would end.
    private const int MostConnections = 10_000;

    private static readonly TimeSpan LongestSending = TimeSpan.FromSeconds(30);

    public static WebApplication Create(ServerOptions options)
    {
        // The empty builder reads neither the environment nor the settings of the process that it is a guest in.
        var builder =
            WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        // Created by a function, because the host disposes only what it has created itself.
        builder.Services.AddSingleton<ILoggerProvider>(_ => new FileLog(options.LogFolder ?? options.DataFolder, options.TimeProvider));
        builder.Logging.SetMinimumLevel(LogLevel.Information);
        builder.Logging.AddFilter("Microsoft", LogLevel.Warning);
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        builder.WebHost.UseKestrelCore();
        // Answering a call takes no longer than a change of thread, and never waits. So the thread that has read a call answers it, too.
        builder.WebHost.UseSockets(static sockets => sockets.UnsafePreferInlineScheduling = true);
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxConcurrentConnections = CountConnections();
            kestrel.Limits.MaxRequestLineSize = LongestAddress;
            kestrel.Limits.MaxRequestBufferSize = LongestAddress;
            kestrel.Limits.MaxRequestBodySize = MostRead;
            // A slow sender would be answered with 408, which makes the game quit. The connection is cut instead.
            kestrel.Limits.MinRequestBodyDataRate = null;
            kestrel.Listen(IPAddress.Loopback, options.Port);
        });
        var host = builder.Build();
        // Behind an https proxy, the address that this server tells games must begin with https, too.
        host.UseForwardedHeaders(new ForwardedHeadersOptions { ForwardedHeaders = ForwardedHeaders.XForwardedProto });
        host.Use((context, next) => AnswerErrors(context, next, host.Logger));
        host.Use((context, next) => ReceiveBody(context, next, options.TimeProvider));
        host.UseRouting();
        return host;
    }

    /// <summary>Answers an address that nothing is mapped to. Never with 404: the game would quit.</summary>
    public static Task AnswerUnknown(HttpContext context, ILogger logger)
    {
        logger.LogError("Nothing answers {Method} {Address}.", context.Request.Method, context.Request.Path);
        return context.RespondError(StatusCodes.Status500InternalServerError, "Nothing answers this address.");
    }

    // Some systems let a process open only a thousand files. Half of them are left for the database and for the runtime.
    private static long CountConnections()
    {
        const string Limits = "/proc/self/limits", Files = "Max open files";
        string? line = File.Exists(Limits)
            ? File.ReadLines(Limits).FirstOrDefault(static line => line.StartsWith(Files, StringComparison.Ordinal))
            : null;
        string? limit = line?[Files.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)[0];
        return long.TryParse(limit, CultureInfo.InvariantCulture, out long files)
            ? Math.Clamp(files / 2, 1, MostConnections)
            : MostConnections;
    }

    private static async Task ReceiveBody(HttpContext context, RequestDelegate next, TimeProvider time)
    {
        if (context.Features.Get<IHttpRequestBodyDetectionFeature>() is { CanHaveBody: true })
        {
            using CancellationTokenSource patience = new(LongestSending, time);
            await using var end = patience.Token.Register(context.Abort);
            MemoryStream body = new();
            byte[] piece = new byte[4096];
            while (await context.Request.Body.ReadAsync(piece, context.RequestAborted) is > 0 and var length)
            {
                body.Write(piece, 0, body.Length > LargestBody ? 0 : length);
            }

            if (body.Length > LargestBody)
            {
                throw new BadHttpRequestException("The body is too large.", StatusCodes.Status413PayloadTooLarge);
            }

            body.Position = 0;
            context.Request.Body = body;
        }

        await next(context);
    }

    private static async Task AnswerErrors(HttpContext context, RequestDelegate next, ILogger logger)
    {
        try
        {
            await next(context);
        }
        catch (Exception) when (context.RequestAborted.IsCancellationRequested)
        {
            // Nobody is there to hear of it.
        }
        catch (BadHttpRequestException error)
        {
            await context.RespondError(error.StatusCode, error.Message);
        }
        catch (Exception error) when (!context.Response.HasStarted)
        {
            logger.LogError(error, "{Method} {Address} failed.", context.Request.Method, context.Request.Path);
            await (error is SqliteException
            {
                SqliteErrorCode: raw.SQLITE_FULL or raw.SQLITE_READONLY or raw.SQLITE_IOERR or raw.SQLITE_CANTOPEN,
            }
                ? context.RespondError(
                    StatusCodes.Status507InsufficientStorage,
                    "There is no room left on the server's disk, or nothing may be written there.")
                : context.RespondError(StatusCodes.Status500InternalServerError, "The server could not do this."));
        }
    }
}
