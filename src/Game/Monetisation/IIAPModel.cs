using R3;

namespace HoardQuest.Game.Monetisation;

/// <summary>What the store's products are worth to this player.</summary>
public interface IIAPModel
{
    /// <summary>The store can be used.</summary>
    bool IsInit { get; }

    /// <summary>What the shop writes on its products, by product id.</summary>
    IReadOnlyDictionary<string, DynamicProduct> DynamicProducts { get; }

    /// <summary>The ids of products as they are bought.</summary>
    Observable<string> SuccessPurchase { get; }

    /// <summary>Takes over what the shop sells in the player's present village.</summary>
    void UpdateProductsParameters();
}

/// <summary>A product whose value depends on the village.</summary>
public sealed record DynamicProduct(string Id, long Value);

/// <summary>What a purchase adds to the player's balances.</summary>
public readonly record struct PurchaseSuccessAddParameters(long AddCoin = 0, long AddEnergy = 0, long AddFood = 0, long AddExperience = 0);
