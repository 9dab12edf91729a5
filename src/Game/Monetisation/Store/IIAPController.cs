namespace HoardQuest.Game.Monetisation.Store;

/// <summary>Sells the store's products.</summary>
public interface IIAPController
{
    /// <summary>Called whenever the main screen opens: the player may have reached another village.</summary>
    void Initialize();

    /// <summary>Lets the player pay in the store; done when the goods are his, or he has none of them.</summary>
    /// <param name="productId">What he buys.</param>
    /// <param name="placement">Where he was offered it, as reports call it.</param>
    /// <param name="type">What kind of thing it is, for the same reason.</param>
    /// <param name="goods">What he gets in place of the product's usual goods.</param>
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
