/*
 * Puts a test server, and in two cases a single class, under loads far above normal play and
 * checks that limits hold and other players are still served. The tests of waiting share one
 * pattern: start many calls without awaiting them, let one finish so that the crowd is known to be
 * at work, make a call for somebody else, and then count how many of the crowd are done. If more
 * than half are, the other call had to queue behind them. Two tests hold the server's work back
 * with an event instead and use Knock to let the calls pile up first. Every crowd is awaited at
 * the end, before the server is disposed.
 */
using System.Net;
using System.Net.Sockets;
using HoardQuest.Backend.Documents;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Village;
using Microsoft.Data.Sqlite;

namespace HoardQuest.Backend.Tests.Hosting;

/// <summary>
/// What could bring down a busy server: a full disk, a flood of calls, clients that have fallen silent, and many players.
/// </summary>
public sealed class BurdenTests
{
    private const string Ranking = "tournaments/PowerTournament/rating";

    [Fact]
    public async Task A_full_disk_leaves_the_log_behind_and_the_players_in_the_game()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "Only Linux has a disk that is always full.");
        await using var server = await TestServer.Start();
        // The server is closed while its log is swapped, and the old file is deleted first because
        // a link can't be created over an existing one. Writing to /dev/full fails as on a full
        // disk.
        await server.Close();
        File.Delete(Path.Combine(server.Folder, "server.log"));
        File.CreateSymbolicLink(Path.Combine(server.Folder, "server.log"), "/dev/full");
        await server.Open();

        var player = await server.Join();

        // The unknown call fails with an error of its own; the next one shows that the player can
        // go on regardless.
        Assert.Equal(HttpStatusCode.InternalServerError, (await player.Get("guest/nowhere")).Status);
        Assert.Equal(HttpStatusCode.OK, (await player.Get("guest/purse")).Status);
    }

    [Fact]
    public async Task The_log_of_a_running_server_stays_small()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        string address = $"guest/{new string('x', 200_000)}";

        for (int call = 0; call < 30; call++)
        {
            await player.Get(address);
        }

        // Thirty addresses of 200,000 letters come to about 6,000,000 characters, while all log
        // files together may hold 1,000,000 bytes. The pattern also counts further files whose
        // names begin with server, and the lower bound of 1 proves that something was logged.
        Assert.InRange(Directory.GetFiles(server.Folder, "server*.log").Sum(file => new FileInfo(file).Length), 1, 1_000_000);
    }

    [Fact]
    public async Task Who_starts_his_game_without_pause_fills_no_disk()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        for (int start = 0; start < 50; start++)
        {
            // The second argument differs for each start, from start-0 to start-49, so no two of
            // these calls are the same.
            await player.Get("guest/gameModel", $"start-{start}");
        }

        // Adds up the characters of all answers stored for this player. Fifty starts must stay
        // within 200,000, so the stored answers can't simply grow with the number of starts.
        await server.Change(player, state => Assert.InRange(
            state.Call.Documents.QueryStored(new DocumentQuery($"answers/{player.Uid}")).Sum(static answer => answer.Json!.Length),
            1,
            200_000));
    }

    [Fact]
    public void A_stream_that_nobody_reads_is_cut_before_many_of_them_fill_the_memory()
    {
        int cuts = 0, waiting = 0;
        // Nothing reads from this stream, so whatever is sent piles up until the stream calls the
        // action that counts the cuts.
        EventStream stream = new("stream", "player", () => cuts++);
        string document = new('x', 100_000);
        for (int i = 0; i < 1000; i++)
        {
            stream.Send("document", document);
            // Counts what was accepted before the cut; the document that causes it is left out,
            // since cuts is already 1 by then.
            waiting += cuts == 0 ? document.Length : 0;
        }

        // Hundreds of documents follow after the cut, and the action must not run again. The range
        // below means that between 3 and 10 documents of 100,000 letters may wait.
        Assert.Equal(1, cuts);
        Assert.InRange(waiting, 300_000, 1_000_000);
    }

    [Fact]
    public async Task A_call_that_never_ends_is_cut_off()
    {
        await using var server = await TestServer.Start();
        using TcpClient client = new();
        await client.ConnectAsync(server.Server.Address.Host, server.Server.Address.Port, TestServer.Cancellation);
        // The header promises nine bytes but one is sent, so the server is left waiting for the
        // other eight.
        await client.GetStream().WriteAsync(
            "POST /accounts/signIn HTTP/1.1\r\nHost: localhost\r\nContent-Length: 9\r\n\r\n{"u8.ToArray(),
            TestServer.Cancellation);

        // This read finishes when the server answers or closes the connection. A broken connection
        // counts too, because the test looks at IsCompleted and doesn't await the result.
        var end = client.GetStream().ReadAsync(new byte[1], TestServer.Cancellation).AsTask();
        for (int minute = 0; minute < 100 && !end.IsCompleted; minute++)
        {
            server.Time.Advance(TimeSpan.FromMinutes(1));
            // Each simulated minute is followed by a short real pause in which the server can
            // notice that its time is up. At most 100 minutes pass, in about two real seconds.
            await Task.Delay(20, TestServer.Cancellation);
        }

        Assert.True(end.IsCompleted);
    }

    [Fact]
    public async Task Nobody_listens_to_so_much_that_the_others_wait()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        List<TestStream> streams = [];
        for (int i = 0; i < 10; i++)
        {
            streams.Add(await player.Listen());
            int heard = 0;
            // The changing n makes every address a new one. Without a limit, heard would reach 200
            // and fall outside the range checked below.
            while (heard < 200 && await Listen(streams[i], $"tournaments?n={heard}"))
            {
                heard++;
            }

            Assert.InRange(heard, 20, 100);
        }

        // The first stream is still full after the others were opened, and it refuses even the
        // player's own document.
        Assert.False(await Listen(streams[0], $"users/{player.Uid}"));
        foreach (var stream in streams)
        {
            await stream.DisposeAsync();
        }

        async Task<bool> Listen(TestStream stream, string address) =>
            (await player.Send(HttpMethod.Post, $"stream/{stream.Id}/{address}")).Status == HttpStatusCode.OK;
    }

    [Fact]
    public async Task Nobody_takes_all_connections_with_streams_of_his_own()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        List<TestStream> streams = [];
        for (int i = 0; i < 40; i++)
        {
            streams.Add(await player.Listen());
        }

        // Opening the fortieth stream succeeds at the expense of an older one: the first has been
        // broken off, so reading it to its end fails.
        await Assert.ThrowsAnyAsync<IOException>(streams[0].ReadToEnd);
        foreach (var stream in streams)
        {
            await stream.DisposeAsync();
        }
    }

    [Fact]
    public async Task A_ranking_that_changes_with_every_move_is_read_and_not_followed()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The stream has to be open first, since its id is part of the address of the calls that
        // ask to follow something.
        await using var stream = await player.Listen("tournaments/PowerTournament");

        foreach (string address in new[] { $"{Ranking}?orderBy=coins", $"{Ranking}/{player.Uid}" })
        {
            Assert.Equal(HttpStatusCode.OK, (await player.Get($"documents/{address}")).Status);
            // The same address that was just read is refused for following, both for the sorted
            // list and for a single player's row.
            Assert.Equal(HttpStatusCode.Forbidden, (await player.Send(HttpMethod.Post, $"stream/{stream.Id}/{address}")).Status);
        }
    }

    /// <summary>
    /// Neither a missing order nor one by name is accepted, and a limit of 1 doesn't help. Ordering
    /// by coins is allowed, as other tests here show.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("?orderBy=name&limit=1")]
    public async Task No_ranking_is_read_in_an_order_for_which_all_players_would_be_looked_at(string order)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        Assert.Equal(HttpStatusCode.Forbidden, (await player.Get($"documents/{Ranking}{order}")).Status);
    }

    [Fact]
    public async Task Nobody_fills_the_memory_with_addresses()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        string letters = new('x', 200_000);

        Assert.Equal(HttpStatusCode.BadRequest, (await player.Get($"documents/users/{letters}")).Status);
        // The path is an ordinary one here, so the length of the query must be checked as well.
        Assert.Equal(HttpStatusCode.BadRequest, (await player.Get($"documents/users/{player.Uid}?{letters}")).Status);
    }

    [Fact]
    public void Nobody_fills_the_memory_with_the_names_of_players_who_dont_exist()
    {
        using SqliteConnection connection = new("Data Source=:memory:");
        connection.Open();
        using DocumentStore store = new(connection);

        // In a method of its own, since a debug build keeps what a local variable held.
        WeakReference Ask() => new(store.Read(static documents => documents.FindStored($"players/{new string('x', 100_000)}")));
        var found = Ask();
        GC.Collect();

        // The store is still open at this point. Had it kept the result for the long name, the
        // collector could not have freed it.
        Assert.False(found.IsAlive);
    }

    [Fact]
    public async Task Guessed_passwords_keep_nobody_else_waiting()
    {
        const int Guesses = 60;
        await using var server = await TestServer.Start();
        await server.Post("accounts/create", new { Email = "mira@players.test", Password = "a good one" });
        var player = await server.Join();

        Task[] guesses = [.. Enumerable.Range(0, Guesses).Select(i =>
            server.Post("accounts/signIn", new { Email = "mira@players.test", Password = $"{i}" }))];
        // Ensures the lower bound of 1 below and shows that the guesses are being worked on when
        // the other player calls.
        await Task.WhenAny(guesses);
        await player.Get("guest/purse");
        await server.Join();

        // With 60 guesses at most 30 may be done after the other player's two calls. If those had
        // waited behind the whole crowd, nearly all would be.
        Assert.InRange(guesses.Count(guess => guess.IsCompleted), 1, Guesses / 2);
        await Task.WhenAll(guesses);
    }

    [Fact]
    public async Task Guesses_at_many_accounts_keep_out_nobody_who_has_played_before()
    {
        // Grows with the machine so that half of the crowd is never less than the number of
        // processors: 8 processors give 60 accounts, 64 give 128.
        int accounts = Math.Max(60, 2 * Environment.ProcessorCount);
        await using var server = await TestServer.Start();
        object mira = new { Email = "mira@players.test", Password = "a good one" };
        await server.Post("accounts/create", mira);
        // The accounts are created beforehand, so the guesses meet existing ones and fail by the
        // wrong password.
        await Task.WhenAll(Enumerable.Range(0, accounts).Select(i => Send("create", i, "right")));

        Task[] guesses = [.. Enumerable.Range(0, accounts).Select(i => Send("signIn", i, "wrong"))];
        await Task.WhenAny(guesses);
        // An id token proves that the sign-in succeeded and was not merely turned away quickly.
        Assert.NotNull((string?)(await server.Post("accounts/signIn", mira))["idToken"]);

        Assert.InRange(guesses.Count(guess => guess.IsCompleted), 1, accounts / 2);
        await Task.WhenAll(guesses);

        Task Send(string call, int account, string password) =>
            server.Post($"accounts/{call}", new { Email = $"{account}@players.test", Password = password });
    }

    [Fact]
    public async Task Who_signs_in_without_pause_takes_no_threads_from_the_others()
    {
        await using var server = await TestServer.Start();
        object mira = new { Email = "mira@players.test", Password = "a good one" };
        await server.Post("accounts/create", mira);
        var player = await server.Join();
        using ManualResetEventSlim begin = new();

        // Holds one player's change open until begin is set, for at most 20 seconds, while the
        // sign-ins of another account pile up.
        var call = server.Change(player, _ => begin.Wait(TimeSpan.FromSeconds(20), TestServer.Cancellation));
        Task[] signIns = [.. Enumerable.Range(0, 200).Select(_ => server.Post("accounts/signIn", mira))];
        // The limit of 10 seconds is shorter than the 20 of the held change. If the knocking could
        // go on only after that change, the test would fail here.
        await Knock(server).WaitAsync(TimeSpan.FromSeconds(10), TestServer.Cancellation);
        begin.Set();

        await Task.WhenAll([call, .. signIns]);
    }

    [Fact]
    public async Task A_crowd_of_new_guests_keeps_out_nobody_who_is_known()
    {
        // The more processors a server has, the more guests it creates at once.
        int guests = Math.Max(60, 2 * Environment.ProcessorCount);
        await using var server = await TestServer.Start();
        object mira = new { Email = "mira@players.test", Password = "a good one" };
        await server.Post("accounts/create", mira);

        Task[] crowd = [.. Enumerable.Range(0, guests).Select(i =>
            server.Post("accounts/create", new { Email = $"{i}@players.test", Password = $"{i}" }))];
        await Task.WhenAny(crowd);
        // Mira's account is older than the crowd, so her sign-in must be through before half of
        // the new accounts are created.
        await server.Post("accounts/signIn", mira);

        Assert.InRange(crowd.Count(guest => guest.IsCompleted), 1, guests / 2);
        await Task.WhenAll(crowd);
    }

    [Fact]
    public async Task Who_sends_hundreds_of_calls_at_once_keeps_nobody_else_waiting()
    {
        const int Calls = 200;
        await using var server = await TestServer.Start();
        var player = await server.Join();

        // One of them may share the player's line by chance, but not all.
        TestPlayer[] others = [await server.Join(), await server.Join(), await server.Join()];
        using ManualResetEventSlim begin = new();
        List<string> served = [];

        // The three others come last in the list, behind all 200 calls of the one player. Served
        // in plain order of arrival, they would stand at places 200 to 202.
        Task[] calls = [.. Enumerable.Repeat(player, Calls).Concat(others).Select(caller => server.Change(caller, Serve))];
        // Gives the calls time to reach the server while Serve holds back the work, so that there
        // is a real queue when begin is set.
        await Knock(server).WaitAsync(TimeSpan.FromSeconds(10), TestServer.Cancellation);
        begin.Set();
        await Task.WhenAll(calls);

        // It is enough that the luckiest of the three is served among the first 51. IndexOf gives
        // -1 for one who is missing, which the lower bound of 0 catches.
        Assert.InRange(others.Min(other => served.IndexOf(other.Uid)), 0, Calls / 4);

        void Serve(Player state)
        {
            begin.Wait(TimeSpan.FromSeconds(20), TestServer.Cancellation);
            served.Add(state.Uid);
        }
    }

    [Fact]
    public async Task Who_reads_a_ranking_without_pause_keeps_nobody_else_waiting()
    {
        const int Readings = 200;
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), other = await server.Join();
        await FillRanking(server, player);

        Task[] readings = [.. Enumerable.Range(0, Readings).Select(_ => player.Get($"documents/{Ranking}?orderBy=coins&limit=1000"))];
        await Task.WhenAny(readings);
        await other.Get("guest/purse");

        // At most 100 of the 200 readings may be finished by the time the other player has his
        // purse.
        Assert.InRange(readings.Count(reading => reading.IsCompleted), 1, Readings / 2);
        await Task.WhenAll(readings);
    }

    [Fact]
    public async Task A_game_that_starts_waits_for_none_of_those_who_read_rankings()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Each reading comes from a player of its own here, so holding back a single busy player
        // would not be enough to pass.
        var readers = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => server.Join()));
        await FillRanking(server, player);

        Task[] readings = [.. readers.Select(reader => reader.Get($"documents/{Ranking}?orderBy=coins&limit=1000"))];
        await Task.WhenAny(readings);
        await player.Get("documents/servers/1/settings/slot");

        // With 40 readers, at most 20 may have their ranking before the starting game gets its
        // settings.
        Assert.InRange(readings.Count(reading => reading.IsCompleted), 1, readers.Length / 2);
        await Task.WhenAll(readings);
    }

    [Fact]
    public async Task Who_plays_now_is_met_however_many_have_played_before()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), friend = await server.Join();
        var village = VillageState.Empty(0).With(HouseBonus.Home, new BuildingState(1));
        await server.Change(player, state =>
        {
            for (int i = 0; i < 200; i++)
            {
                // The ids run from !000 to !199. An exclamation mark sorts before digits and
                // letters, so a search that took the first players by id would be filled up with
                // these.
                state.Call.Documents.Set($"players/!{i:000}", new Neighbour("Long gone", "1", 0, new SpinsState { Count = 12 }, village));
            }
        });
        // The friend gets the same spins and village as those 200, so he is no better a neighbour
        // by these values.
        await server.Change(friend, state => (state.State.Spins.Count, state.State.Village) = (12, village));

        await server.Change(player, state => Assert.Contains(Rivals.FindNeighbours(state), neighbour => neighbour.Id == friend.Uid));
    }

    /// <summary>
    /// Stores 3000 rows in one change, three times the 1000 that the readings ask for, so each
    /// reading has a full page to fetch.
    /// </summary>
    private static Task FillRanking(TestServer server, TestPlayer player) => server.Change(player, static state =>
    {
        for (int i = 0; i < 3000; i++)
        {
            state.Call.Documents.Set($"{Ranking}/{i}", new TournamentUserRecord { coins = i, name = $"{i}" });
        }
    });

    // What needs no player's data is answered although no call is done yet.
    private static async Task Knock(TestServer server)
    {
        // The calls go one after another and each awaits its answer, so the caller is held up for
        // fifty round trips. The status isn't checked, as any answer will do.
        for (int i = 0; i < 50; i++)
        {
            using var answer = await server.Client.GetAsync("nowhere", TestServer.Cancellation);
        }
    }
}
