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
            await Assert.ThrowsAsync<FolderInUseException>(() => server.Start(1));
        }

        Assert.StartsWith("http://127.0.0.1:", await server.Start(1), StringComparison.Ordinal);
    }

    [Fact]
    public async Task It_asks_for_the_version_of_the_game_that_starts_it()
    {
        using TemporaryFolder folder = new();
        await using LocalServer server = new(new ServerOptions { DataFolder = folder.Path });
        using HttpClient client = new();

        string answer = await client.GetStringAsync(new Uri($"{await server.Start(911)}anon/serverRoute/911"), TestContext.Current.CancellationToken);

        Assert.Contains("\"clientVersion\":911", answer, StringComparison.Ordinal);
    }
}
