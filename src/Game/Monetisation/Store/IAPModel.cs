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

    public bool IsInit { get; set; }

    public IReadOnlyDictionary<string, PurchaseSuccessAddParameters> PurchaseSuccesAddParameters => _purchaseSuccesAddParameters;

    public IReadOnlyDictionary<string, DynamicProduct> DynamicProducts => _dynamicProducts;

    public Observable<string> SuccessPurchase => _successPurchase;

    public void Announce(string productId) => _successPurchase.OnNext(productId);

    public void UpdateProductsParameters()
    {
        int level = villageModel.Value.Level;
        var shop = settingsRepository.GetSettings<DynamicIapSettings>().shopSettings;
        foreach (var product in ((IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>>[])[shop.food, shop.coins, shop.energy, shop.experience])
            .SelectMany(shelf => Products(shelf, level)))
        {
            _purchaseSuccesAddParameters[product.id] = RewardItem.Of(product) is { } goods ? PurchaseSuccessAddParameters.Of(goods) : default;
            _dynamicProducts[product.id] = new DynamicProduct(product.id, product.value);
        }

        foreach (var chest in Products(shop.chests, level))
        {
            _dynamicProducts[chest.id] = new DynamicProduct(chest.id, chest.value);
        }
    }

    public void Dispose() => _successPurchase.Dispose();

    // Beyond the last village that the shop knows, it goes on selling what it sold there.
    private static IEnumerable<DynamicIapProduct> Products(IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> shelf, int level) =>
        shelf.Count == 0 ? [] : shelf[Math.Clamp(level, 0, shelf.Count - 1)].Values;
}
