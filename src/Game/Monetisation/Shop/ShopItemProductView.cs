/*
 * Builds the tiles that NewShopGroupView lines up, each with a height fixed by its kind and a
 * width left to the shelf. Both Of methods go through Create, whose parts stretch with the tile,
 * while Best has a wide layout of its own. NewShopWindow subscribes to Button and afterwards
 * passes in the price, or for chests whether the coins suffice.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Something on a shelf, with its price on a button. The shelf sets its width.</summary>
public sealed class ShopItemProductView : Node
{
    /// <summary>
    /// A shelf moves down by the height of the first item in a row, so items that share a row need
    /// the same height.
    /// </summary>
    private const float GoodsHeight = 380;
    private const float ChestHeight = 440;
    private const float BestHeight = 360;
    private const float PriceSize = 44;
    private const float BestPriceSize = 60;

    private static readonly ButtonStyle Money =
        Buttons.Green with { Normal = Pictures.ButtonBuy, Pressed = Pictures.ButtonBuyPressed, Unit = 0.7f };

    /// <summary>
    /// Has a Disabled picture because chests are the items whose IsWithinReach is set.
    /// </summary>
    private static readonly ButtonStyle Coins = Buttons.Green with { Disabled = Pictures.ButtonShort, Unit = 0.7f };

    private static readonly FontStyle BestSum =
        Fonts.Spin with { Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    /// <summary>
    /// The same tag that sits inside the button, so a change here shows on it.
    /// </summary>
    private readonly PriceTag _price;

    /// <summary>
    /// The button comes last among the children, so it lies over the card and the pictures.
    /// </summary>
    private ShopItemProductView(float height, PriceTag price, Button buy, params Node[] content) =>
        (Height, _price, Button, Children) = (height, price, buy, [.. content, buy]);

    public Button Button { get; }

    /// <summary>Whether it gives most for its price, and so has a row for itself.</summary>
    public bool IsBest { get; private init; }

    public string Price
    {
        set => _price.Price = value;
    }

    /// <summary>Whether the player has the coins for it.</summary>
    public bool IsWithinReach
    {
        // Changes only the look; the button still takes presses, and the window decides what a
        // press does.
        set => (_price.IsWithinReach, Button.LooksDisabled) = (value, !value);
    }

    /// <summary>Goods for money.</summary>
    public static ShopItemProductView Of(RewardItem goods) => Create(
        GoodsHeight,
        GoodsPictures.Of(goods),
        new Label(Goods.UnitOf(goods.Type), Goods.TextOf(goods))
        {
            Font = Fonts.Heading, FontSize = 42,
            Anchor = Anchor.StretchTop, Width = -84, Height = 52, Y = -234,
        },
        Money,
        new PriceTag(Pictures.ShopPlayMoney, "", PriceSize));

    /// <summary>A chest for coins.</summary>
    public static ShopItemProductView Of(RewardItem chest, TextKey description, string price) => Create(
        ChestHeight,
        RewardItemView.PictureOf(chest.Type),
        new Label(description)
        {
            Font = Fonts.Heading, FontSize = 31, Wraps = true,
            Anchor = Anchor.StretchTop, Width = -80, Height = 98, Y = -263,
        },
        Coins,
        new PriceTag(Pictures.IconCoin, price, PriceSize));

    /// <summary>The goods that give most for their price, as large as they deserve.</summary>
    public static ShopItemProductView Best(RewardItem goods)
    {
        PriceTag tag = new(Pictures.ShopPlayMoney, "", BestPriceSize);
        // Fixed places, made for the full row width of 948. Button, sum and sign share the middle
        // 670, for example 460 + 420 / 2. The picture and the sign stick out above the card by 20
        // and 18, which fits into the gap of 14 + 24 = 38 that the shelf leaves after a row.
        return new ShopItemProductView(
            BestHeight,
            tag,
            new Button(Money with { Unit = 0.9f }, tag) { Place = (460, 206, 420, 118) },
            new Picture(Pictures.ShopItemBest) { Anchor = Anchor.Stretch },
            new Picture(GoodsPictures.LargeOf(goods)) { Place = (40, -20, 340, 340) },
            new Label(Goods.TextOf(goods)) { Font = BestSum, Place = (440, 92, 460, 116) },
            new Picture(Pictures.ShopBestValue)
            {
                Place = (488, -18, 364, 120),
                Children = [new Label(Texts.ShopBestLabel) { Font = Fonts.CaptionOnPicture, FontSize = 38, Place = (98, 30, 214, 52) }],
            })
        {
            // Makes the shelf take it out of the rows of three and put it below them.
            IsBest = true,
        };
    }

    /// <summary>
    /// Negative widths are margins taken off the tile. Three in a row are 978 / 3 - 30 = 296 wide
    /// and get a button of 248; two are 459 wide and get one of 411.
    /// </summary>
    private static ShopItemProductView Create(float height, PictureId picture, Label text, ButtonStyle style, PriceTag price) => new(
        height,
        price,
        new Button(style, price) { Anchor = Anchor.StretchBottom, Width = -48, Height = 94, Y = 67 },
        new Picture(Pictures.ShopItem) { Anchor = Anchor.Stretch },
        new Picture(picture) { Anchor = Anchor.Top, Size = new Vector2(204), Y = -108 },
        text);
}
