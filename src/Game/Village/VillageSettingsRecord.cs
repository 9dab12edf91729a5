using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>What a kind of building looks like when it is finished, and what is said about it.</summary>
public sealed record HouseBonusSpriteDescriptionPair(HouseBonus Bonus, PictureId BigSprite, TextKey Name, TextKey Description);

/// <summary>The architecture of one people: all pictures of its village.</summary>
public sealed class VillageSettingsRecord(HouseSkin skin, int number)
{
    /// <summary>The highest stage that any building reaches.</summary>
    public const int Stages = 5;

    /// <summary>The stages of all five buildings together.</summary>
    public const int AllStages = 5 * Stages;

    private readonly string _folder = string.Create(CultureInfo.InvariantCulture, $"village-{number + 1}");

    public HouseSkin LocationSkin => skin;

    public string LocationId => skin.ToString();

    /// <summary>The pictures, which have to be loaded before the village is shown.</summary>
    public AssetReference VillageAsset => new(_folder);

    public PictureId Ground => new(_folder + "/ground");

    /// <summary>Where its buildings stand.</summary>
    public VillagePlots Plots => VillagePlots.Of(_folder);

    /// <summary>The name of the village.</summary>
    public TextKey Name => new(string.Create(CultureInfo.InvariantCulture, $"village.name.{number}"));

    /// <summary>How many stages a building has; the plot without a building isn't one.</summary>
    public int GetBuildingAssetsCount(HouseBonus houseType) => NameOf(houseType).Length > 0 ? Stages : 0;

    /// <summary>The picture of a building at a stage, 0 being its plot; null if it has no such stage.</summary>
    public PictureId? GetAsset(HouseBonus houseType, int stage, bool isDamaged = false)
    {
        if (stage is < 0 or > Stages)
        {
            return null;
        }

        string damage = isDamaged && stage > 0 ? "-damaged" : "";
        return new PictureId(string.Create(CultureInfo.InvariantCulture, $"{_folder}/{NameOf(houseType)}-{stage}{damage}"));
    }

    public HouseBonusSpriteDescriptionPair Describe(HouseBonus houseType)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"building.{number}.{NameOf(houseType).Replace('-', '_')}");
        return new(houseType, GetAsset(houseType, Stages)!.Value, new TextKey(key + ".name"), new TextKey(key + ".text"));
    }

    private static string NameOf(HouseBonus houseType) => houseType switch
    {
        HouseBonus.TownHall => "town-hall",
        HouseBonus.Home => "home",
        HouseBonus.Marketplace => "market",
        HouseBonus.Statue => "statue",
        HouseBonus.Wall => "wall",
        _ => throw new NotSupportedException($"A village has no {houseType}."),
    };
}
