using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation;

/// <summary>What the store sells.</summary>
public sealed class PurchasesConfig(IReadOnlyList<ProductInfo> products) : AbstractConfig
{
    public IReadOnlyList<ProductInfo> Products => products;
}

/// <summary>How the store describes a product.</summary>
public sealed record ProductInfo(string ProductId);
