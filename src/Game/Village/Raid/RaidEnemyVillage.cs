using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Raid;

/// <summary>A village to dig in, and what lies in its ground.</summary>
public sealed class RaidEnemyVillage : EnemyVillage
{
    private readonly long _additionalCoins;
    private readonly long _clearCoins;

    public RaidEnemyVillage(PlayerRaidResponse raid)
    {
        (AvailableDigs, IsPetAvailable, Pits, Multiplier) = (raid.availableDigs, raid.isPetAvailable, raid.pits, raid.multiplier);
        (_additionalCoins, _clearCoins) = (raid.additionalCoins, raid.clearCoins);
    }

    /// <summary>How often the player can still dig.</summary>
    public int AvailableDigs { get; set; }

    /// <summary>A pet digs once more after the player.</summary>
    public bool IsPetAvailable { get; }

    /// <summary>What lies in the ground, in the order in which it is found, whichever pit is dug up.</summary>
    public IReadOnlyList<PitParameters> Pits { get; }

    /// <summary>The coins that the pet digs up. The panel at the end shows them as a sum of their own.</summary>
    public long AdditionalCoins => _additionalCoins * Multiplier;

    public long ClearCoins => _clearCoins * Multiplier;
}
