using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>How the shop and its offers show goods: the more there is of them, the larger the heap.</summary>
public static class Goods
{
    /// <summary>Amounts below these are written with all their digits.</summary>
    private const long ShortFrom = 10_000, ShortExperienceFrom = 1_000;

    public static PictureId PictureOf(RewardItem goods) => goods.Type switch
    {
        ResourceType.Coins => Pack("coins", goods),
        ResourceType.Energy => Pack("energy", goods),
        ResourceType.Food => Pack("food", goods),
        ResourceType.Experience => Pack("experience", goods),
        _ => RewardItemView.PictureOf(goods.Type),
    };

    /// <summary>Their amount on a small plate.</summary>
    public static string TextOf(RewardItem goods) => StringFormatHelper
        .ConvertValueToSuffixedFormat(goods.Amount, goods.Type == ResourceType.Experience ? ShortExperienceFrom : ShortFrom, 2).ToUpperInvariant();

    /// <summary>The same, where only the picture says what it is: treats are counted in pieces.</summary>
    public static string CountOf(RewardItem goods) => goods.Type == ResourceType.Food ? "x" + TextOf(goods) : TextOf(goods);

    /// <summary>The amount with its unit, such as "60M coins"; {0} is <see cref="TextOf"/>.</summary>
    public static TextKey NameOf(ResourceType type) => type switch
    {
        ResourceType.Coins => Texts.OfferCoinsLabel,
        ResourceType.Energy => Texts.OfferEnergyLabel,
        ResourceType.Food => Texts.ShopFoodLabel,
        ResourceType.Experience => Texts.ShopExperienceLabel,
        _ => RewardItemView.NameOf(type),
    };

    private static PictureId Pack(string name, RewardItem goods) => new($"shop/{name}-{ProductCatalog.SizeOf(goods)}");
}
