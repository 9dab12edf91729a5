using HoardQuest.Backend;

namespace HoardQuest.Game.Server;

/// <summary>The game's own server, in the game's process. It starts in the background, after the first picture.</summary>
public sealed class LocalServer(ServerOptions options) : IAsyncDisposable
{
    private Task<GameServer>? _server;

    /// <summary>Starts it, if it wasn't, and tells where it is.</summary>
    public async Task<string> Start() => (await (_server ??= Task.Run(() => GameServer.Start(options)))).Address.ToString();

    public async ValueTask DisposeAsync()
    {
        if (_server is not null)
            await (await _server).DisposeAsync();
    }
}
