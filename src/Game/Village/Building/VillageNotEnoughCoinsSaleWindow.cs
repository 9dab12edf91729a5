/*
 * Asks the server for a coin offer for one building and fills the window by the answer. Created
 * sends the request, and Enter waits for it before the panel comes in, with a spinner shown
 * meanwhile. An offer with coins and a known price gets a buy button; any other answer gets the
 * missing amount and a button to the reels. No answer at all closes the window after a second.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>
/// Sells the coins that are missing for a building, as many as the server offers. If there is nothing to buy, it tells how many are
/// missing, and leads to the reels.
/// </summary>
public sealed class VillageNotEnoughCoinsSaleWindow : PanelWindow<VillageNotEnoughCoinsSaleWindow>
{
    private const float PanelHeight = 970;
    private const float PriceSize = 80;
    private const float TimeWithoutAnswer = 1;
    private const string PackId = "not_enough_coins";
    private const string Placement = "in-game_village_upgrade";

    private static readonly ButtonStyle BuyStyle =
        Buttons.Green with { Normal = Pictures.ButtonBuy, Pressed = Pictures.ButtonBuyPressed, Unit = 1.312f };

    private readonly HouseBonus _building;
    private readonly Label _text = new(Texts.ShopNotEnoughText)
    {
        Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (90, 122, 780, 116),
    };

    private readonly ImageSpinnerController _spinner = new() { Size = new Vector2(180) };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ZPurchases _purchases = null!;
    [Inject] private readonly Live<IIAPController> _iapController = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;
    [Inject] private readonly Log _log = null!;
    /// <summary>
    /// Set in Created and awaited in EnterWithOffer, so Created has to run first.
    /// </summary>
    private Task<ActualCoinsResponse?> _offer = null!;

    public VillageNotEnoughCoinsSaleWindow(HouseBonus building)
        : base(PanelHeight, Texts.ShopNotEnoughTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowStall)
    {
        _building = building;
        Panel.Place = (60, 500, PanelWidth, PanelHeight);
        Panel.Children = [_text, new Picture(Pictures.PoseRaccoonAdding) { Place = (600, 292, 298, 305) }];
        // The spinner hangs on Dim and not on Panel, because the panel has not entered yet while
        // the answer is awaited.
        Dim.Add(_spinner);
    }

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    protected override void Created()
    {
        base.Created();
        _offer = _restService.Get(new HouseActualCoinsRequest(PackId, _building));
    }

    /// <summary>
    /// Holds back the base entrance until the offer is known. EnterWithOffer calls it at its end,
    /// and leaves it out if there is no answer or the window is no longer active.
    /// </summary>
    protected override void Enter() => EnterWithOffer().Forget();

    private async Task EnterWithOffer()
    {
        if (await _offer is not { } offer)
        {
            _ = Motions.Wait(TimeWithoutAnswer, () => Close()).OwnedBy(this);
            return;
        }

        // The player may have left meanwhile.
        if (!this.IsActiveOrActivated)
        {
            return;
        }

        // Both are needed for a sale: an offer of zero coins, or a product for which no price is
        // found, leads to the other branch.
        if (offer.coins > 0 && _purchases.GetLocalizedPrice(offer.productId) is { } price)
        {
            Show(offer, price);
        }
        else
        {
            // Worked out when the answer is in, from the balance of that moment. A price of 5000
            // and a balance of 3200 give 1800; a balance above the price gives 0 instead of a
            // negative number.
            long missing = Math.Max(0, _village.HouseModels[_building].Price - _player.MoneyAmount.CurrentValue);
            Panel.Children =
            [
                PlateOf(missing),
                new Button(Buttons.Green.Large(), Texts.SlotSpin) { Place = (260, 690, 440, 140), Pressed = GoToSlotMachine },
            ];
        }

        // The spinner goes with the next change of the window's state, not with the answer itself.
        // The handler is added before the entrance begins, so that it catches a change made by it.
        ActivatableStateChangedEvent += (_, _) => _spinner.Destroy();
        AppearWhole(() => base.Enter());
    }

    private void Show(ActualCoinsResponse offer, string price)
    {
        _text.SetKey(Texts.ShopNotEnoughOfferText);
        Button buy = new(BuyStyle, new PriceTag(Pictures.ShopPlayMoney, price, PriceSize)) { Place = (250, 672, 460, 168) };
        buy.Clicked += () => Buy(buy, offer).Forget();
        Panel.Children =
        [
            PlateOf(offer.coins, sign: "+"),
            buy,
            new Label(Texts.ShopMoneyLabel) { Font = Fonts.Heading, FontSize = 34, Place = (90, 846, 780, 48) },
        ];
    }

    /// <summary>
    /// Draws the amount as a plate of coins. The offer passes "+" as its sign, while the missing
    /// amount goes without one.
    /// </summary>
    private static RewardItemView PlateOf(long coins, string sign = "")
    {
        RewardItem goods = new(ResourceType.Coins, coins);
        return new RewardItemView(goods, 480, 386, GoodsPictures.LargeOf(goods)) { Place = (118, 260, 480, 386), Sign = sign };
    }

    private async Task Buy(Button buy, ActualCoinsResponse offer)
    {
        // Locked before the wait, so that a second press cannot start another purchase while the
        // first is running.
        buy.Interactable = false;
        // The amount goes along as AddCoin, and the balance is not changed here. A result other
        // than success is logged, and the window closes either way.
        if (await _iapController.Value.Buy(offer.productId, Placement, InAppType.Coins, new(AddCoin: offer.coins))
            != Monetisation.Store.Result.Succes)
        {
            _log.Error("VillageNotEnoughCoins: Purchase fault");
        }

        Close();
    }

    private void GoToSlotMachine()
    {
        Close();
        _screens.Value.MoveToSectorByName(ChunksSettings.SlotGame);
    }
}
