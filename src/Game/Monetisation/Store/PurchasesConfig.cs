/*
 * Carries the list of products that it is given, unchanged, as a configuration object.
 */
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>What the store sells.</summary>
public sealed class PurchasesConfig(IReadOnlyList<ProductInfo> products) : AbstractConfig
{
    public IReadOnlyList<ProductInfo> Products => products;
}
