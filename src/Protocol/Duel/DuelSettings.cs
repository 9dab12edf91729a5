using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Duel;

/// <summary>The rules of a duel.</summary>
public sealed record DuelSettings : ISettings
{
    public static string Name => "duel";

    public int availableFromLevel { get; init; }
    public int duelCost { get; init; }

    /// <summary>Milliseconds.</summary>
    public long roundTime { get; init; }

    /// <summary>Milliseconds.</summary>
    public long sessionTime { get; init; }

    /// <summary>Milliseconds.</summary>
    public long searchingTime { get; init; }

    public int playerHp { get; init; }

    /// <summary>As a share of the price of the player's town hall.</summary>
    public float RestoreHPCost { get; init; }

    public int RestoreHPCount { get; init; }
    public int CatapultDamage { get; init; }
    public int RiderDamage { get; init; }
    public int WarriorDamage { get; init; }
    public int LampHeal { get; init; }

    /// <summary>As a share of the price of the player's town hall.</summary>
    public float GatesCompensation { get; init; }

    /// <summary>As a share of the price of the player's town hall.</summary>
    public float Money { get; init; }

    /// <summary>As a share of the price of the player's town hall.</summary>
    public float LampCompensation { get; init; }

    /// <summary>As a share of the price of the player's town hall.</summary>
    public float NothingCompensation { get; init; }

    public int DontDicePenalty { get; init; }

    /// <summary>Milliseconds.</summary>
    public int StartCountdownTime { get; init; }

    public long DebugDiceLimit { get; init; }
    public IReadOnlyList<DuelRewardChance> Rewards { get; init => field = value ?? []; } = [];
    public long FirstTimeMoney { get; init; }
    public long FirstTimeEnergy { get; init; }

    /// <summary>A share of what a player's town hall costs, in whole coins.</summary>
    public static long Share(float share, long townHallCost) => (long)Math.Round(share * (double)townHallCost);

    public long RepairPrice(long townHallCost) => Share(RestoreHPCost, townHallCost);
}

/// <summary>One of the rewards that a duel draws from.</summary>
public sealed record DuelRewardChance
{
    public DuelReward reward { get; init; }
    public int Chance { get; init; }
    public int Count { get; init; }
}
