using System.Net;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.App;

/// <summary>Whatever a changed client sends: the server neither fails nor pays.</summary>
public sealed class BadInputTests
{
    private const string TooLong = "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa";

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
        await using TestServer server = await TestServer.Start();
        TestPlayer player = await server.Join();
        string before = await Describe(server, player);

        TestAnswer answer = body is null ? await player.Get(address) : await player.Post(address, body);

        Assert.True(answer.Status is HttpStatusCode.OK or HttpStatusCode.BadRequest, $"{answer.Status}");
        Assert.Equal(before, await Describe(server, player));
    }

    private static async Task<string> Describe(TestServer server, TestPlayer player)
    {
        string state = "";
        await server.Change(player, current => state = System.Text.Json.JsonSerializer.Serialize(current.State, WireJson.Options));
        return state + ProtocolJson.Write(await player.Balances());
    }
}
