namespace HoardQuest.Game.Monetisation.Store;

/// <summary>Sells the store's products.</summary>
public interface IIAPController
{
    /// <summary>Called when the main scene opens or another player has signed in: the village may be another one.</summary>
    void Initialize();

    /// <summary>Lets the player pay in the store; done when the goods are credited, or when the purchase has failed.</summary>
    /// <param name="productId">The product to buy.</param>
    /// <param name="placement">Where the product was offered, as reports call it.</param>
    /// <param name="type">What kind of product it is, also for reports.</param>
    /// <param name="goods">What the player gets in place of the product's usual goods.</param>
    Task<Result> Buy(string productId, string placement, InAppType type, PurchaseSuccessAddParameters? goods = null);
}

/// <summary>How a purchase ended.</summary>
public enum Result
{
    Succes = 0,
    Fail = 1,
    Other = 2,
}

/// <summary>What a purchase was for.</summary>
public enum InAppType
{
    Undefined = 0,
    Coins = 1,
    Food = 2,
    PetExp = 3,
    Energy = 4,
    Offer = 5,
}
