using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>What the store's products are worth to this player.</summary>
public interface IIAPModel
{
    /// <summary>The store can be used.</summary>
    bool IsInit { get; }

    /// <summary>The products of the shop, by their id.</summary>
    IReadOnlyDictionary<string, DynamicProduct> DynamicProducts { get; }

    /// <summary>The ids of products as they are bought.</summary>
    Observable<string> SuccessPurchase { get; }

    /// <summary>Takes over what the shop sells in the player's present village.</summary>
    void UpdateProductsParameters();
}

/// <summary>A product whose value depends on the village: the amount that it holds or, for a chest, its price in coins.</summary>
public sealed record DynamicProduct(string Id, long Value);

/// <summary>What a purchase adds to the player's balances.</summary>
public readonly record struct PurchaseSuccessAddParameters(long AddCoin = 0, long AddEnergy = 0, long AddFood = 0, long AddExperience = 0)
{
    /// <summary>All goods whose amount isn't 0.</summary>
    public IEnumerable<RewardItem> Goods => ((RewardItem[])
    [
        new(ResourceType.Coins, AddCoin),
        new(ResourceType.Energy, AddEnergy),
        new(ResourceType.Experience, AddExperience),
        new(ResourceType.Food, AddFood),
    ]).Where(static goods => goods.Amount != 0);

    public static PurchaseSuccessAddParameters Of(RewardItem goods) => goods.Type switch
    {
        ResourceType.Coins => new(AddCoin: goods.Amount),
        ResourceType.Energy => new(AddEnergy: goods.Amount),
        ResourceType.Food => new(AddFood: goods.Amount),
        ResourceType.Experience => new(AddExperience: goods.Amount),
        ResourceType.Rating or ResourceType.WoodenChest or ResourceType.SilverChest or ResourceType.GoldenChest => default,
    };
}
