using HoardQuest.Backend;
using HoardQuest.Backend.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Foundation;

namespace HoardQuest.Game.Tests.Server;

public sealed class LocalServerTests
{
    [Fact]
    public async Task A_server_that_could_not_start_can_be_started_later()
    {
        using TemporaryFolder folder = new();
        ServerOptions options = new() { DataFolder = folder.Path };
        await using LocalServer server = new(options);
        await using (await GameServer.Start(options))
        {
            await Assert.ThrowsAsync<FolderInUseException>(server.Start);
        }

        Assert.StartsWith("http://127.0.0.1:", await server.Start(), StringComparison.Ordinal);
    }
}
