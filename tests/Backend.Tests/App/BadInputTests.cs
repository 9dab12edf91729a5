/*
 * Sends malformed, extreme and forged calls to a test server and checks that it keeps answering
 * and that nobody gains by them. One theory runs handpicked calls and compares the player's state
 * before and after. The two other tests take their routes from Features by way of Routes, so that
 * a call added there is tried without a change here; MakeBadCalls fills such routes with bad parts
 * and bodies, and the last test calls those that need a player with expired, forged and missing
 * tokens.
 */
using System.Net;
using System.Text.RegularExpressions;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.App;

/// <summary>Whatever a changed client sends: the server neither fails nor pays.</summary>
public sealed class BadInputTests
{
    /// <summary>
    /// Plain letters, so that its length is the one thing that can be wrong with it.
    /// </summary>
    private const string TooLong = "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa";

    /// <summary>
    /// A null body stands for a GET and any other for a POST, so "" posts an empty body. The
    /// addresses are percent-encoded already: %0A is a line break and %7B an opening brace, which
    /// makes unfinished JSON. The number -9223372036854775808 is the smallest long, whose sign
    /// can't be turned round without overflow.
    /// </summary>
    public static TheoryData<string, string?> Calls => new()
    {
        { "guest/random", "" },
        { "guest/random", "null" },
        { "guest/random", "{}" },
        { "guest/random", """{"multiplier":"3"}""" },
        { "guest/random", """{"multiplier":1e300,"activeGameEvents":null}""" },
        { "guest/random", """{"multiplier":-9223372036854775808}""" },
        { "guest/random", """{"multiplier":4,"activeGameEvents":[null,"x"]}""" },
        { "guest/random_debug", """{"slotType":99,"multiplier":5}""" },
        { "guest/random_debug", """{"slotType":"Jackpot","multiplier":1}""" },
        { "guest/gain", """{"addCoins":100}""" },
        { "guest/gain", """{"addCoins":-100}""" },
        { "guest/gain", """{"addCoins":-9223372036854775808}""" },
        { "guest/gain", """{"addEnergy":100}""" },
        { "guest/gain", """{"addEnergy":-1,"addFood":9,"addExperience":9}""" },
        { "guest/iap/purchase", """{"transactionId":"1"}""" },
        { "guest/iap/purchase", """{"productId":"gold_1"}""" },
        { "guest/iap/purchase", """{"productId":"gold_1","transactionId":"1/2"}""" },
        { "guest/analytics/gameplay", """{"gameplayStarted":-1,"gameplayFinished":-1}""" },
        { "guest/getFreeEnergy/100", null },
        { "guest/getFreeEnergy/-100", null },
        { "guest/getFreeEnergy/much", null },
        { "guest/getFreeEnergy/99999999999999999999", null },
        { "guest/profile/change/Two%20words/1", null },
        { "guest/profile/change/%3Cb%3E/1", null },
        { "guest/profile/change/Name%0A/1", null },
        { $"guest/profile/change/{TooLong}/1", null },
        { "guest/profile/change/Name/10", null },
        { "guest/profile/change/Name/-1", null },
        { "guest/profile/change/Name/http", null },
        { "guest/sales/purchase/gold_6", null },
        { "guest/sales/purchase/no_cities_gift", null },
        { "guest/greatvillage/collect", null },
        { $"guest/registerOneSignalId/{TooLong}/English", null },
        { "guest/tutor/setdata/%7B", null },
        { "guest/tutor/setdata/null", null },
        { "guest/tutor/setdata/%7B%22CompletedPages%22%3A%5Bnull%5D%7D", null },
        { "guest/tutor/setdata/%7B%22CompletedPages%22%3A%5B%7B%22PageId%22%3Anull%7D%5D%7D", null },
        { "guest/meta/set/%7B%22records%22%3A%5B%7B%22key%22%3A%22x%22%7D%5D%7D", null },
        { "guest/meta/set/%7B%22records%22%3A%5B%7B%22key%22%3A%22x%22%2C%22value%22%3A%7B%7D%7D%5D%7D", null },
        { "guest/meta/set/5", null },
    };

    [Theory]
    [MemberData(nameof(Calls))]
    public async Task Bad_input_changes_nothing(string address, string? body)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        string before = await Describe(server, player);

        var answer = body is null ? await player.Get(address) : await player.Post(address, body);

        Assert.True(answer.Status is HttpStatusCode.OK or HttpStatusCode.BadRequest, $"{answer.Status}");
        // The clock stands still in between, so no energy refills by itself and any difference
        // comes from the call.
        Assert.Equal(before, await Describe(server, player));
    }

    /// <summary>Put in the place of every parameter in every address.</summary>
    private static readonly string[] BadParts =
        ["-1", "99999999999999999999", "7", "x", "%00", "..%2F..%2Fusers", "%F0%9F%90%95", "{}", "null", new string('9', 5000)];

    /// <summary>Put in the place of every member of every body.</summary>
    private static readonly string[] BadValues =
    [
        "-1", "9223372036854775807", "-9223372036854775808", "1e300", "0.5",
        "null", "true", "\"x\"", "[]", "[null]", "{}", "[[[[[[1]]]]]]",
    ];

    /// <summary>
    /// All of these go into one body with the same bad value. A new request member has to be added
    /// here by hand to be tried, whereas new routes come in by themselves.
    /// </summary>
    private static readonly string[] Members =
    [
        "multiplier", "activeGameEvents", "slotType",
        "addCoins", "addEnergy", "addFood", "addExperience", "gameplayStarted", "gameplayFinished",
        "uid", "guestToken", "providerId", "credential", "email", "password", "refreshToken", "displayName", "photoUrl", "unknown",
    ];

    [Fact]
    public async Task Whatever_comes_in_every_call_answers_and_pays_nothing()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await server.Join(), other = await server.Join();
        await server.Change(other, _ => { });
        // Takes all gifts that everybody gets once, so that they don't count as gains below.
        foreach (var route in Routes().Where(route => route.Method == "GET" && !route.Address.Contains('{')))
        {
            await player.Get(route.Address);
        }

        // Taken once and kept for the whole loop, so that small gains over several calls add up
        // and show. Spending is no failure; only a rise counts.
        var before = await player.Balances();
        // Failures are gathered instead of asserted at once, so that one run names each call that
        // misbehaves.
        List<string> failures = [];
        foreach ((string method, string address, string? body) in Routes().SelectMany(route => MakeBadCalls(route, other)))
        {
            var answer = await player.Send(new HttpMethod(method), address, body: body);
            var after = await player.Balances();
            bool isBorne = answer.Status is HttpStatusCode.OK or HttpStatusCode.BadRequest;
            if (!isBorne || after.coins > before.coins || after.energy > before.energy || after.duelTokens > before.duelTokens)
            {
                failures.Add($"{method} {address} {body}: {answer.Status}, {before} became {after}");
            }
        }

        Assert.Empty(failures);
        // The other player's uid was among the parts put into the addresses, and his coins must
        // still be the 250,000 of a new player.
        Assert.Equal(250_000, (await other.Balances()).coins);
    }

    [Fact]
    public async Task Nobody_plays_without_a_token_that_is_good()
    {
        await using var server = await TestServer.Start();
        // The forger has the player's real token with its last four characters replaced, which
        // spoils the third part; nobody sends an empty uid and an empty token.
        TestPlayer player = await server.Join(),
            forger = new(server, player.Uid, player.Token[..^4] + "AAAA"),
            nobody = new(server, "", "");
        // Two hours are past the token's one-hour life. The forged token is just as old but must
        // get 401 rather than the message about expiry, which is kept for genuine tokens.
        server.Time.Advance(TimeSpan.FromHours(2));
        foreach (var route in Routes().Where(route => route.NeedsPlayer))
        {
            var expired = await player.Send(new HttpMethod(route.Method), route.Address, body: "{}");

            Assert.StartsWith("Firebase ID token expired at", (string?)expired["errorMessage"], StringComparison.Ordinal);
            Assert.Equal(HttpStatusCode.Unauthorized, (await forger.Send(new HttpMethod(route.Method), route.Address, body: "{}")).Status);
            Assert.Equal(HttpStatusCode.Unauthorized, (await nobody.Send(new HttpMethod(route.Method), route.Address, body: "{}")).Status);
        }
    }

    /// <summary>
    /// Fills a new CallMap through Features.Add, without a running server. The addresses keep their
    /// placeholders in braces.
    /// </summary>
    private static IReadOnlyList<CallRoute> Routes()
    {
        CallMap calls = new();
        Features.Add(calls);
        return calls.Routes;
    }

    /// <summary>
    /// Gives 26 bodies for a POST route: twelve values set into the members, the same twelve bare,
    /// an empty text and a lone brace. A GET route with placeholders gets eleven addresses, from
    /// ten bad parts and the other player's uid; one without placeholders gets none, as there is
    /// nothing to spoil.
    /// </summary>
    private static IEnumerable<(string Method, string Address, string? Body)> MakeBadCalls(CallRoute route, TestPlayer other)
    {
        if (route.Method == "POST")
        {
            // The value -1 becomes {"multiplier":-1,"activeGameEvents":-1,...} with one entry for
            // each member.
            return BadValues.Select(value => $"{{{string.Join(',', Members.Select(member => $"\"{member}\":{value}"))}}}")
                .Concat(BadValues)
                .Append("")
                .Append("{")
                .Select(body => (route.Method, route.Address, (string?)body));
        }

        // One part replaces all placeholders of an address at once. It serves as a regex
        // replacement, so a part with a dollar sign could be read as a group reference.
        return route.Address.Contains('{')
            ? BadParts.Append(other.Uid).Select(part => (route.Method, Regex.Replace(route.Address, @"\{[^}]*\}", part), (string?)null))
            : [];
    }

    /// <summary>
    /// Joins the player's state on the server with the balances that the client reads, so that a
    /// change in either makes the texts differ.
    /// </summary>
    private static async Task<string> Describe(TestServer server, TestPlayer player) =>
        await server.Booked(player, static current => System.Text.Json.JsonSerializer.Serialize(current.State, WireJson.Options))
        + ProtocolJson.Write(await player.Balances());
}
