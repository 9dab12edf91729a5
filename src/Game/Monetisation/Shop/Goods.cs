using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>How the shop and its offers write goods.</summary>
public static class Goods
{
    /// <summary>Amounts below this are written with all their digits.</summary>
    private const long ShortFrom = 100_000;

    /// <summary>The amount, short enough for a small plate.</summary>
    public static string TextOf(RewardItem goods) => StringFormatHelper.ConvertValueToSuffixedFormat(goods.Amount, ShortFrom, 2);

    /// <summary>
    /// What stands beside the amount below a picture of the goods; {0} is <see cref="TextOf"/>. Coins and energy need no word.
    /// </summary>
    public static TextKey UnitOf(ResourceType type) => type switch
    {
        ResourceType.Food => Texts.ShopFoodUnitLabel,
        ResourceType.Experience => Texts.ShopExperienceUnitLabel,
        _ => Texts.EmptyTextFieldParam1,
    };

    /// <summary>The amount with its unit, such as "60M coins"; {0} is <see cref="TextOf"/>.</summary>
    public static TextKey NameOf(ResourceType type) => type switch
    {
        ResourceType.Coins => Texts.OfferCoinsLabel,
        ResourceType.Energy => Texts.OfferEnergyLabel,
        ResourceType.Food => Texts.ShopFoodLabel,
        ResourceType.Experience => Texts.ShopExperienceLabel,
        _ => type.GetResourceName(),
    };
}
