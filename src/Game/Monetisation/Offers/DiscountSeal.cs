using System.Globalization;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>Says how much less something costs than usual.</summary>
public sealed class DiscountSeal : Picture
{
    /// <param name="saved">The share of the usual price that is saved. With 0 the seal is hidden.</param>
    public DiscountSeal(double saved)
        : base(Pictures.ShopSale)
    {
        string share = string.Create(CultureInfo.InvariantCulture, $"-{saved * 100:0}%");
        (Rotation, Enabled) = (10, saved > 0);
        Children = [new Label(share) { Font = Fonts.Counter, FontSize = 66, Place = (32, 70, 166, 88) }];
    }
}
