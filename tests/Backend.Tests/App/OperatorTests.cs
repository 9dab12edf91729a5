/*
 * Checks the two ways in which an operator steers the server: command-line options and the
 * operator.json file in its folder. The first test runs the program as a process of its own and
 * judges its error output and exit code. The second rewrites the file under a running server,
 * moves the clock on, and asks as a player what has arrived.
 */
using System.Diagnostics;
using HoardQuest.Backend.Tests.Load;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.App;

public sealed class OperatorTests
{
    [Fact]
    public async Task A_misspelt_option_is_named_and_starts_no_server()
    {
        // "--data" names a file instead of a folder, so that a server which overlooks the misspelt option can't start and run on.
        string program = ServerProcess.Program;
        using var server = Process.Start(
            new ProcessStartInfo(program, ["--data", program, "--prot", "0"]) { RedirectStandardError = true })!;

        // The output is read to its end before the wait for the exit, since a process that fills
        // an unread pipe would block and never end.
        Assert.Contains("--prot", await server.StandardError.ReadToEndAsync(TestServer.Cancellation), StringComparison.Ordinal);
        await server.WaitForExitAsync(TestServer.Cancellation);
        Assert.Equal(2, server.ExitCode);
    }

    [Fact]
    public async Task What_the_operator_writes_reaches_the_games_without_a_restart()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        Assert.False((await player.Ask(new ServerDataRequest(1)))!.analytics);

        string update = $"{server.Time.GetUtcNow().AddHours(2):O}";
        // With four dollar signs only four braces open an interpolation, so the braces of the JSON
        // and the {0} stay as they are.
        await Write($$$$"""{"//":"Until Friday","clientVersion":7,"analytics":true,"updateAt":"{{{{update}}}}","updateMessage":"At {0}.","features":{"DebugLogger":{"Enabled":true}}}""");

        Assert.True((await player.Ask(new ServerDataRequest(1)))!.analytics);
        var told = (await player.Ask(new AnyQuestion()))!.currentServerData!;
        // The update was set two hours after the time before Write, and Write itself uses up two
        // seconds: 7,200,000 - 2,000 = 7,198,000 milliseconds are left.
        Assert.Equal(
            (7, true, 7_200_000 - 2000, "At {0}."),
            (told.clientVersion, told.turnedOnNotification, told.untilNewVersionTimeMillis, told.message));
        var model = (await player.Ask(new GameModelMainRequest()))!;
        Assert.True(model.remoteFeaturesResponse.Features["DebugLogger"]["Enabled"]!.GetValue<bool>());

        // One text is unfinished JSON, the other has a misspelt member. Both must leave the last
        // good settings in force, and the log has to name the misspelt member.
        foreach (string slip in (string[])["""{"clientVersion":""", """{"clientVersoin":7}"""])
        {
            await Write(slip);
            Assert.Equal("At {0}.", (await player.Ask(new AnyQuestion()))!.currentServerData!.message);
        }

        Assert.Contains("\"clientVersoin\"", await server.ReadLog(), StringComparison.Ordinal);

        async Task Write(string text)
        {
            await File.WriteAllTextAsync(Path.Combine(server.Folder, "operator.json"), text, TestContext.Current.CancellationToken);
            // Changes count on the server's clock, so the time has to move on before the new text
            // can be expected in an answer.
            server.Time.Advance(TimeSpan.FromSeconds(2));
        }
    }

    private sealed class AnyQuestion() : Request<CommonResponse>($"guest/profile/load");
}
