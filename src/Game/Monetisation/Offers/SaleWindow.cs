/*
 * Builds the window in which an offer is bought and keeps it up to date while it is open. The
 * constructor lays out the fixed parts; Created then adds the goods and subscribes to the price,
 * the countdown and the end of the offer, all bound to the window's lifetime. The button starts
 * Buy, which goes through the store controller and, on success, reports the purchase and closes
 * the window.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>A pack that can be had for a while. All offers have this window, each with a picture and colours of its own.</summary>
public sealed class SaleWindow : HeaderWindow<SaleWindow>, IWindowAnalytics
{
    private const string Placement = "special_offer";
    private const string FirstPack = "first_time_sale_pack";
    private const float GoodsHeight = 326;
    private const float OtherGoodsHeight = 262;
    private const float PriceSize = 84;
    private const float HopApart = 0.08f;

    /// <summary>How wide all plates are together at most. If there are too many, the whole row is drawn smaller.</summary>
    private const float WidestGoods = 828;

    /// <summary>The widths of the plates for one, two, three and four things. The first thing is the main one.</summary>
    private static readonly (float Main, float Others, float Spacing)[] GoodsWidths =
        [(420, 0, 0), (420, 320, 30), (312, 240, 18), (234, 190, 18)];

    private static readonly ButtonStyle BuyStyle =
        Buttons.Green with { Normal = Pictures.ButtonBuy, Pressed = Pictures.ButtonBuyPressed, Unit = 1.375f };

    private readonly Offer _offer;
    private readonly OfferLook _look;
    private readonly string _productId;
    private readonly Label _timerText = new("") { Font = Fonts.Counter, FontSize = 42, Place = (80, 12, 196, 60) };
    private readonly Button _buy;
    [Inject] private readonly IIAPController _iapController = null!;
    [Inject] private readonly ZPurchases _purchases = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// True while a purchase is under way, so that a second press can't start another one.
    /// </summary>
    private bool _waitForPurchase;

    /// <summary>
    /// The product to buy is the offer's own store pack if it names one, otherwise the pack of the
    /// look. Price, purchase and reports all use this id.
    /// </summary>
    public SaleWindow(Offer offer, OfferLook look)
        : base(look.Theme, look.Name, height: 980, panel: Pictures.WindowStall, heading: Pictures.WindowAwning, isWide: true)
    {
        (_offer, _look, _productId) = (offer, look, offer.TryGetStorePackId(out string? pack) ? pack : look.Pack);
        Panel.Children =
        [
            new Picture(Pictures.OfferTime) { Place = (330, 126, 300, 84), Children = [_timerText] },
            new Label(look.Text) { Font = Fonts.Body, FontSize = 36, Wraps = true, Place = (70, 218, 820, 96) },
            _buy = new Button(BuyStyle) { Place = (230, 666, 500, 176), Pressed = () => Buy().Forget() },
            new Label(Texts.ShopMoneyLabel) { Font = Fonts.Heading, FontSize = 36, Place = (70, 852, 820, 52) },
        ];
    }

    public override string WindowId => _look.WindowId;

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, _look.IsQuick ? 0.3f : 0.5f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    protected override Ease ExitEase => _look.IsQuick ? Ease.QuadOut : Ease.QuadIn;

    protected override float FadeTime => _look.IsQuick ? 0 : 0.3f;

    protected override bool IsOpenAtOnce => _look.IsQuick;

    protected override void Created()
    {
        base.Created();
        var price = _buy.Face.Add(new PriceTag(Pictures.ShopPlayMoney, "", PriceSize));
        // The tag starts without text and is filled whenever the store passes on a price.
        _purchases.FollowPrice(_productId, text => price.Price = text).AddTo(Lifetime);
        ShowGoods();
        _offer.TimeLeft.Subscribe(left => _timerText.Text = StringFormatHelper.ConvertTimeToCountdown(left)).AddTo(Lifetime);
        // Subscribing delivers the current state too, so an offer that has ended before this point
        // closes its window right away.
        _offer.IsOpened.Where(static isOpened => !isOpened).Subscribe(_ => Close()).AddTo(Lifetime);
        _audio.PlaySound(Sounds.OfferOpens);
        // The showing is reported when the window becomes active, not when it is created.
        ActivatableStateChangedEvent += ReportOpening;
    }

    protected override void OnCloseClick()
    {
        // Presses are ignored while the window isn't active, so they can't close it a second time.
        if (this.IsActive)
        {
            Close();
        }
    }

    protected override void OnBlendClick() => OnCloseClick();

    private void ReportOpening(IActivatable window, ActivatableState state)
    {
        if (state != ActivatableState.Active)
        {
            return;
        }

        if (_look.Pack == FirstPack)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartPlayerBuyFirstTimerPack);
        }

        _analytics.LogAppEvent(AnalyticsAppEvent.OfferShowed, ("inapp_id", _productId));
    }

    /// <summary>
    /// Lays the goods out in a row with the main one first and larger, and shrinks the row if it
    /// would be too wide.
    /// </summary>
    private void ShowGoods()
    {
        // Empty amounts get no plate. Sorting by type decides which thing comes first and so gets
        // the main plate.
        RewardItem[] goods =
            [.. _offer.GetRewardResources().ToGoods().Where(static item => item.Amount > 0).OrderBy(static item => item.Type)];
        // The count is clamped to the table: no goods use the widths for one, and five or more use
        // those for four.
        var (main, others, spacing) = GoodsWidths[Math.Clamp(goods.Length, 1, GoodsWidths.Length) - 1];
        // Three goods need 312 + 2 * (240 + 18) = 828 and just fit. Four need 234 + 3 * (190 + 18)
        // = 858, so the row is drawn at 828 / 858, about 0.97.
        float all = main + ((goods.Length - 1) * (others + spacing));
        Row row = new()
        {
            Spacing = spacing, Across = 1,
            Place = (0, 316, PanelWidth, GoodsHeight), Scale = Math.Min(1, WidestGoods / all),
        };
        foreach (var (i, item) in goods.Index())
        {
            var (width, height) = i == 0 ? (main, GoodsHeight) : (others, OtherGoodsHeight);
            var plate = row.Add(new RewardItemView(item, width, height, GoodsPictures.Of(item), isShort: true) { Scale = 0 });
            // The plates pop up one after the other: the first after 0.14 seconds, the second
            // after 0.22, the third after 0.30.
            plate.ScaleTo(1, 0.3f, from: 0.4f).SetEase(Ease.BackOut).SetDelay(0.14f + (i * HopApart)).OwnedBy(plate).SetRealTime();
        }

        Panel.Add(row);
    }

    /// <summary>
    /// Buys the product once per press; the button's handler doesn't wait for it.
    /// </summary>
    private async Task Buy()
    {
        if (_waitForPurchase || !this.IsActive)
        {
            return;
        }

        _waitForPurchase = true;
        // With another result than success the window stays open and the flag is cleared below, so
        // the player can press again.
        if (await _iapController.Buy(_productId, Placement, InAppType.Offer) == Store.Result.Succes)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OfferPurchased, ("inapp_id", _productId));
            if (_look.Pack == FirstPack)
            {
                _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerBuyFirstTimerPack);
            }

            Close();
        }
        else
        {
            _log.Error($"{_productId}: Purchase fault");
        }

        _waitForPurchase = false;
    }
}
