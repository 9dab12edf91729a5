using R3;

namespace HoardQuest.Game.Foundation.Publisher;

public enum TransactionType
{
    Purchase = 0,

    /// <summary>Paid for earlier, and not handed over then.</summary>
    Restore = 1,
}

public enum PurchaseFailureType
{
    Unknown = 0,
    UserCancelled = 1,
}

/// <summary>A product of the store, and how much of its goods it holds where that isn't always the same.</summary>
public sealed record ProductInfo(string ProductId, long? Amount = null);

/// <summary>What the store knows of a payment.</summary>
public sealed record PurchaseReceiptData(string TransactionId, int Cents);

/// <summary>
/// The store that takes the player's money. It answers by events. A payment is reported again after each <see cref="Init"/>, until
/// <see cref="Finish"/> says that the goods are handed over.
/// </summary>
public abstract class ZPurchases
{
    /// <summary>The store can be used; raised after each <see cref="Init"/>.</summary>
    public event Action? OnInitialized;

    /// <summary>Raised when the player is asked to pay.</summary>
    public event Action<ProductInfo>? OnPurchaseInit;

    public event Action<ProductInfo, TransactionType, PurchaseReceiptData>? OnPurchaseSuccess;

    public event Action<ProductInfo, PurchaseFailureType>? OnPurchaseFailure;

    /// <summary>Raised when the player has got the money back.</summary>
    public event Action<ProductInfo>? OnRefundSuccess;

    public event Action? OnRestoreFailure;

    public event Action<ProductInfo>? OnSubscriptionPurchased;

    public event Action<ProductInfo>? OnSubscriptionExpired;

    /// <summary>Opens the store for this player.</summary>
    public abstract void Init(string? player);

    public abstract void BuyProduct(ProductInfo product);

    /// <summary>The price as the store writes it; null for what it doesn't sell.</summary>
    public abstract string? GetLocalizedPrice(string productId);

    /// <summary>Shows the price, or a dash until the store has opened. On a slow line, the player may be looking by then.</summary>
    public IDisposable FollowPrice(string productId, Action<string> show) =>
        Observable.FromEvent(add => OnInitialized += add, remove => OnInitialized -= remove).Prepend(Unit.Default)
            .Subscribe(_ => show(GetLocalizedPrice(productId) ?? "–"));

    /// <summary>The price as a number, in hundredths of the store's money; null for what it doesn't sell.</summary>
    public abstract int? GetPriceInCents(string productId);

    /// <summary>The currency's code of three letters.</summary>
    public abstract string Currency { get; }

    /// <summary>Tells the store that the goods of a payment have been handed over.</summary>
    public abstract Task Finish(string transactionId);

    protected void TellInitialized() => OnInitialized?.Invoke();

    protected void TellPurchaseInit(ProductInfo product) => OnPurchaseInit?.Invoke(product);

    protected void TellPurchaseSuccess(ProductInfo product, TransactionType type, PurchaseReceiptData receipt) =>
        OnPurchaseSuccess?.Invoke(product, type, receipt);

    protected void TellPurchaseFailure(ProductInfo product, PurchaseFailureType reason) => OnPurchaseFailure?.Invoke(product, reason);

    protected void TellRefundSuccess(ProductInfo product) => OnRefundSuccess?.Invoke(product);

    protected void TellRestoreFailure() => OnRestoreFailure?.Invoke();

    protected void TellSubscriptionPurchased(ProductInfo product) => OnSubscriptionPurchased?.Invoke(product);

    protected void TellSubscriptionExpired(ProductInfo product) => OnSubscriptionExpired?.Invoke(product);
}
