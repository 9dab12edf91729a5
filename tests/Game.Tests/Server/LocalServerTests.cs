/*
 * Checks the server that the game starts for itself on this computer. LocalServer gets its options
 * from a delegate, and Start returns the address or throws what kept the server from starting.
 * Each test gives it a temporary folder, which outlives the server because it is declared first.
 */
using HoardQuest.Backend;
using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Foundation;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Server;

public sealed class LocalServerTests
{
    [Fact]
    public async Task A_server_that_could_not_start_can_be_started_later()
    {
        using TemporaryFolder folder = new();
        ServerOptions options = new() { DataFolder = folder.Path };
        await using LocalServer server = new(() => options);
        // This server holds the folder until the block ends; only then can the second Start of the
        // same LocalServer succeed.
        await using (await GameServer.Start(options))
        {
            await Assert.ThrowsAsync<FolderInUseException>(server.Start);
        }

        Assert.StartsWith("http://127.0.0.1:", await server.Start(), StringComparison.Ordinal);
    }

    [Fact]
    public async Task It_asks_for_the_version_of_the_game_that_starts_it()
    {
        using TemporaryFolder folder = new();
        await using LocalServer server = new(() =>
            new ServerOptions { DataFolder = folder.Path, Build = new BuildFile { ClientVersion = 911 } });
        using HttpClient client = new();

        // The address ends with a slash, so the path is added without one.
        string answer = await client.GetStringAsync(
            new Uri($"{await server.Start()}anon/serverRoute/911"), TestContext.Current.CancellationToken);

        Assert.Contains("\"clientVersion\":911", answer, StringComparison.Ordinal);
    }

    [Fact]
    public async Task Amounts_that_it_cannot_play_are_named_in_the_terminal()
    {
        using TemporaryFolder folder = new();
        // The test puts no amounts into the tuning folder, so init.json is missing and the start
        // fails.
        await using LocalServer server = new(() => new ServerOptions { DataFolder = folder.Path, TuningFolder = folder.Path });
        using StringWriter said = new();
        // Console.Error belongs to the whole process and must be put back even if the assertion
        // fails.
        var terminal = Console.Error;
        Console.SetError(said);
        try
        {
            await Assert.ThrowsAsync<TuningException>(server.Start);
        }
        finally
        {
            Console.SetError(terminal);
        }

        Assert.Contains("init.json", said.ToString(), StringComparison.Ordinal);
    }
}
