using System.Text.Json;
using HoardQuest.Backend.Tuning;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>The tuning that players get, with the few tables that several tests read.</summary>
internal static class ShippedTuning
{
    private static readonly string Folder = new ServerOptions { DataFolder = "" }.TuningFolder;

    public static string[] Names { get; } =
        [.. Directory.GetFiles(Folder, "*.json").Select(file => Path.GetFileNameWithoutExtension(file))];

    public static ServerTuning Server { get; } = TuningFiles.Load(Folder).Server;

    public static TuningSet Files { get; } = new(Names.ToDictionary(name => name, Read));

    /// <summary>The level at which each card chest can first be opened.</summary>
    public static Dictionary<string, int> ChestLevels { get; } =
        Server.Raid.Chests.ToDictionary(chest => chest.Id, chest => chest.FromLevel);

    public static Dictionary<string, TuningEntry> Rewards { get; } =
        Files["rewards"].Members.Values.SelectMany(list => list.Items).ToDictionary(reward => reward["Id"].Text);

    /// <summary>The resources that a reward holds in the end.</summary>
    public static IEnumerable<string> ContentsOf(string reward, int depth = 0)
    {
        Assert.True(depth < 5, $"{reward} seems to hold itself.");
        var entry = Rewards[reward].Members;
        if (entry.TryGetValue("Rewards", out var list))
        {
            return list.Items.SelectMany(part => ContentsOf(part.Text, depth + 1));
        }

        return entry.TryGetValue("GoodsRewardId", out var goods)
            ? ContentsOf(goods.Text, depth + 1)
            : [entry["ResourceType"].Text];
    }

    /// <summary>A reward may hold only chests that can be opened at the given level, and none if there is no level.</summary>
    public static void AssertCanBeOpened(string reward, int? level)
    {
        foreach (string resource in ContentsOf(reward))
        {
            string? chest = resource switch
            {
                "WoodenChest" => "chest_1",
                "SilverChest" => "chest_2",
                "GoldenChest" => "chest_3",
                _ => null,
            };
            Assert.True(chest is null || level >= ChestLevels[chest], $"{reward} holds a {resource} too early.");
        }
    }

    private static JsonElement Read(string name) => JsonDocument.Parse(File.ReadAllText(Path.Combine(Folder, name + ".json"))).RootElement;
}
