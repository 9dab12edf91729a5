/*
 * Builds the shop as a scrolling column of shelves and runs the purchases started from it. The
 * constructor lays out the frame around an empty column, because the injected fields are set only
 * after it; Created then adds the shelves and scrolls to the group the caller asked for. Products
 * pass through CreateItem or CreateChest to Put, and one without a value or goods drops out on the
 * way. A press on an item leads to Buy for money or BuyChest for coins, which hold the window
 * while the purchase runs.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>The shop: one long list of shelves that opens at what the player lacks.</summary>
public sealed class NewShopWindow : WindowExt<NewShopWindow>
{
    private const float FadeTime = 0.25f;
    /// <summary>
    /// The valance reaches down to 118 + 250 = 368, so the top 42 of the list lie beneath it and
    /// the shelves slide under its edge.
    /// </summary>
    private const float ListTop = 326;
    private const float CurtainWidth = 70;
    /// <summary>
    /// Prices below this are written with all their digits, and from here on they are shortened.
    /// </summary>
    private const long LongestPrice = 1_000;
    private const string Placement = "store";

    /// <summary>
    /// The ids are keys of DynamicProducts, where the price is found, and also name the chest for
    /// RewardItem.Chest. Their order is the order on the shelf.
    /// </summary>
    private static readonly ZChestProduct[] ChestProducts =
        [new("chest_1", Texts.ShopChest1Label), new("chest_2", Texts.ShopChest2Label), new("chest_3", Texts.ShopChest3Label)];

    private readonly Column _shelves = new() { Width = Stage.Width };
    private readonly ScrollList _list;
    /// <summary>
    /// Holds just the shelves that were really added; ShowGroup relies on a missing key to know
    /// that a group has none.
    /// </summary>
    private readonly Dictionary<TypeProduct, NewShopGroupView> _groups = [];
    private readonly TypeProduct _first;
    [Inject] private readonly IIAPModel _iapModel = null!;
    [Inject] private readonly IIAPController _iapController = null!;
    [Inject] private readonly ZPurchases _purchases = null!;
    [Inject] private readonly ZConfigs _configs = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IVillageModel _village = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly IFunnelController _funnels = null!;
    [Inject] private readonly Live<ChestPurchase> _chestPurchase = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// The fade-in, kept so that Deactivate can stop it; null until it has started, and when the
    /// window is shown immediately.
    /// </summary>
    private Motion? _fade;

    /// <param name="group">What the player lacks.</param>
    public NewShopWindow(TypeProduct group)
    {
        _first = group;
        Alpha = 0;
        FadesAsOne = true;
        _list = new ScrollList(_shelves) { Place = (0, ListTop, Stage.Width, Stage.Height - ListTop) };
        _list.Add(CreateCurtain(0));
        _list.Add(CreateCurtain(Stage.Width - CurtainWidth));
        // Order matters here: the valance, the sign and the plate come after the list so that they
        // lie over the shelves.
        Children =
        [
            new Picture(Pictures.ShopBackground) { Anchor = Anchor.Stretch },
            _list,
            new Picture(Pictures.ShopValance) { Place = (0, 118, 1080, 250) },
            new Picture(Pictures.WindowSign) { Place = (190, 160, 700, 186), Unit = 1.094f },
            new Label(Texts.ShopTitle) { Font = Fonts.Title, Place = (330, 190, 420, 100) },
            new ShopPlate(() => Close()),
        ];
    }

    public override void Activate(bool immediately = false)
    {
        if (this.IsActiveOrActivated)
        {
            return;
        }

        if (immediately)
        {
            Alpha = 1;
        }
        else
        {
            AppearWhole(() => _fade = this.FadeTo(1, FadeTime).OwnedBy(this).SetRealTime());
        }

        // The state is Active at once, even if the fade has yet to run, so a second call stops at
        // the check above.
        ActivatableState = ActivatableState.Active;
        _log.Info("NewShopWindow is Activate");
    }

    public override void Deactivate(bool immediately = false)
    {
        if (this.IsInactiveOrDeactivated)
        {
            return;
        }

        // Ends the funnel that Created opened. It stands behind the check above, so a repeated
        // call doesn't close it again.
        _funnels.Close(ZAnalyticsEventConstants.FunnelIapKey);
        // Otherwise the fade-in and the fade-out would both be setting Alpha.
        _fade?.Kill();
        Touchable = false;
        if (immediately)
        {
            ActivatableState = ActivatableState.Inactive;
            return;
        }

        ActivatableState = ActivatableState.ToInactive;
        // Inactive is set only when the fade is over; until then the window is ToInactive and
        // takes no touches.
        this.FadeTo(0, FadeTime).OwnedBy(this).SetRealTime().OnComplete(() => ActivatableState = ActivatableState.Inactive);
    }

    /// <summary>
    /// Shelves stand in the order of these calls. The village level is read once, so a level
    /// reached while the shop is open unlocks nothing until it is opened anew.
    /// </summary>
    protected override void Created()
    {
        _funnels.GetOrCreate(ZAnalyticsEventConstants.FunnelIapKey);
        var unlocks = _settings.GetSettings<MechanicsUnlockSettings>();
        Fill(TypeProduct.Gold, Pictures.ShopShelfCoins, Texts.ShopCoinsLabel);
        Fill(TypeProduct.Energy, Pictures.ShopShelfEnergy, Texts.ShopEnergyLabel);
        if (_village.Level >= unlocks.unlockPetCollectionsNecessaryLevel)
        {
            Fill(TypeProduct.Pet, Pictures.ShopShelfPets, Texts.ShopPetsLabel);
        }

        if (_village.Level >= unlocks.unlockChestsInShopNecessaryLevel)
        {
            Put(
                TypeProduct.Chest,
                Pictures.ShopShelfChests,
                Texts.ShopChestsLabel,
                [.. ChestProducts.Select(CreateChest).OfType<ShopItemProductView>()]);
        }

        // Room below the last row.
        _shelves.Add(new Node { Width = 10, Height = 46 });
        // Has to come last: it looks up the finished shelves, and the spacer just added ensures
        // that the column has a first child even if no shelf was filled.
        ShowGroup(_first);
    }

    // The shelves fill the screen but for the curtains beside them. A press there leaves the shop, as one beside a panel does.
    private TouchArea CreateCurtain(float left)
    {
        TouchArea curtain = new() { Place = (left, 0, CurtainWidth, Stage.Height - ListTop) };
        curtain.Clicked += () => Close();
        return curtain;
    }

    /// <summary>
    /// Falls back to the top of the list when the group has no shelf, for instance pets while the
    /// village level is too low.
    /// </summary>
    private void ShowGroup(TypeProduct group) =>
        _list.ScrollTo(_groups.TryGetValue(group, out var shelf) ? shelf : _shelves.Children[0]);

    /// <summary>
    /// Takes the group's products in the order of the config; without a config there are none, and
    /// Put adds no shelf.
    /// </summary>
    private void Fill(TypeProduct group, PictureId sign, TextKey name)
    {
        ProductInfo[] products =
            [.. (_configs.GetConfig<PurchasesConfig>()?.Products ?? []).Where(product => GroupOf(product.ProductId) == group)];
        // The best coin pack is simply the last one in the config, so the order there matters.
        // With four coin packs, three share a row and the fourth gets its own below. It is picked
        // before CreateItem drops anything, so if the last pack has no value, no other takes its
        // place.
        var best = group == TypeProduct.Gold ? products.LastOrDefault() : null;
        Put(group, sign, name, [.. products.Select(product => CreateItem(product, isBest: product == best)).OfType<ShopItemProductView>()]);
    }

    private void Put(TypeProduct group, PictureId sign, TextKey name, ShopItemProductView[] items)
    {
        if (items.Length == 0)
        {
            return;
        }

        _shelves.Add(_groups[group] = new NewShopGroupView(sign, name, items));
    }

    /// <summary>
    /// Matches by the start of the id, ignoring case: "chest_1" begins with "Chest". An id that
    /// fits no name gives the enum's zero value, as Array.Find returns the default.
    /// </summary>
    private static TypeProduct GroupOf(string productId) =>
        Array.Find(Enum.GetValues<TypeProduct>(), group => productId.StartsWith(group.ToString(), StringComparison.OrdinalIgnoreCase));

    private ShopItemProductView? CreateItem(ProductInfo product, bool isBest)
    {
        string id = product.ProductId;
        // For goods, the value from DynamicProducts is the amount, and it replaces the one in the
        // config before the goods are worked out.
        if (FindValue(id) is not { } value || ProductCatalog.GoodsOf(product with { Amount = value }) is not { } goods)
        {
            return null;
        }

        var item = isBest ? ShopItemProductView.Best(goods) : ShopItemProductView.Of(goods);
        // The price arrives through this callback, which may come after the item is built;
        // Lifetime ends it with the window.
        _purchases.FollowPrice(id, price => item.Price = price).AddTo(Lifetime);
        item.Button.Clicked += () => Buy(id, goods.Type).Forget();
        return item;
    }

    /// <summary>
    /// Here the value from DynamicProducts is the price in coins, not an amount as in CreateItem.
    /// </summary>
    private ShopItemProductView? CreateChest(ZChestProduct product)
    {
        string id = product.ProductId;
        if (FindValue(id) is not { } price || RewardItem.Chest(id) is not { } chest)
        {
            return null;
        }

        string priceText = StringFormatHelper.ConvertValueToSuffixedFormat(price, LongestPrice, 2);
        var item = ShopItemProductView.Of(chest, product.Description, priceText);
        item.Button.Clicked += () => BuyChest(id, price).Forget();
        // Follows the balance while the shop is open; coins equal to the price are enough. The
        // button only looks disabled, so that a press can still lead to the coin shelf through
        // BuyChest.
        _player.MoneyAmount.Subscribe(coins => item.IsWithinReach = coins >= price).AddTo(Lifetime);
        return item;
    }

    /// <summary>
    /// A missing key is logged and gives null, which leaves that one product out and the rest of
    /// the shelf intact.
    /// </summary>
    private long? FindValue(string id)
    {
        if (_iapModel.DynamicProducts.TryGetValue(id, out var product))
        {
            return product.Value;
        }

        _log.Info($"The key {id} was not present in the dictionary.");
        return null;
    }

    private async Task Buy(string id, ResourceType goods)
    {
        // The player can neither leave nor buy anything else until the purchase is over.
        using var purchase = Hold();
        _analytics.LogAppEvent(AnalyticsAppEvent.ShopBuyButtonOnClick, ("id", id));
        // Experience has no case of its own and goes out as PetExp with whatever else isn't
        // listed.
        await _iapController.Buy(id, Placement, goods switch
        {
            ResourceType.Coins => InAppType.Coins,
            ResourceType.Energy => InAppType.Energy,
            ResourceType.Food => InAppType.Food,
            _ => InAppType.PetExp,
        });
    }

    private async Task BuyChest(string id, long price)
    {
        // Checked before Hold, so that a player who is short of coins is taken to the coin shelf
        // and can go on using the shop at once.
        if (!_sync.Covers(_player.MoneyAmount, price))
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.ShopSwitchTypeProducts, ("type", "gold"));
            ShowGroup(TypeProduct.Gold);
            return;
        }

        using var purchase = Hold();
        // Finishes only when the player has seen what was in the chest or the server has refused,
        // so the hold lasts that long too.
        await _chestPurchase.Value.Buy(id, price);
    }

    /// <summary>A chest that is sold for coins.</summary>
    private sealed record ZChestProduct(string ProductId, TextKey Description);
}
