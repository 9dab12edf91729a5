using System.Globalization;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>A sum that the player can have, on a row of its own with its picture.</summary>
public sealed class SumRow : Picture
{
    public SumRow(RewardItem reward)
        : base(Pictures.WindowRow)
    {
        Size = new Vector2(290, 150);
        Children =
        [
            new Picture(RewardItemView.PictureOf(reward.Type)) { Place = (20, 12, 124, 124) },
            new Label(reward.Amount.ToString(CultureInfo.InvariantCulture))
            {
                Font = Fonts.Heading, FontSize = 70, Place = (144, 26, 126, 96),
            },
        ];
    }
}
