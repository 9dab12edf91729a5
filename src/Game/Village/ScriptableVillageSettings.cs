using System.Diagnostics.CodeAnalysis;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Content;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>The catalogue of all villages that the game can draw.</summary>
public sealed class ScriptableVillageSettings(Log log)
{
    private readonly OrderedDictionary<HouseSkin, VillageSettingsRecord> _villages =
        new(LevelSkins.All.Select((skin, number) => KeyValuePair.Create(skin, new VillageSettingsRecord(skin, number))));

    public IReadOnlyList<VillageSettingsRecord> Villages => _villages.Values;

    /// <summary>The symbol for each kind of visit in lists of visits.</summary>
    public IReadOnlyDictionary<InteractionType, PictureId> InteractionTypePairs { get; } = new Dictionary<InteractionType, PictureId>
    {
        [InteractionType.AttackSuccessful] = Pictures.SymbolAttack,
        [InteractionType.AttackFailed] = Pictures.SymbolShield,
        [InteractionType.Raid] = Pictures.SymbolRaid,
    };

    /// <summary>The village of this architecture. One that nobody has drawn looks like the first one.</summary>
    /// <param name="skin">The name of a <see cref="HouseSkin"/>.</param>
    public VillageSettingsRecord Find(string skin)
    {
        if (Enum.TryParse(skin, out HouseSkin people) && TryGetVillageBySkin(people, out var record))
        {
            return record;
        }

        log.Error("_villageSettings.Villages.TryGetValue returned false");
        return Villages[0];
    }

    public bool TryGetVillageBySkin(HouseSkin skin, [NotNullWhen(true)] out VillageSettingsRecord? record)
    {
        if (_villages.TryGetValue(skin, out record))
        {
            return true;
        }

        log.Error($"[ScriptableVillageSettings]: Village {skin} NOT found!");
        return false;
    }
}
