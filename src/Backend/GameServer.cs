using System.Net.Sockets;
using HoardQuest.Backend.Accounts;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Documents;
using HoardQuest.Backend.Hosting;
using HoardQuest.Backend.Push;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace HoardQuest.Backend;

/// <summary>A running game server. The game starts one in its own process; it can also run alone.</summary>
public sealed class GameServer : IAsyncDisposable
{
    private readonly WebApplication _host;
    private readonly DocumentStore _store;
    private readonly DatabaseFile _file;
    private readonly Upkeep _upkeep;
    private readonly PushClock _pushClock;

    private GameServer(WebApplication host, DocumentStore store, DatabaseFile file, Upkeep upkeep, PushClock pushClock)
    {
        (_host, _store, _file, _upkeep, _pushClock) = (host, store, file, upkeep, pushClock);
        Address = new Uri(host.Urls.Single());
    }

    public Uri Address { get; }

    /// <summary>Where a damaged database was set aside when this server started; normally null.</summary>
    public string? DamagedDatabase => _file.SetAside;

    /// <summary>Whether all players have to begin anew, because there was no sound copy of the damaged database.</summary>
    public bool HasLostPlayers => _file.HasLostPlayers;

    /// <summary>Starts a server, away from the calling thread.</summary>
    /// <exception cref="TuningException">The tuning files can't be played.</exception>
    /// <exception cref="FolderInUseException">Another server uses the data folder.</exception>
    /// <exception cref="IOException">The data folder or the port can't be used.</exception>
    /// <exception cref="UnauthorizedAccessException">The data folder can't be created or written to.</exception>
    public static Task<GameServer> Start(ServerOptions options) => Start(options, Features.Add);

    internal static Task<GameServer> Start(ServerOptions options, Action<CallMap> features) => Task.Run(() => Open(options, features));

    public async ValueTask DisposeAsync()
    {
        // A quitting game must not wait for a caller that has fallen silent.
        await _host.StopAsync(TimeSpan.FromSeconds(2));
        await _upkeep.DisposeAsync();
        await _pushClock.DisposeAsync();
        _store.Dispose();
        if (!_store.IsDamaged)
        {
            _file.NoteEnd();
        }

        // The host comes last, because disposing it also closes the log.
        await _host.DisposeAsync();
    }

    private static async Task<GameServer> Open(ServerOptions options, Action<CallMap> features)
    {
        // The one slow part of a start that needs nothing else.
        var loading = Task.Run(() => TuningFiles.Load(options.TuningFolder, options.Language));
        var host = WebHost.Create(options);
        DocumentStore? store = null;
        try
        {
            var logger = host.Logger;
            DatabaseFile database = new(options.DataFolder, options.TimeProvider, logger);
            store = new DocumentStore(await database.Open());
            WaysIn waysIn = new(options, logger);
            AccountService accounts = new(
                store,
                IdTokens.Open(store, options.TimeProvider, options.TokenLifetime),
                new ProviderTokens(waysIn.Providers, options.TimeProvider, logger));
            var tuning = await loading;
            OperatorFile operatorFile = new(options.DataFolder, options.Build.ClientVersion, options.TimeProvider, logger);
            DocumentReader reader = new(store, tuning);
            EventStreams streams = new(store, reader, options.TimeProvider);
            CallServices services = new(
                tuning, accounts, streams, options.TimeProvider, options.Random, operatorFile, options.Language, options.IsForDevelopers);

            CallMap calls = new();
            features(calls);
            MapCalls(host, calls.Routes, new CallPipeline(store, services, calls.Preparations, logger));
            MapDocuments(host, accounts, reader, streams);
            waysIn.Map(host);
            ServerRoute.Map(host);
            await host.StartAsync();
            GameServer server = new(
                host,
                store,
                database,
                new Upkeep(store, database, options.TimeProvider, logger),
                new PushClock(store, services, logger));
            logger.LogInformation(
                "The server listens on {Address} and plays with version {Version}.",
                server.Address,
                operatorFile.Wishes.ClientVersion ?? options.Build.ClientVersion);
            return server;
        }
        catch (Exception error)
        {
            host.Logger.LogCritical(error, "The server could not start.");
            store?.Dispose();
            await host.DisposeAsync();
            if (Explain(error, options) is { } reason)
            {
                throw new IOException(reason, error);
            }

            throw;
        }
    }

    private static string? Explain(Exception error, ServerOptions options) => error switch
    {
        // Most likely the files belong to another user, who has started the server once.
        SqliteException { SqliteErrorCode: raw.SQLITE_CANTOPEN or raw.SQLITE_READONLY } =>
            $"The data folder '{options.DataFolder}' can't be used: whoever starts the server must be allowed to write everything in it.",
        SqliteException => $"The data folder '{options.DataFolder}' can't be used: {error.Message}",
        SocketException => $"The port {options.Port} can't be used: {error.Message}",
        _ => null,
    };

    private static void MapCalls(WebApplication host, IEnumerable<CallRoute> routes, CallPipeline pipeline)
    {
        foreach (var route in routes)
        {
            host.MapMethods("/" + route.Address, [route.Method], context => pipeline.Answer(context, route));
        }

        host.MapFallback("{*address}", context => WebHost.AnswerUnknown(context, host.Logger));
    }

    private static void MapDocuments(WebApplication host, AccountService accounts, DocumentReader reader, EventStreams streams)
    {
        new SignInAddresses(accounts).Map(host);
        new DocumentAddresses(accounts, reader, streams).Map(host);
        host.Lifetime.ApplicationStopping.Register(streams.Close);
    }
}
