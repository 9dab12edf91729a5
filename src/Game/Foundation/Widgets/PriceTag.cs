using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A price on a button: what is paid with and how much of it, as one pair in the middle.</summary>
public sealed class PriceTag : Row
{
    private static readonly Color ShortColor = new(0xFF, 0xC9, 0xBB);

    private readonly Picture _money;
    private readonly Label _price;

    /// <param name="money">What is paid with.</param>
    /// <param name="price">The sum.</param>
    /// <param name="size">The height of its digits.</param>
    public PriceTag(PictureId money, string price, float size)
    {
        Spacing = 8;
        Children = [_money = new Picture(money), _price = new Label(price) { Font = Fonts.Counter }];
        DigitSize = size;
    }

    public string Price
    {
        set => _price.Text = value;
    }

    public float DigitSize
    {
        set
        {
            _price.FontSize = value;
            _money.Size = new Vector2(value * (_money.Id == Pictures.ShopPlayMoney ? 1.3f : 1.2f));
        }
    }

    /// <summary>Whether the player has the coins; otherwise the price turns pale, everywhere in the same way.</summary>
    public bool IsWithinReach
    {
        set => (_money.Id, _price.Color) = value ? (Pictures.IconCoin, (Color?)null) : (Pictures.IconCoinShort, ShortColor);
    }
}
