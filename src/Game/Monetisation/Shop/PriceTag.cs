using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>A price on a button: what is paid with and how much of it, as one pair in the middle.</summary>
public sealed class PriceTag : Row
{
    /// <param name="money">What is paid with.</param>
    /// <param name="price">The sum.</param>
    /// <param name="size">The height of its digits.</param>
    public PriceTag(PictureId money, string price, float size)
    {
        float icon = size * (money == Pictures.ShopPlayMoney ? 1.3f : 1.2f);
        Spacing = 8;
        Children = [new Picture(money) { Width = icon, Height = icon }, new Label(price) { Font = Fonts.Counter, FontSize = size }];
    }
}
