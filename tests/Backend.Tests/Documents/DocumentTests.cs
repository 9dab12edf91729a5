/*
 * Checks how a game reads stored documents: singly or as collections under documents/, and as a
 * stream of events opened with Listen. Each test starts its own server and has players change
 * documents through ordinary guest calls. It then compares what is read or heard with what those
 * calls did. Revisions tie the two together, since an answer and the events it causes carry the
 * same number.
 */
using System.Net;

namespace HoardQuest.Backend.Tests.Documents;

public sealed class DocumentTests
{
    [Fact]
    public async Task A_player_reads_what_is_his_or_everyones_and_nothing_else()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var other = await server.Join();
        // Both players earn and score first, so that purses, kept answers and the tournament exist
        // for both. A refusal then comes from the rules on reading and not from a missing
        // document.
        await player.Get("guest/earn/1", "id-1");
        await other.Get("guest/earn/1", "id-1");
        await player.Post("guest/score", new Score("spring", 3));
        await other.Post("guest/score", new Score("spring", 4));

        (string Path, bool MayRead)[] cases =
        [
            ($"users/{player.Uid}", true),
            ($"users/{other.Uid}", false),
            ($"events/{player.Uid}", true),
            ($"events/{other.Uid}", false),
            ("rewards/game", true),
            ("servers/1/settings/slot", true),
            ("tournaments/spring", true),
            ($"tournaments/spring/rating/{other.Uid}", true),
            ($"duels/{player.Uid}", true),
            ($"duels/{other.Uid}", false),
            ($"accounts/{player.Uid}", false),
            ($"answers/{player.Uid}/id-1", false),
            ("secrets/idTokens", false),
            ("users", false),
            ("logins", false),
        ];
        foreach ((string path, bool mayRead) in cases)
        {
            var answer = await player.Get($"documents/{path}");
            // Compares by hand to put the path into the message; otherwise a failure in the loop
            // wouldn't say which case it was.
            Assert.True(answer.Status == (mayRead ? HttpStatusCode.OK : HttpStatusCode.Forbidden), $"{path}: {answer.Status}");
        }
    }

    [Fact]
    public async Task Settings_come_from_the_tuning_files()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        var wheel = await player.Get("documents/servers/1/settings/wheel");
        var missing = await player.Get("documents/servers/1/settings/server");

        Assert.Equal(8, wheel["data"]["sectorsSettings"]!.AsArray().Count);
        // A setting that isn't given out still gets an answer with a body, in which data is null.
        Assert.Null(missing.Body!["data"]);
    }

    [Fact]
    public async Task A_collection_comes_in_the_order_and_length_asked_for()
    {
        await using var server = await TestServer.Start();
        TestPlayer[] players = [await server.Join(), await server.Join(), await server.Join()];
        // As texts, 9 would come before 100.
        await players[0].Post("guest/score", new Score("spring", 9));
        await players[1].Post("guest/score", new Score("spring", 100));
        await players[2].Post("guest/score", new Score("spring", 20));

        // By number the order is 100, 20, 9, so the limit of two leaves out the first player,
        // whose 9 would lead if the coins were compared as texts.
        var best = await players[0].Get("documents/tournaments/spring/rating?orderBy=coins&descending=true&limit=2");
        var tournaments = await players[0].Get("documents/tournaments?limit=128");

        Assert.Equal([players[1].Uid, players[2].Uid], best["documents"].AsArray().Select(row => (string?)row!["id"]));
        Assert.Equal("spring", (string?)Assert.Single(tournaments["documents"].AsArray())!["id"]);
    }

    [Fact]
    public async Task A_listener_sees_the_present_and_then_each_change_before_the_revision_of_the_answer()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var thief = await server.Join();
        string purse = $"users/{player.Uid}";
        await player.Get("guest/earn/1");
        await using var events = await player.Listen(purse);
        // The state at the start is taken before anything else happens, so the events that follow
        // are changes only.
        var present = await events.Next("document");

        List<TestAnswer> answers = [];
        for (int i = 0; i < 20; i++)
        {
            // Even turns add 10 by the player's own call, odd ones take 1 by the call of another.
            // The answers are collected first and the events read later, so none may be lost or
            // merged while nobody reads.
            answers.Add(i % 2 == 0 ? await player.Get("guest/earn/10") : await thief.Get($"guest/steal/{player.Uid}/1"));
        }

        var looked = await player.Get("guest/purse");

        Assert.Equal(PurseRules.Start + 1, (long)present["data"]!["Coins"]!);
        long coins = PurseRules.Start + 1;
        for (int i = 0; i < 20; i++)
        {
            var change = await events.Next("document");
            coins += i % 2 == 0 ? 10 : -1;
            Assert.Equal(coins, (long)change["data"]!["Coins"]!);
            Assert.Equal(answers[i].Revision, (long)change["revision"]!);
            // Only the player's own calls are followed by a revision event. It comes after the
            // document, so a game that waits for the revision of its answer has by then seen what
            // the call changed. A theft brings just the document.
            if (i % 2 == 0)
            {
                Assert.Equal(answers[i].Revision, (long)(await events.Next("revision"))["revision"]!);
            }
        }

        // Looking at the purse changes no document, yet its revision is announced too, or a game
        // waiting for it would wait forever.
        Assert.Equal(looked.Revision, (long)(await events.Next("revision"))["revision"]!);
    }

    [Fact]
    public async Task One_stream_carries_documents_and_collections_until_they_are_forgotten()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Kept in one place because the address, query included, also names the collection in the
        // events and in the request that ends it.
        const string tournaments = "tournaments?limit=128";
        await using var events = await player.Listen($"users/{player.Uid}", tournaments, $"duels/{player.Uid}");

        // The present state comes in the order asked for. A document that doesn't exist yet, like
        // the purse of a player who has only joined, has null data, and a collection without
        // members is an empty array.
        Assert.Null((await events.Next("document"))["data"]);
        Assert.Empty((await events.Next("collection"))["documents"]!.AsArray());
        Assert.Null((await events.Next("document"))["data"]);

        await player.Post("guest/score", new Score("spring", 1));
        var collection = await events.Next("collection");
        Assert.Equal(tournaments, (string?)collection["address"]);
        Assert.Single(collection["documents"]!.AsArray());
        Assert.Equal($"duels/{player.Uid}", (string?)(await events.Next("document"))["address"]);

        await player.Send(HttpMethod.Delete, $"stream/{events.Id}/{tournaments}");
        // This score would have changed the collection that was just given up. The earning after
        // it provides an event to wait for, as silence can't be awaited.
        await player.Post("guest/score", new Score("summer", 1));
        await player.Get("guest/earn/1");
        Assert.Equal($"users/{player.Uid}", (string?)(await events.Next("document"))["address"]);
    }

    [Fact]
    public async Task A_proxy_is_told_to_pass_events_on_at_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await using var events = await player.Listen();

        // A proxy that knows this header would otherwise be free to gather events before passing
        // them on, and the game would hear of them late.
        Assert.Equal("no", events.Headers.GetValues("X-Accel-Buffering").Single());
    }

    [Fact]
    public async Task A_client_that_goes_away_is_no_error()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The stream needs no name: leaving the block closes it, and the next call changes the
        // very document it was watching.
        await using (await player.Listen($"users/{player.Uid}"))
        {
            await player.Get("guest/earn/1");
        }

        var answer = await player.Get("guest/earn/1");
        // Closed before the log is read, so that errors from winding up the stream would be in it.
        await server.Close();

        Assert.Equal(PurseRules.Start + 2, (long)answer["Coins"]);
        Assert.DoesNotContain("Error", await server.ReadLog(), StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_server_that_stops_ends_its_streams()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await using var events = await player.Listen();

        // The stream is still open here. A server that waited for its listeners to leave would run
        // into the five seconds, and WaitAsync would throw.
        await server.Server.DisposeAsync().AsTask().WaitAsync(TimeSpan.FromSeconds(5), TestServer.Cancellation);

        await events.ReadToEnd();
    }
}
