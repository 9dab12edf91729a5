using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>How the shop and its offers write goods.</summary>
public static class Goods
{
    /// <summary>Amounts below these are written with all their digits.</summary>
    private const long ShortFrom = 10_000, ShortExperienceFrom = 1_000;

    /// <summary>The amount, short enough for a small plate.</summary>
    public static string TextOf(RewardItem goods) => StringFormatHelper
        .ConvertValueToSuffixedFormat(goods.Amount, goods.Type == ResourceType.Experience ? ShortExperienceFrom : ShortFrom, 2)
        .ToUpperInvariant();

    /// <summary>The same, where only a picture says what the goods are. Treats are counted in pieces, such as "x3".</summary>
    public static string CountOf(RewardItem goods) => goods.Type == ResourceType.Food ? "x" + TextOf(goods) : TextOf(goods);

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
