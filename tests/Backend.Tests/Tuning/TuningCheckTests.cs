using System.Text.Json.Nodes;
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Tests.Tuning;

public sealed class TuningCheckTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;

    public TuningCheckTests()
    {
        foreach (string file in Directory.GetFiles(new ServerOptions { DataFolder = "" }.TuningFolder))
        {
            File.Copy(file, Path.Combine(_folder, Path.GetFileName(file)));
        }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("village", "levelSettings/3", null, "village.json: levelSettings has 19 entries for 20 villages.")]
    [InlineData("wheel", "levelSectorsSettings/3/level", "4", "wheel.json: levelSectorsSettings[3] must have the level of its place")]
    [InlineData("dynamicIapSettings", "shopSettings/food/0", null, "dynamicIapSettings.json: shopSettings.food has 19 entries")]
    [InlineData("marathons", "LongMarathon/Levels/0", null, "marathons.json: LongMarathon.Levels has 19 entries")]
    [InlineData("events", "gameEvents/1/Id", "\"BarbarianGameEvent\"", "events.json: gameEvents[1].Id: \"BarbarianGameEvent\" is already")]
    [InlineData("collections", "cards/4/id", "5", "collections.json: cards.4 must have the id 4.")]
    [InlineData("events", "gameEvents/0/Steps/1/RewardId", "\"Nothing\"", "Steps[1].RewardId: there is no reward \"Nothing\".")]
    [InlineData("server", "events/schedule/0/trigger", "\"Never\"", "events.schedule[0].trigger: there is no trigger \"Never\".")]
    [InlineData("wheel", "levelSectorsSettings/2/sectorsSettings/0/possibility", "101", "levelSectorsSettings[2].sectorsSettings: the")]
    [InlineData("wheel", "sectorsSettings/7", null, "wheel.json: sectorsSettings must hold the items 0 to 7")]
    [InlineData("server", "spin/duelWeight", "7", "add up to 1001 instead of 1000")]
    [InlineData("server", "raid/chests/2/fromLevel", "0", "chests.chest_3.firstCardRarity: no card of rarity 0 is open at level 0")]
    [InlineData("campaign", "cities/18", null, "campaign.json: cities has 18 entries")]
    [InlineData("campaign", "cities/4/unlockCities/0", "6", "campaign.json: cities[4].unlockCities must be [5]")]
    [InlineData("collections", "collections/2/rewards/0/value", "\"racoon\"", "each of racoon, leo, corgi must come once")]
    [InlineData("dynamicIapSettings", "shopSettings/coins/5/gold_2/value", "1", "coins[5].gold_2.value is 1, but the game promises")]
    [InlineData("server", "gifts/zeroEnergy/energy", "51", "server.json: gifts.zeroEnergy.energy is 51, but the game promises 50.")]
    [InlineData("server", "spin/bets/0", "2", "server.json: spin.bets must be 1, 2, 3")]
    [InlineData("rewards", "purchaseRewards/0/Discount", "0.8", "rewards.json: purchaseRewards[0].Discount is more than the 0.71 that")]
    [InlineData("rewards", "resourceRewards/2/Amount", "2", "rewards.json: resourceRewards[2].Amount must be 1: chests come singly.")]
    [InlineData("dynamicIapSettings", "shopSettings/chests/4/chest_1/value", "2900000", "shopSettings.chests[4]: two chests have the same price.")]
    [InlineData("slot", "raidWeight", "\"many\"", "slot.json: raidWeight must be of the kind Number, not String.")]
    [InlineData("slot", "raidWeight", null, "slot.json: \"raidWeight\" is missing.")]
    [InlineData("server", "attack/coins", null, "server.json: ")]
    public void A_broken_rule_names_file_and_entry(string file, string place, string? value, string complaint)
    {
        string path = Path.Combine(_folder, file + ".json");
        JsonNode root = JsonNode.Parse(File.ReadAllText(path))!;
        string[] steps = place.Split('/');
        JsonNode parent = steps[..^1].Aggregate(root, (node, step) => node is JsonArray list ? list[int.Parse(step)]! : node[step]!);
        Change(parent, steps[^1], value);
        File.WriteAllText(path, root.ToJsonString());

        TuningException error = Assert.Throws<TuningException>(() => TuningFiles.Load(_folder));

        Assert.Contains(complaint, error.Message, StringComparison.Ordinal);
    }

    [Fact]
    public void An_unreadable_file_is_named()
    {
        string duel = Path.Combine(_folder, "duel.json");
        File.WriteAllText(duel, "{ \"duelCost\": ");
        TuningException cutOff = Assert.Throws<TuningException>(() => TuningFiles.Load(_folder));
        File.Delete(duel);
        TuningException missing = Assert.Throws<TuningException>(() => TuningFiles.Load(_folder));

        Assert.StartsWith("duel.json can't be read", cutOff.Message, StringComparison.Ordinal);
        Assert.StartsWith("duel.json can't be read", missing.Message, StringComparison.Ordinal);
    }

    private static void Change(JsonNode parent, string step, string? value)
    {
        if (parent is JsonArray list)
        {
            list.RemoveAt(int.Parse(step));
            if (value is not null)
            {
                list.Insert(int.Parse(step), JsonNode.Parse(value));
            }
        }
        else if (value is null)
        {
            parent.AsObject().Remove(step);
        }
        else
        {
            parent[step] = JsonNode.Parse(value);
        }
    }
}
