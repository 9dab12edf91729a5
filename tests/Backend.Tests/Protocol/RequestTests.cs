/*
 * Checks what the game's requests send: the path in Address and, for those with a body, the JSON.
 * AssertPath compares the address as exact text, while AssertBody compares the content and then
 * reads the body back. Assert.Multiple runs its whole list before it fails, so one run names every
 * wrong request.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.TutorialPages;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Protocol;

public class RequestTests
{
    /// <summary>
    /// Texts are escaped one by one, so the slash in "a/b" becomes %2F and cannot split the path,
    /// while the comma between list entries stays as it is. Buildings go by number in upgrade and
    /// attack, where Marketplace is 2 and Statue is 3, but by name in the rewards for ads and the
    /// purchases. An empty list of cards leaves the closing slash.
    /// </summary>
    [Fact]
    public void A_path_carries_numbers_names_and_escaped_texts()
    {
        Assert.Multiple(
            () => AssertPath("guest/gameModel", new GameModelMainRequest()),
            () => AssertPath("anon/serverRoute/100", new ServerDataRequest(100)),
            () => AssertPath("guest/registerOneSignalId/a%2Fb/English", new AddOneSignalIdRequest("a/b", "English")),
            () => AssertPath("guest/profile/change/%D0%9C%D0%B8%D1%80%D0%B0/7", new GuestChangeProfileDataRequest("Мира", 7)),
            () => AssertPath("user/friends/12,a%3Fb", new FacebookFriendsRequest(["12", "a?b"])),
            () => AssertPath("guest/getFreeEnergy/-3000000000", new GetFreeEnergyRequest(-3_000_000_000)),
            () => AssertPath("guest/village/upgrade/2", new VillageUpgradeRequest(HouseBonus.Marketplace)),
            () => AssertPath("guest/village/attack/3", new VillageAttackRequest(HouseBonus.Statue)),
            () => AssertPath("guest/village/attack/concrete/u1/k%202", new PlayerConcreteAttackRequest("u1", "k 2")),
            () => AssertPath("guest/village/raid/finish/0-1-2", new VillageFinishRaidRequest("0-1-2")),
            () => AssertPath("guest/buildingFixRewardForAds/Wall", new BuildingFixRewardForAdsRequest(HouseBonus.Wall)),
            () => AssertPath("guest/iap/coins/actual/pack/TownHall", new HouseActualCoinsRequest("pack", HouseBonus.TownHall)),
            () => AssertPath("guest/campaign/attack/7", new AttackRequest(7)),
            () => AssertPath("guest/campaign/OpenCampaignChest/35", new OpenCampaignChestsRequest(35)),
            () => AssertPath("guest/pets/feeding/leo", new PetFeedingRequest("leo", feedForFree: false)),
            () => AssertPath("guest/pets/free_feeding/leo", new PetFeedingRequest("leo", feedForFree: true)),
            () => AssertPath("guest/collections/cards/give/12,7,7", new CardsGiveRequest([12, 7, 7])),
            () => AssertPath("guest/collections/cards/give/", new CardsGiveRequest([])),
            () => AssertPath("guest/GetReward/PowerTournamentPlace1", new GetRewardRequest("PowerTournamentPlace1")));
    }

    /// <summary>
    /// A given dice result selects the route ending in _tutorial and is added by name; without one
    /// the plain route is used. The ids with a slash show that both forms escape the room. A join
    /// without a second argument still ends in a slash.
    /// </summary>
    [Fact]
    public void A_guided_duel_names_its_results_in_the_path()
    {
        Assert.Multiple(
            () => AssertPath("guest/duel/join/12/", new JoinToDuelQueueRequest("12")),
            () => AssertPath("guest/duel/ready/r1/3", new DuelReadyRequest("r1", 3)),
            () => AssertPath("guest/duel/dice/r1", new DuelDiceRequest("r1")),
            () => AssertPath("guest/duel/dice_tutorial/r%2F1/Warrior", new DuelDiceRequest("r/1", DiceResult.Warrior)),
            () => AssertPath("guest/duel/move_bot/r%2F1", new DuelMoveBotRequest("r/1")),
            () => AssertPath("guest/duel/move_bot_tutorial/r1/Catapults", new DuelMoveBotRequest("r1", DiceResult.Catapults)));
    }

    [Fact]
    public void Stored_data_travels_as_escaped_json()
    {
        var steps = new CompletedTutorialPagesData { CompletedPages = [new("raid", 2, true)] };
        var marks = new SetMetadataRecords { records = [new("petsAvailable", true)] };

        // The comparison is of exact text, so the order of members, their letter case and the lack
        // of spaces count here.
        const string Steps = """{"CompletedPages":[{"PageId":"raid","CompletedValue":2,"IsFinished":true}]}""";
        AssertPath("guest/tutor/setdata/" + Uri.EscapeDataString(Steps), new TutorialSetDataRequest(steps));
        // This path is written out in escaped form, so it checks the escaping without help from
        // Uri.EscapeDataString.
        AssertPath(
            "guest/meta/set/%7B%22records%22%3A%5B%7B%22key%22%3A%22petsAvailable%22%2C%22value%22%3Atrue%7D%5D%7D",
            new MetadataSetRequest(marks));
    }

    /// <summary>
    /// The address is part of the body too. GainRequest repeats its four amounts under "data", a
    /// list that was not set is sent as an empty one, and the symbol Duel goes as its number 8.
    /// </summary>
    [Fact]
    public void A_body_carries_the_declared_members_and_the_address()
    {
        Assert.Multiple(
            () => AssertBody("""{"multiplier": 3, "activeGameEvents": ["a"], "Address": "guest/random/"}""",
                new SlotMachineTurnRequest { multiplier = 3, activeGameEvents = ["a"] }),
            () => AssertBody("""{"slotType": 8, "multiplier": 1, "activeGameEvents": [], "Address": "guest/random_debug/"}""",
                new SlotMachineTurnDebugRequest { slotType = SlotType.Duel, multiplier = 1 }),
            () => AssertBody("""
                {
                  "addCoins": 500, "addEnergy": 0, "addFood": 0, "addExperience": 0, "Address": "guest/gain",
                  "data": {"addCoins": 500, "addEnergy": 0, "addFood": 0, "addExperience": 0}
                }
                """, new GainRequest { addCoins = 500 }),
            () => AssertBody("""{"roomId": "r1", "numSeconds": 5, "Address": "guest/duel/add_seconds/r1/5"}""",
                new DuelAddTimerSecondsRequest("r1", 5)),
            () => AssertBody("""{"gameplayStarted": 4, "gameplayFinished": 3, "Address": "guest/analytics/gameplay"}""",
                new SetAnalyticsGameplayDataRequest(4, 3)),
            () => AssertBody("""{"friendIds": ["1", "2"], "Address": "user/friends/update"}""", new UpdateFriendsRequest(["1", "2"])),
            () => AssertBody("""{"guestToken": "t", "Address": "guest/account/move"}""", new LinkGuestToCurrentAccountRequest("t")),
            () => AssertBody("""{"uid": "u1", "Address": "anon/account/exists"}""", new IsUserExistsRequest("u1")));
    }

    /// <summary>
    /// Takes the interface because the address is all it needs. AssertBody has a type parameter
    /// instead, since reading back requires the concrete class.
    /// </summary>
    private static void AssertPath(string expected, IRequest request) => Assert.Equal(expected, request.Address);

    /// <summary>The server reads the body into the same type, so it must also survive the way back.</summary>
    private static void AssertBody<TRequest>(string expected, TRequest request) where TRequest : IRequest
    {
        string sent = ProtocolJson.Write(request);
        var received = JsonSerializer.Deserialize<TRequest>(sent, ProtocolJson.Options)!;

        // DeepEquals ignores spaces and the order of members, so the expected text may be laid out
        // freely. The sent JSON serves as the message if the comparison fails.
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(expected), JsonNode.Parse(sent)), sent);
        // Both texts come from the same writer and can be compared directly. A member that was
        // sent but not read back, such as one set through the constructor, would differ in the
        // second text.
        Assert.Equal(sent, ProtocolJson.Write(received));
    }
}
