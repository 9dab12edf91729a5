using System.Globalization;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>One thing that a player gets, and how much of it. The rewards and goods of all features are converted into this.</summary>
public readonly record struct RewardItem(ResourceType Type, long Amount)
{
    private static readonly string[] ChestIds = ["chest_1", "chest_2", "chest_3"];

    /// <summary>The chest's id; null if this is no chest.</summary>
    public string? ChestId =>
        Type is >= ResourceType.WoodenChest and <= ResourceType.GoldenChest ? ChestIds[Type - ResourceType.WoodenChest] : null;

    public static RewardItem Of(CampaignChestData chest) => chest.reward switch
    {
        CampaignChestReward.Food => new(ResourceType.Food, chest.count),
        CampaignChestReward.Energy => new(ResourceType.Energy, chest.count),
        CampaignChestReward.PetExp => new(ResourceType.Experience, chest.count),
        CampaignChestReward.Chest1 => new(ResourceType.WoodenChest, 1),
        CampaignChestReward.Chest2 => new(ResourceType.SilverChest, 1),
        CampaignChestReward.Chest3 => new(ResourceType.GoldenChest, 1),
        _ => new(ResourceType.Coins, chest.count),
    };

    /// <param name="reward">What the winner gets.</param>
    /// <param name="amount">How much of it; ignored for a chest, which is always one.</param>
    public static RewardItem Of(DuelReward reward, long amount) => reward switch
    {
        DuelReward.Chest1 => new(ResourceType.WoodenChest, 1),
        DuelReward.Chest2 => new(ResourceType.SilverChest, 1),
        DuelReward.Chest3 => new(ResourceType.GoldenChest, 1),
        DuelReward.Food => new(ResourceType.Food, amount),
        DuelReward.PetExp => new(ResourceType.Experience, amount),
        DuelReward.Energy => new(ResourceType.Energy, amount),
        _ => throw new ArgumentOutOfRangeException(nameof(reward), reward, "No duel is won for this."),
    };

    /// <returns>Null for a pet or a city, which are no goods, and for an unknown type or value.</returns>
    public static RewardItem? Of(CollectionDataRewardType type, string value) => type switch
    {
        CollectionDataRewardType.Coins => Read(ResourceType.Coins, value),
        CollectionDataRewardType.Energy => Read(ResourceType.Energy, value),
        CollectionDataRewardType.Food => Read(ResourceType.Food, value),
        CollectionDataRewardType.PetExperience => Read(ResourceType.Experience, value),
        CollectionDataRewardType.Chest => Chest(value),
        _ => null,
    };

    /// <returns>Null for an unknown type or value.</returns>
    public static RewardItem? Of(SaleItemData item)
    {
        string value = item.value?.ToString() ?? "";
        return item.type switch
        {
            SaleItemType.Coins => Read(ResourceType.Coins, value),
            SaleItemType.Energy => Read(ResourceType.Energy, value),
            SaleItemType.Food => Read(ResourceType.Food, value),
            SaleItemType.PetExp => Read(ResourceType.Experience, value),
            SaleItemType.Chest => Chest(value),
            _ => null,
        };
    }

    /// <returns>Null for an unknown chest.</returns>
    public static RewardItem? Of(DynamicIapProduct product) => product.type switch
    {
        ProductType.Coins => new(ResourceType.Coins, product.value),
        ProductType.Energy => new(ResourceType.Energy, product.value),
        ProductType.Food => new(ResourceType.Food, product.value),
        ProductType.Experience => new(ResourceType.Experience, product.value),
        _ => Chest(product.id),
    };

    /// <returns>Null for an unknown chest.</returns>
    public static RewardItem? Chest(string id) =>
        Array.IndexOf(ChestIds, id) is >= 0 and var number ? new(ResourceType.WoodenChest + number, 1) : null;

    private static RewardItem? Read(ResourceType type, string amount) =>
        long.TryParse(amount, CultureInfo.InvariantCulture, out long read) ? new(type, read) : null;
}
