/*
 * Keeps two tables by product id: the goods that a purchase adds, and the value that the shop
 * gives for the present village. The goods start from ProductCatalog; FollowShop then stores the
 * server's settings on each change and has UpdateProductsParameters write them over the tables.
 * The village's level is read only during that update, so a change of village needs another call.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>Knows what each product of the store brings, and what the shop of the present village sells.</summary>
public sealed class IAPModel(ISettingsRepository settingsRepository, Live<IVillageModel> villageModel) : IIAPModel, IDisposable
{
    private readonly Dictionary<string, PurchaseSuccessAddParameters> _purchaseSuccesAddParameters = ProductCatalog.Create();
    private readonly Dictionary<string, DynamicProduct> _dynamicProducts = [];
    private readonly Subject<string> _successPurchase = new();
    /// <summary>
    /// Kept between changes, so that the tables can be worked out again for another level without
    /// new settings.
    /// </summary>
    private ShopSettings _shop = new();
    private IDisposable? _following;

    public bool IsInit { get; set; }

    public IReadOnlyDictionary<string, PurchaseSuccessAddParameters> PurchaseSuccesAddParameters => _purchaseSuccesAddParameters;

    public IReadOnlyDictionary<string, DynamicProduct> DynamicProducts => _dynamicProducts;

    public Observable<string> SuccessPurchase => _successPurchase;

    public void Announce(string productId) => _successPurchase.OnNext(productId);

    /// <summary>Takes over what the shop sells, now and whenever that changes while the game is open.</summary>
    public async Task FollowShop() => _following = await settingsRepository.Follow<DynamicIapSettings>(settings =>
    {
        _shop = settings.shopSettings;
        UpdateProductsParameters();
    });

    public void UpdateProductsParameters()
    {
        // Products limits the level to the shelf's range: with 5 entries, level 7 reads entry 4.
        // An empty shelf gives nothing.
        int level = villageModel.Value.Level;
        foreach (var product in ((IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>>[])
                [_shop.food, _shop.coins, _shop.energy, _shop.experience])
            .SelectMany(shelf => Products(shelf, level)))
        {
            // Replaces the catalogue's entry; a product that RewardItem.Of gives no goods for adds
            // nothing to the balances.
            _purchaseSuccesAddParameters[product.id] =
                RewardItem.Of(product) is { } goods ? PurchaseSuccessAddParameters.Of(goods) : default;
            _dynamicProducts[product.id] = new DynamicProduct(product.id, product.value);
        }

        foreach (var chest in Products(_shop.chests, level))
        {
            // A chest's value is its price in coins, so it mustn't get into the table of goods.
            _dynamicProducts[chest.id] = new DynamicProduct(chest.id, chest.value);
        }
    }

    public void Dispose()
    {
        // Still null if FollowShop hasn't finished.
        _following?.Dispose();
        _successPurchase.Dispose();
    }

    // Beyond the last village that the shop knows, it goes on selling what it sold there.
    private static IEnumerable<DynamicIapProduct> Products(
        IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> shelf, int level) =>
        shelf.Count == 0 ? [] : shelf[Math.Clamp(level, 0, shelf.Count - 1)].Values;
}
