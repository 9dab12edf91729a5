/*
 * Checks how the JSON of server answers is read into the protocol's records: which spellings,
 * numbers and times are accepted, what is refused, and what stands in for missing members. The
 * tests pass short texts through Read, which uses the same ProtocolJson as the other protocol
 * tests. Tolerance has a limit: odd numbers and unknown members are accepted, but unknown names
 * and malformed durations throw a JsonException.
 */
using System.Reflection;
using System.Text.Json;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Protocol;

public class AnswerTests
{
    [Fact]
    public void A_spin_reads_symbols_by_name_and_by_number_in_any_letter_case()
    {
        // The number 4 and the name "Coins" mean the same symbol, and a number may also come as
        // text, as "8" does for Duel. Four billion coins exceed an int, and the unknown member is
        // skipped.
        var spin = Read<SlotMachineTurnResponse>("""
            {
              "SlotMachineTurn": {
                "effect": "slowlast", "leftTarget": 4, "middleTarget": "Coins", "RIGHTTARGET": "8", "coins": 4000000000,
                "unknown": [1]
              }
            }
            """).slotMachineTurn;

        // Energy and primaryGameEvent are missing from the text and become 0 and an empty string.
        Assert.Equal(
            (RollEndEffect.SlowLast, SlotType.Coins, SlotType.Coins, SlotType.Duel, 4_000_000_000, 0, ""),
            (spin.effect, spin.leftTarget, spin.middleTarget, spin.rightTarget, spin.coins, spin.energy, spin.primaryGameEvent));
    }

    /// <summary>
    /// Fractions are cut towards zero, so 3.9 gives 3. A number outside the member's range stops at
    /// its nearest end: 5000000000 becomes int.MaxValue as energy but fits into coins, which are a
    /// long.
    /// </summary>
    [Theory]
    [InlineData("3.0", 3, 3)]
    [InlineData("3.9", 3, 3)]
    [InlineData("-2.5e1", -25, -25)]
    [InlineData("5000000000", int.MaxValue, 5_000_000_000)]
    [InlineData("-1e300", int.MinValue, long.MinValue)]
    public void An_odd_number_costs_only_its_fraction(string number, int energy, long coins)
    {
        // Three dollar signs make three braces the mark of an inserted value, so the JSON can keep
        // its own single and double braces.
        var spin = Read<SlotMachineTurnResponse>($$$"""{"slotMachineTurn": {"energy": {{{number}}}, "coins": {{{number}}}}}""");

        Assert.Equal((energy, coins), (spin.slotMachineTurn.energy, spin.slotMachineTurn.coins));
    }

    [Fact]
    public void The_game_model_reads_its_parts()
    {
        var model = Read<GameModelMainResponse>("""
            {
              "IncreaseEnergyTimeout": 300000,
              "playerModelResponse": {
                "playerModel": {
                  "coins": 250000, "oneSignalId": null, "userType": "Facebook", "freeFeedTime": "2026-01-01T12:30:00+03:00",
                  "collections": {"collections": {"1": {"id": 1, "collected": true}}, "cards": {"0": {"count": 2, "collectionId": 1}}}
                }
              },
              "villageResponse": {"village": {"level": 3, "home": {"skin": "Maya", "nextSkin": 5, "status": -1}}},
              "petModelResponse": {"pets": [{"name": "leo", "status": "inactive"}]},
              "generateCampaignResponse": {"campaign": {"cities": [{"status": 3}, {"status": "Enemy"}]}, "zoomingDuration": 1.5},
              "tutorialData": {"completedPages": [{"PageId": "raid", "CompletedValue": 1}]},
              "remoteFeaturesResponse": {"Features": {"DebugLogger": {"Enabled": true}}},
              "synchorizeData": {"force": true}
            }
            """);
        var player = model.playerModelResponse.playerModel;

        Assert.Equal(300_000, model.IncreaseEnergyTimeout);
        // The text holds an explicit null here, which must become an empty string just as a
        // missing member does.
        Assert.Empty(player.oneSignalId);
        Assert.Equal(UserType.Facebook, player.userType);
        // 12:30 at an offset of three hours is 9:30 in UTC.
        Assert.Equal(new DateTimeOffset(2026, 1, 1, 9, 30, 0, TimeSpan.Zero), player.freeFeedTime);
        Assert.True(player.collections.collections["1"].collected);
        Assert.Equal(2, player.collections.cards["0"].count);
        // The whole record is compared, so the members left out of the text must have their
        // defaults. The skin comes once by name and once as 5 for China, the status as -1 for
        // WaitOk.
        Assert.Equal(
            new VillageBuildingParameters { skin = HouseSkin.Maya, nextSkin = HouseSkin.China, status = HouseStatus.WaitOk },
            model.villageResponse.village.home);
        Assert.Equal(PetStatus.Inactive, Assert.Single(model.petModelResponse.pets).status);
        Assert.Equal([CityState.Player, CityState.Enemy], model.generateCampaignResponse.campaign.cities.Select(city => city.status));
        Assert.Equal(new("raid", 1, false), Assert.Single(model.tutorialData.completedPages));
        Assert.True((bool?)model.remoteFeaturesResponse.Features["DebugLogger"]["Enabled"]);
    }

    [Fact]
    public void Every_answer_can_be_read_for_its_error_and_for_the_servers_clock()
    {
        // One text is read as three types. Each takes the members it declares and ignores the
        // others, so an error or the clock can be read without knowing the answer's own type.
        const string Text = """
            {"successful": true, "errorMessage": "expired", "synchorizeData": {"force": true, "currentTime": 1767225600000}}
            """;

        Assert.True(Read<CollectTaxesResponse>(Text).successful);
        Assert.Equal("expired", Read<ErrorResponse>(Text).errorMessage);
        Assert.Equal(new SyncDataModel { force = true, currentTime = 1_767_225_600_000 }, Read<CommonResponse>(Text).synchorizeData);
        Assert.Null(Read<CommonResponse>(Text).currentServerData);
    }

    [Fact]
    public void Values_of_any_kind_keep_their_text()
    {
        var sale = Read<CampaignNoCitiesToAttackSaleResponse>("""
            {"sale": {"type": 1, "items": [{"type": "Energy", "value": 20}, {"type": 3, "value": "chest_1"}]}}
            """).sale;

        // The number 20 and the string "chest_1" are both compared as plain text, without quotes.
        Assert.Equal(["20", "chest_1"], sale.items.Select(item => item.value?.ToString()));
    }

    /// <summary>
    /// System.Text.Json by itself takes such a time as local. On a computer set to UTC this test
    /// could not tell the difference.
    /// </summary>
    [Fact]
    public void A_moment_without_offset_is_meant_in_utc() =>
        Assert.Equal(
            new DateTimeOffset(2026, 1, 1, 12, 0, 0, TimeSpan.Zero),
            Read<JoinToDuelQueueResponse>("""{"startTime": "2026-01-01T12:00:00"}""").startTime);

    /// <summary>
    /// The accepted form has four parts divided by colons, as in "0:00:30:00". The cases have too
    /// few parts, a point after the days, and an hour of 24.
    /// </summary>
    [Theory]
    [InlineData("30:00")]
    [InlineData("1.02:03:04")]
    [InlineData("1:24:00:00")]
    public void A_duration_of_another_form_is_refused(string duration) =>
        Assert.Throws<JsonException>(() => Read<Offers>($$"""{"offers": [{"LifeTime": "{{duration}}"}]}"""));

    /// <summary>
    /// A name that the enum lacks must throw, because a default would pass for a real result of the
    /// dice.
    /// </summary>
    [Fact]
    public void An_unknown_name_is_refused() =>
        Assert.Throws<JsonException>(() => Read<DuelMoveBotResponse>("""{"Result": "Dragon"}"""));

    /// <summary>
    /// Calls ProtocolJson directly because null is the expected result. GameCalls relies on it to
    /// turn an answer without content into null.
    /// </summary>
    [Fact]
    public void An_empty_text_is_no_answer() => Assert.Null(ProtocolJson.Read<GainResponse>(""));

    [Fact]
    public void What_a_text_leaves_out_is_empty_and_not_null()
    {
        var nullability = new NullabilityInfoContext();

        // Reads "{}" into each public concrete class that is no request and lists the members that
        // are null though declared otherwise. Types with required members are left out because
        // "{}" would throw for them, and indexers because they cannot be read without an argument.
        var nulls =
            from record in typeof(IResponse).Assembly.GetExportedTypes()
            where record is { IsClass: true, IsAbstract: false } && !record.IsAssignableTo(typeof(IRequest))
            where ProtocolJson.Options.GetTypeInfo(record).Properties.All(member => !member.IsRequired)
            let empty = JsonSerializer.Deserialize("{}", record, ProtocolJson.Options)
            from member in record.GetProperties()
            where member.GetIndexParameters() is []
                && nullability.Create(member).ReadState == NullabilityState.NotNull
                && member.GetValue(empty) is null
            select $"{record.Name}.{member.Name}";

        Assert.Empty(nulls);
    }

    /// <summary>
    /// The exclamation mark only quiets the compiler; an empty text would still give null here.
    /// </summary>
    private static TAnswer Read<TAnswer>(string text) => ProtocolJson.Read<TAnswer>(text)!;
}
