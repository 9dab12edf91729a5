/*
 * Checks that the documents stored for a player keep their content and form when they pass through
 * the protocol's records. Sample documents go through RoundTrip, one test looks at the exact form
 * of a stored building, and another makes sure that incomplete balances are refused. A change to a
 * record's members or converters that would alter stored data should show here.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Protocol;

public class PlayerDocumentTests
{
    /// <summary>
    /// The samples hold the values that are easily lost: coins beyond an int, the earliest possible
    /// date, a duration in four parts, empty lists, and enums written by name. The two marathons
    /// differ in their members, BeginDate in one and Progress in the other, so a member that was
    /// absent must not appear with a default.
    /// </summary>
    [Theory]
    [InlineData(typeof(SyncPlayerModel), """
        {"coins": 5000000000, "energy": 42, "duelTokens": 3, "food": 5, "experience": 700, "gameSlotModel": {"lastEnergyAutoUpdatedAt": 1767225600000}}
        """)]
    [InlineData(typeof(Dictionary<string, RewardRecord>), """
        {
          "a": {
            "RewardId": "StartAwardReward", "Multiplier": 1, "IsIssued": true, "ReceivedAt": "2026-01-01T10:00:00Z",
            "RewardReceivedCounter": 2
          }
        }
        """)]
    [InlineData(typeof(Dictionary<string, OfferRecordModel>), """
        {"a": {"OfferId": "dream_pack", "RepeatCount": 1, "OpenTime": "2026-01-01T10:00:00Z", "CloseTime": "0001-01-01T00:00:00Z"}}
        """)]
    [InlineData(typeof(Dictionary<string, GameEventRecord>), """
        {
          "a": {
            "EventId": "AncientGameEvent", "InitialTime": "2026-01-01T10:00:00Z", "FinishTime": "0001-01-01T00:00:00Z",
            "CollectedChips": 70, "StartDelay": "0:00:30:00"
          }
        }
        """)]
    [InlineData(typeof(MarathonModel), """
        {
          "ShortMarathon": {
            "LastCheckUp": "2026-01-01T10:00:00Z", "Cycle": 2, "BeginDate": "2026-01-01T00:00:00Z",
            "Rewards": [{"Collected": true, "Cycle": 2, "Day": 0, "Id": "Calendar1Day1", "RewardType": "Unique"}]
          },
          "LongMarathon": {"LastCheckUp": "2026-01-01T10:00:00Z", "Cycle": 0, "Progress": 8, "Rewards": []},
          "Enabled": true, "TimeOfNextUpdate": "2026-01-02T00:00:00Z"
        }
        """)]
    [InlineData(typeof(DuelRoom), """
        {
          "id": "r1", "ownerUid": "u1", "roundEndTimestamp": "2026-01-01T10:00:10Z", "beginDuelTimestamp": "2026-01-01T10:00:00Z",
          "players": [
            {
              "userId": "u1", "avatarUrl": "3", "playerName": "Mira", "isBot": false, "coins": 900, "result": 3, "hp": 80,
              "hpRestored": 0, "townHallCost": 130000, "hasGates": false, "gatesUsed": true
            }
          ],
          "round": 2, "sessionEnd": true, "villageLevel": 4, "winnerUid": "u1", "duelGameRewards": [0, 5], "isTutorial": false,
          "closeRoomTime": "2026-01-01T10:05:00Z", "roomSkin": 1, "serverVersion": "1", "rewardReceived": false,
          "activePlayerUid": "u1", "serverTime": 1767261600000
        }
        """)]
    public void Documents_pass_through_their_record_unchanged(Type record, string document) => RoundTrip.AssertLossless(record, document);

    [Fact]
    public void A_building_is_stored_with_numbers_for_its_state_and_the_name_of_its_skin()
    {
        // One building fills all five places because the record is compared at a single one, the
        // statue.
        var building = new BuildingModel { status = HouseStatus.Broken, type = HouseBonus.Statue, skin = HouseSkin.Maya };
        var village = new FirestoreVillageModel
        {
            home = building, wall = building, statue = building, townHall = building, marketPlace = building,
        };

        var stored = JsonNode.Parse(ProtocolJson.Write(village))!["statue"]!;

        // The casts check the kind as well as the value: a status stored as the text "Broken"
        // could not be cast to int and would throw. Broken is stored as 1 and Statue as 3, while
        // the skin keeps its name.
        Assert.Equal((1, 3, "Maya"), ((int)stored["status"]!, (int)stored["type"]!, (string?)stored["skin"]));
    }

    /// <summary>
    /// The cases lack the coins, the slot model, and the time inside the slot model. Reading must
    /// throw, since a default of 0 coins would look like a real balance and could be saved over the
    /// player's own.
    /// </summary>
    [Theory]
    [InlineData("""{"energy": 42, "gameSlotModel": {"lastEnergyAutoUpdatedAt": 5}}""")]
    [InlineData("""{"coins": 100, "energy": 42}""")]
    [InlineData("""{"coins": 100, "energy": 42, "gameSlotModel": {}}""")]
    public void A_player_without_balances_is_refused_rather_than_poor(string document) =>
        Assert.Throws<JsonException>(() => ProtocolJson.Read<SyncPlayerModel>(document));
}
