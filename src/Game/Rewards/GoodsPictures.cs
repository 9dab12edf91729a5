using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Shows goods as the smallest of the shop's packs that holds as many.</summary>
public static class GoodsPictures
{
    // The sizes also say what the shop's packs hold (ProductCatalog).
    private static readonly Dictionary<ResourceType, (string Name, long[] Packs)> Shelves = new()
    {
        [ResourceType.Coins] = ("coins", [3_500_000, 10_000_000, 24_000_000, 60_000_000, 180_000_000, 450_000_000]),
        [ResourceType.Energy] = ("energy", [30, 90, 260, 525, 1600, 3600]),
        [ResourceType.Food] = ("food", [1, 3, 15, 30, 50]),
        [ResourceType.Experience] = ("experience", [9000, 15_000, 24_000, 60_000]),
    };

    /// <summary>How much the shop's packs of these goods hold, the smallest first.</summary>
    public static long[] PacksOf(ResourceType goods) => Shelves[goods].Packs;

    /// <summary>For plates and shelves, where things are up to 300 wide.</summary>
    public static PictureId Of(RewardItem reward) =>
        FindPack(reward) is { } pack ? new($"shop/{pack}") : RewardItemView.PictureOf(reward.Type);

    /// <summary>For goods that are shown larger. These pictures have finer lines, and more to look at.</summary>
    public static PictureId LargeOf(RewardItem reward) => reward.Type switch
    {
        ResourceType.WoodenChest => Pictures.PrizeWoodenChest,
        ResourceType.SilverChest => Pictures.PrizeSilverChest,
        ResourceType.GoldenChest => Pictures.PrizeGoldenChest,
        _ => FindPack(reward) is { } pack ? new($"prize/{pack}") : RewardItemView.PictureOf(reward.Type),
    };

    private static string? FindPack(RewardItem reward)
    {
        if (!Shelves.TryGetValue(reward.Type, out var shelf))
        {
            return null;
        }

        int pack = Array.FindIndex(shelf.Packs, held => held >= reward.Amount);
        return $"{shelf.Name}-{(pack < 0 ? shelf.Packs.Length : pack + 1)}";
    }
}
