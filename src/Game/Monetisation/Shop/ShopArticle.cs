/*
 * Lays out a shelf tile of fixed width: a card, a picture, a text and a buy button. The two Of
 * methods choose height, text and button style for goods or chests and hand them to the private
 * constructor, which places what both have in common. Handling the press is left to whoever
 * subscribes to Buy.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Something on a shelf, with its price to press.</summary>
public sealed class ShopArticle : Node
{
    public const float ArticleWidth = 296;
    public const float GoodsHeight = 380;
    public const float ChestHeight = 440;

    private const float PriceSize = 44;

    private static readonly ButtonStyle Money = Buttons.Green with { Normal = Pictures.ButtonBuy, Pressed = Pictures.ButtonBuyPressed, Unit = 0.7f };
    private static readonly ButtonStyle Coins = Buttons.Green with { Unit = 0.7f };

    private ShopArticle(float height, PictureId picture, Node text, Button buy)
    {
        (Width, Height, Buy) = (ArticleWidth, height, buy);
        // Measured from the bottom, so it fits both heights: 380 puts the button at 266 and 440 at
        // 326, each with 20 left below it. The sides match too, as 24 + 248 + 24 = 296.
        buy.Place = (24, height - 114, 248, 94);
        Children = [new Picture(Pictures.ShopItem) { Anchor = Anchor.Stretch }, new Picture(picture) { Place = (46, 6, 204, 204) }, text, buy];
    }

    public Button Buy { get; }

    /// <summary>Goods for money.</summary>
    public static ShopArticle Of(RewardItem goods, string price) => new(
        GoodsHeight,
        GoodsPictures.Of(goods),
        new Label(Goods.CountOf(goods)) { Font = Fonts.Heading, FontSize = 42, Place = (42, 208, 212, 52) },
        new Button(Money, new PriceTag(Pictures.ShopPlayMoney, price, PriceSize)));

    /// <summary>A chest for coins.</summary>
    public static ShopArticle Of(RewardItem chest, TextKey description, string price) => new(
        ChestHeight,
        RewardItemView.PictureOf(chest.Type),
        new Label(description) { Font = Fonts.Heading, FontSize = 31, Wraps = true, Place = (40, 214, 216, 98) },
        new Button(Coins, new PriceTag(Pictures.IconCoin, price, PriceSize)));
}
