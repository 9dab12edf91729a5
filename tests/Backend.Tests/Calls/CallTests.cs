/*
 * Sends calls to a running server as a game does and checks what comes back: answers repeated by
 * call id, failing rules, calls made at the same time, odd addresses and bodies, and requests
 * without a token. Each test starts a TestServer of its own, and those that need a player join
 * one, whose Get takes an address and, if wanted, the id of the call. Sending an id again asks for
 * the kept answer instead of a second run of the rule. The clock is moved by server.Time.Advance,
 * so moments can be compared to the millisecond. A test that moves it by more than an hour hands
 * Start a longer span than that.
 */
using System.Net;
using System.Text.Json.Nodes;
using HoardQuest.Backend.Storage;
using HoardQuest.Protocol.Duel;
using Microsoft.Extensions.Logging.Abstractions;

namespace HoardQuest.Backend.Tests.Calls;

public sealed class CallTests
{
    /// <summary>
    /// Covers a repeat that comes after other calls and a restart, so the answer must have outlived
    /// the process. The coins go from Start to Start + 5 to Start + 105; the repeat still says
    /// Start + 5, and the purse stays at Start + 105 where a second run would have made it Start +
    /// 110.
    /// </summary>
    [Fact]
    public async Task A_call_that_arrives_again_changes_nothing_and_gets_the_same_answer()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        var first = await player.Get("guest/earn/5", "id-1");
        await player.Get("guest/earn/100", "id-2");
        server.Time.Advance(TimeSpan.FromMinutes(1));
        await server.Restart();
        var second = await player.Get("guest/earn/5", "id-1");
        var purse = await player.Get("guest/purse");

        Assert.Equal(PurseRules.Start + 5, (long)first["Coins"]);
        Assert.Equal(PurseRules.Start + 5, (long)second["Coins"]);
        Assert.Equal(PurseRules.Start + 105, (long)purse["Coins"]);
        Assert.True((bool)second["synchorizeData"]["force"]!);
        // The clock was moved a minute between the two calls, so this holds only if the time is
        // written when the answer is given again and not kept along with it.
        Assert.Equal(server.Time.GetUtcNow().ToUnixTimeMilliseconds(), (long)second["synchorizeData"]["currentTime"]!);
    }

    [Fact]
    public async Task An_answer_that_a_former_server_has_kept_is_given_again()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The server has to let go of its database before the test opens a store on the same
        // folder, and the using block closes that store before the server opens again.
        await server.Close();
        using (DocumentStore store = new(await new DatabaseFile(server.Folder, server.Time, NullLogger.Instance).Open()))
        {
            // This is the stored form that has to stay readable: the answer itself and, beside it,
            // whether it synchronises balances. The quotes, braces and the letter outside ASCII
            // show that the text comes through unharmed.
            var kept = JsonNode.Parse("""{"Answer":{"Coins":7,"Name":"Zoë \"{}\""},"SynchronisesBalances":true}""")!;
            store.Run(documents =>
            {
                documents.Set($"answers/{player.Uid}/id-1", kept);
                documents.Set($"answers/{player.Uid}/id-2", JsonNode.Parse("""{"Answer":{},"SynchronisesBalances":false}""")!);
                return true;
            });
        }

        await server.Open();
        var answer = await player.Get("guest/earn/5", "id-1");
        var empty = await player.Get("guest/earn/5", "id-2");

        // The 7 coins can only come from the kept document, for running guest/earn/5 would have
        // answered with Start + 5.
        Assert.Equal((7, "Zoë \"{}\"", true), ((int)answer["Coins"], (string?)answer["Name"], (bool)answer["synchorizeData"]["force"]!));
        Assert.Equal(7, (long)answer["currentServerData"]["clientVersion"]!);
        // A kept answer without members still has to become a proper object, with just the two
        // members that are added on the way out, in this order.
        Assert.Equal(["synchorizeData", "currentServerData"], empty.Body!.AsObject().Select(static member => member.Key));
    }

    [Fact]
    public async Task Answers_are_forgotten_after_a_day_and_so_are_duels()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(9));
        var player = await server.Join();
        await player.Get("guest/earn/5", "id-1");
        await server.Change(player, static state =>
        {
            // Writing and deleting the duel leaves no document, so what may remain is its
            // revision. The last assertion expects 0 there once that has been forgotten too.
            state.Call.Documents.Set("duels/over", new DuelRoom());
            state.Call.Documents.Delete("duels/over");
        });

        // Starting kept at 1 lets the loop begin. It ends when no answer is left or after 100
        // hours, and hours then equals the number of times the clock was moved.
        int kept = 1, hours = 0;
        for (; hours < 100 && kept > 0; hours++)
        {
            server.Time.Advance(TimeSpan.FromHours(1));
            // The clock jumps by hand, but work that the server does in the background needs real
            // time to run, hence the short wait before counting.
            await Task.Delay(20, TestServer.Cancellation);
            kept = await server.Booked(
                player, static state => state.Call.Documents.Query<JsonNode>(new DocumentQuery($"answers/{state.Uid}")).Count);
        }

        Assert.Equal(0, kept);
        // For a day after a call, the game may send it again.
        Assert.InRange(hours, 24, 100);
        Assert.Equal(0, (await server.Booked(player, static state => state.Call.Documents.FindStored("duels/over"))).Revision);
    }

    [Fact]
    public async Task A_game_that_has_only_waited_for_hours_may_still_ask_again()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(1));
        var player = await server.Join();
        var first = await player.Get("guest/village/upgrade/Wall", "id");
        // These 120 looks have ids of their own, more than the fifty answers that are kept for a
        // player. The first answer can survive them only if such looks don't push it out. Equal
        // coins at the end mean that the wall was not paid for twice.
        for (int minute = 0; minute < 120; minute++)
        {
            server.Time.Advance(TimeSpan.FromMinutes(1));
            await player.Get("guest/campaign/ReadyToBadge", $"look-{minute}");
        }

        var second = await player.Get("guest/village/upgrade/Wall", "id");

        Assert.Equal((long)first["coins"], (long)second["coins"]);
    }

    [Fact]
    public async Task The_last_fifty_answers_are_kept_for_each_player()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        var other = await server.Join();
        // Runs 51 times, with ids 0 to 50, so that id-0 is just one too old to be kept.
        for (int i = 0; i <= 50; i++)
        {
            await player.Get("guest/earn/1", $"id-{i}");
        }

        // The order matters: id-1 is now the oldest kept answer, and asking for id-0 first would
        // run that rule again, keep a new answer and push id-1 out. As it stands, id-1 adds
        // nothing to the 51 coins, and id-0 earns the 52nd.
        await player.Get("guest/earn/1", "id-1");
        var kept = await player.Get("guest/purse");
        await player.Get("guest/earn/1", "id-0");
        var forgotten = await player.Get("guest/purse");
        // The same id from another player must run the rule, since ids count for one player only.
        var others = await other.Get("guest/earn/1", "id-50");

        Assert.Equal(PurseRules.Start + 51, (long)kept["Coins"]);
        Assert.Equal(PurseRules.Start + 52, (long)forgotten["Coins"]);
        Assert.Equal(PurseRules.Start + 1, (long)others["Coins"]);
    }

    [Fact]
    public async Task A_rule_that_fails_leaves_no_trace()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        // The same id is sent twice because a failure must not be kept as an answer that later
        // looks like success: both calls get a 500, and the coins stay where they were.
        var broken = await player.Get("guest/break", "id-1");
        var again = await player.Get("guest/break", "id-1");
        var purse = await player.Get("guest/purse");
        string log = await server.ReadLog();

        Assert.Equal(HttpStatusCode.InternalServerError, broken.Status);
        Assert.Equal(HttpStatusCode.InternalServerError, again.Status);
        Assert.Equal(PurseRules.Start, (long)purse["Coins"]);
        Assert.Contains("This rule is broken.", log, StringComparison.Ordinal);
    }

    [Fact]
    public async Task What_time_has_brought_is_there_before_the_rule_looks()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The first visit settles the player's state at the starting time. If the second rule saw
        // that state before it was brought up to date, its time would be 1,800,000 milliseconds
        // behind.
        await player.Get("guest/visit");
        server.Time.Advance(TimeSpan.FromHours(0.5));

        var answer = await player.Get("guest/visit");

        Assert.Equal(server.Time.GetUtcNow().ToUnixTimeMilliseconds(), (long)answer["Time"]);
    }

    [Fact]
    public async Task Calls_of_players_who_touch_each_other_lose_no_coin()
    {
        await using var server = await TestServer.Start();
        var first = await server.Join();
        var second = await server.Join();

        // All 200 calls are started before any is awaited. Steals only move coins between the two
        // purses, while the two earning branches run 50 times each and add one coin, so the sum
        // must grow by exactly 100. An update lost between two calls would show up there.
        await Task.WhenAll(Enumerable.Range(0, 200).Select(i => (i % 4) switch
        {
            0 => first.Get($"guest/steal/{second.Uid}/{300 + i}"),
            1 => second.Get($"guest/steal/{first.Uid}/{300 + i}"),
            2 => first.Get("guest/earn/1"),
            _ => second.Get("guest/earn/1"),
        }));

        long coinsOfFirst = (long)(await first.Get("guest/purse"))["Coins"];
        long coinsOfSecond = (long)(await second.Get("guest/purse"))["Coins"];
        Assert.Equal((2 * PurseRules.Start) + 100, coinsOfFirst + coinsOfSecond);
        Assert.True(coinsOfFirst >= 0 && coinsOfSecond >= 0, $"{coinsOfFirst} and {coinsOfSecond}");
    }

    [Fact]
    public async Task Parts_of_an_address_arrive_as_they_were_sent()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // The text holds a slash and a literal %2F, which is sent as %252F. Decoding too little
        // would leave escapes in it, and decoding twice would turn the literal into a slash.
        const string text = """{"a/b":"50% + %2F ü"}""";

        // A day may be given by name in any case or by its number, and Monday is 1. The 60,000
        // letters check that a long address is taken as well.
        var byName = await player.Get($"guest/repeat/{Uri.EscapeDataString(text)}/monday");
        var byNumber = await player.Get($"guest/repeat/{new string('x', 60_000)}/1");

        Assert.Equal(text, (string?)byName["text"]);
        Assert.Equal("Monday", (string?)byName["day"]);
        Assert.Equal("Monday", (string?)byNumber["day"]);
    }

    [Fact]
    public async Task A_rule_can_give_no_answer_at_all()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        var answer = await player.Get("guest/nothing", "id-1");
        var serverRoute = await player.Get("anon/serverRoute/7");

        Assert.Equal(HttpStatusCode.OK, answer.Status);
        // The body is missing altogether; not even the members that other answers get, such as
        // synchorizeData, are put in its place.
        Assert.Null(answer.Body);
        Assert.Equal(server.Server.Address, new Uri((string)serverRoute["url"]!));
        Assert.Equal(7, (long)serverRoute["currentServerData"]["clientVersion"]!);
    }

    [Fact]
    public async Task A_game_hears_that_the_server_is_there_while_a_call_takes_long()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        TaskCompletionSource begun = new();
        using ManualResetEventSlim heard = new();
        bool isHeard = false;
        // The change holds on until the other request has been answered. Were that request made to
        // wait for the change, Wait would give up after ten seconds and isHeard would be false.
        // The status alone would not tell, since the answer could still arrive late with a 200.
        var call = server.Change(player, _ =>
        {
            begun.SetResult();
            isHeard = heard.Wait(TimeSpan.FromSeconds(10), TestServer.Cancellation);
        });
        await begun.Task;

        using var answer = await server.Client.GetAsync("anon/serverRoute", TestServer.Cancellation);
        heard.Set();
        await call;

        Assert.Equal((HttpStatusCode.OK, true), (answer.StatusCode, isHeard));
    }

    [Fact]
    public async Task Games_that_came_by_https_stay_there()
    {
        await using var server = await TestServer.Start();
        using HttpRequestMessage question = new(HttpMethod.Get, "anon/serverRoute/7") { Headers = { Host = "play.example" } };
        // The server itself is reached without https here, so the scheme has to come from this
        // header and the name from Host. The quotes in the expected text rule out a port, a path
        // or a slash at the end.
        question.Headers.Add("X-Forwarded-Proto", "https");

        using var answer = await server.Client.SendAsync(question, TestServer.Cancellation);

        Assert.Contains(
            "\"https://play.example\"",
            await answer.Content.ReadAsStringAsync(TestServer.Cancellation),
            StringComparison.Ordinal);
    }

    /// <summary>
    /// Input that can't be read gets 400 and a stream of someone else 403, while an unknown route,
    /// a wrong method or an empty address gets 500, where web servers commonly say 404 or 405. The
    /// twenty digits overflow a 64-bit number, and 99 is a number but no day. The last two rows end
    /// in a slash, with an empty last part, and must still work.
    /// </summary>
    [Theory]
    [InlineData("GET", "guest/earn/many", null, 400)]
    [InlineData("GET", "guest/earn/99999999999999999999", null, 400)]
    [InlineData("GET", "guest/repeat/a/Someday", null, 400)]
    [InlineData("GET", "guest/repeat/a/99", null, 400)]
    [InlineData("POST", "guest/score", "", 400)]
    [InlineData("POST", "guest/score", "null", 400)]
    [InlineData("POST", "guest/score", """{"Coins":"many"}""", 400)]
    [InlineData("POST", "accounts/link", "[]", 400)]
    [InlineData("POST", "accounts/profile", """{"DisplayName":{}}""", 400)]
    [InlineData("POST", "accounts/create", """{"Email":5}""", 400)]
    [InlineData("POST", "accounts/signIn", "{", 400)]
    [InlineData("POST", "accounts/signIn", """{"ProviderId":"facebook.com","Credential":"short"}""", 200)]
    [InlineData("POST", "accounts/refresh", """{"refreshToken":"a.b.c"}""", 200)]
    [InlineData("POST", "accounts/refresh", "null", 400)]
    [InlineData("GET", "documents/", null, 400)]
    [InlineData("GET", "documents/tournaments?limit=0", null, 400)]
    [InlineData("GET", "documents/tournaments?orderBy=a%22b", null, 400)]
    [InlineData("POST", "stream/unknown/tournaments", null, 403)]
    [InlineData("GET", "guest/unknown", null, 500)]
    [InlineData("GET", "guest/unknown/file.json", null, 500)]
    [InlineData("DELETE", "guest/purse", null, 500)]
    [InlineData("GET", "", null, 500)]
    [InlineData("GET", "guest/gameModel", null, 200)]
    [InlineData("POST", "guest/random/", "{}", 200)]
    [InlineData("GET", "guest/collections/cards/give/", null, 200)]
    public async Task Bad_input_never_gets_a_status_that_makes_the_game_quit(string method, string address, string? body, int status)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        var answer = await player.Send(new HttpMethod(method), address, body: body);

        Assert.Equal(status, (int)answer.Status);
    }

    /// <summary>
    /// The requests go through the bare client, with no player and so no token. The POST rows have
    /// no body either, and must get 401 rather than the 400 for a bad body: the token is checked
    /// first.
    /// </summary>
    [Theory]
    [InlineData("GET", "guest/purse")]
    [InlineData("POST", "guest/score")]
    [InlineData("GET", "accounts/me")]
    [InlineData("POST", "accounts/link")]
    [InlineData("POST", "accounts/profile")]
    [InlineData("GET", "documents/servers/1/settings/init")]
    [InlineData("GET", "stream")]
    [InlineData("POST", "stream/any/tournaments")]
    [InlineData("DELETE", "stream/any/tournaments")]
    public async Task Nobody_gets_in_without_a_token(string method, string address)
    {
        await using var server = await TestServer.Start();
        using HttpRequestMessage request = new(new HttpMethod(method), address);

        using var response = await server.Client.SendAsync(request, TestServer.Cancellation);

        Assert.Equal(HttpStatusCode.Unauthorized, response.StatusCode);
    }
}
