using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Content;

/// <summary>What the skin of a level is made of.</summary>
public sealed record SkinAssetsRecord(string Skin, AssetReference SkinAsset, IReadOnlyList<StringAssetReferencePair> AtlasAssets);

/// <summary>Tells which content belongs to the skins that levels have.</summary>
public interface ILevelSkins
{
    /// <summary>The content of the slot machine.</summary>
    SkinAssetsRecord? GetSkinAssetsRecord(string skin);

    SkinAssetsRecord? GetVillage(HouseSkin skin);
}

/// <summary>Twenty peoples, each with an atlas of its own, and one slot machine for all.</summary>
public sealed class LevelSkins(Log log) : ILevelSkins
{
    private static readonly HouseSkin[] Villages =
    [
        HouseSkin.Default, HouseSkin.Farmer, HouseSkin.Greece, HouseSkin.Maya, HouseSkin.China,
        HouseSkin.Sea, HouseSkin.Tibet, HouseSkin.Pirate, HouseSkin.Mesopotamia, HouseSkin.Indonesia,
        HouseSkin.Switzerland, HouseSkin.Slavic, HouseSkin.Florence, HouseSkin.Gothic, HouseSkin.MountainForge,
        HouseSkin.Vikings, HouseSkin.CandyCity, HouseSkin.Boggy, HouseSkin.Veles, HouseSkin.DriftingCity,
    ];

    public static IReadOnlyList<HouseSkin> All => Villages;

    public SkinAssetsRecord? GetSkinAssetsRecord(string skin) =>
        Enum.TryParse(skin, out HouseSkin village) && Villages.Contains(village) ? Record(skin, "slot") : null;

    public SkinAssetsRecord? GetVillage(HouseSkin skin)
    {
        int number = Array.IndexOf(Villages, skin) + 1;
        if (number > 0)
        {
            return Record(skin.ToString(), string.Create(CultureInfo.InvariantCulture, $"village-{number}"));
        }

        log.Error($"[ScriptableVillageSettings]: Village {skin} NOT found!");
        return null;
    }

    private static SkinAssetsRecord Record(string skin, string atlas) =>
        new(skin, new AssetReference(atlas), [new StringAssetReferencePair(atlas)]);
}
