using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>One thing that a gift holds, and how much of it.</summary>
public sealed class RewardItemView : Node
{
    private static readonly Dictionary<ResourceType, (PictureId Picture, TextKey Name)> Looks = new()
    {
        [ResourceType.Coins] = (Pictures.IconCoinPile, Texts.CommonResourceTypeCoins),
        [ResourceType.Energy] = (Pictures.IconEnergy, Texts.CommonResourceTypeEnergy),
        [ResourceType.Food] = (Pictures.ResourceFood, Texts.CommonResourceTypeFood),
        [ResourceType.Experience] = (Pictures.ResourceExperience, Texts.CommonResourceTypeExperience),
        [ResourceType.Rating] = (Pictures.IconTrophy, Texts.CommonResourceTypeRating),
        [ResourceType.WoodenChest] = (Pictures.ResourceWoodenChest, Texts.CommonResourceTypeWooden),
        [ResourceType.SilverChest] = (Pictures.ResourceSilverChest, Texts.CommonResourceTypeSilver),
        [ResourceType.GoldenChest] = (Pictures.ResourceGoldenChest, Texts.CommonResourceTypeGolden),
    };

    public RewardItemView(ResourceType type, long amount)
    {
        (Width, Height) = (226, 250);
        Children =
        [
            new Picture(Pictures.WindowInset) { Anchor = Anchor.Stretch },
            new Picture(Looks[type].Picture) { Place = (43, 24, 140, 140) },
            new Label(StringFormatHelper.ConvertValueToThousedFormat(amount)) { Font = Fonts.Sum, Place = (14, 172, 198, 60) },
        ];
    }

    /// <summary>What the thing is called.</summary>
    public static TextKey NameOf(ResourceType type) => Looks[type].Name;
}
