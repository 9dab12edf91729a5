using HoardQuest.Backend;
using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Server;

/// <summary>The game's own server, in the game's process. It starts in the background, after the first picture.</summary>
/// <param name="options">Called only when the server starts: creating the options already takes time that the first picture needs.</param>
public sealed class LocalServer(Func<ServerOptions> options) : IAsyncDisposable
{
    private Task<GameServer>? _server;

    /// <summary>Whether the saved game was damaged beyond repair, and a new one begins.</summary>
    public bool HasLostGame { get; private set; }

    /// <summary>Starts the server, unless it is running, and returns its address.</summary>
    public async Task<string> Start()
    {
        // What hindered the last start, such as another game that was still closing, may be over.
        if (_server is null or { IsFaulted: true })
        {
            _server = GameServer.Start(options());
        }

        try
        {
            var server = await _server;
            HasLostGame = server.HasLostPlayers;
            return server.Address.ToString();
        }
        catch (TuningException slip)
        {
            // For the developer who has changed the amounts. The game's window only says that a file is damaged.
            Terminal.Write(slip.Message);
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        if (_server is null)
        {
            return;
        }

        await ((Task)_server).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_server.IsCompletedSuccessfully)
        {
            await (await _server).DisposeAsync();
        }
    }
}
