/*
 * Puts a purchase to the player as a receipt with a picture, a name, a price and two buttons, and
 * reports the choice through an event. The constructor builds the whole tree, with Describe
 * choosing the picture and the name, and Created fades it in. Both buttons end in Answer, where
 * only the first press counts. Whoever shows the node must subscribe to Answered before a button
 * can be pressed, as the event isn't repeated.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>
/// Shows what is bought and for how much, and that nobody takes real money for it. It lies over the whole game, as a store does.
/// </summary>
public sealed class Till : Node
{
    /// <summary>Above the overlay that waits for the store, and below the windows that tell of a failure.</summary>
    public const int StoreOrder = 20_000;

    private const float FadeTime = 0.2f;

    private readonly Node _receipt;
    private bool _isAnswered;

    public Till(ProductInfo product, string price)
    {
        (Anchor, Order, TakesTouch) = (Anchor.Stretch, StoreOrder, true);
        Button no = new(Buttons.Red.Large(), Texts.CommonNo) { Place = (130, 1380, 380, 140), Pressed = () => Answer(false) };
        Button buy = new(
            Buttons.Green,
            new Row
            {
                Spacing = 14,
                Children =
                [
                    new Picture(Pictures.ShopPlayMoney) { Width = 84, Height = 84 },
                    new Label(Texts.StoreBuy) { Font = Fonts.MainButton, FontSize = 56 },
                ],
            })
        {
            Place = (570, 1380, 380, 140), Pressed = () => Answer(true),
        };
        var (picture, name) = Describe(product);
        picture.Place = (206, 866, 190, 190);
        (name.Font, name.FontSize, name.Align, name.Place) = (Fonts.Heading, 60, TextAlign.Left, (430, 906, 460, 120));
        name.Wraps = true;
        Children =
        [
            Glory.None.CreateSky(),
            _receipt = new Node
            {
                Anchor = Anchor.Stretch,
                Children =
                [
                    new Picture(Pictures.ShopConfirm) { Place = (110, 330, 860, 1010) },
                    picture,
                    name,
                    new Label(Texts.StorePriceLabel) { Font = Fonts.Heading, Align = TextAlign.Left, Place = (206, 1110, 300, 70) },
                    new Label(price) { Font = Fonts.Sum, FontSize = 64, Align = TextAlign.Right, Place = (574, 1098, 300, 90) },
                    new Label(Texts.ShopMoneyLabel) { Font = Fonts.Heading, FontSize = 38, Place = (190, 1204, 700, 60) },
                    no,
                    buy,
                ],
            },
        ];
    }

    /// <summary>Raised once, with true if the player has bought.</summary>
    public event Action<bool>? Answered;

    protected override void Created()
    {
        // The fade covers the whole node, while the growth from 0.7 to full size is for the
        // receipt alone and lasts a little longer, 0.3 against 0.2.
        this.FadeTo(1, FadeTime, from: 0).OwnedBy(this).SetRealTime();
        _receipt.ScaleTo(1, 0.3f, from: 0.7f).SetEase(Ease.BackOut).OwnedBy(this).SetRealTime();
    }

    /// <summary>
    /// The first match wins: goods from the catalogue, then an offer with this product id, and last
    /// the play money picture with the bare product id, so that an unknown product still gets a
    /// picture and a name.
    /// </summary>
    private static (Picture Picture, Label Name) Describe(ProductInfo product) =>
        ProductCatalog.GoodsOf(product) is { } goods
            ? (new Picture(GoodsPictures.Of(goods)), new Label(Goods.NameOf(goods.Type), Goods.TextOf(goods)))
        : OfferLook.Find(product.ProductId) is { } offer ? (new Picture(offer.Icon), new Label(offer.Name))
        : (new Picture(Pictures.ShopPlayMoney), new Label(product.ProductId));

    private void Answer(bool isBought)
    {
        if (_isAnswered)
        {
            return;
        }

        // Set before anything else, so that a second press, or a handler that leads back here,
        // finds the answer given.
        _isAnswered = true;
        Touchable = false;
        this.FadeTo(0, FadeTime).OwnedBy(this).SetRealTime().OnComplete(Destroy);
        // Runs when the fade has only begun, so a handler must not take the node as gone.
        Answered?.Invoke(isBought);
    }
}
