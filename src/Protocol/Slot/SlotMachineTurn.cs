using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Spins the reels.</summary>
public sealed class SlotMachineTurnRequest() : Request<SlotMachineTurnResponse>($"guest/random/")
{
    public int multiplier { get; init; }
    public IReadOnlyList<string> activeGameEvents { get; init => field = value ?? []; } = [];
}

/// <summary>Spins the reels to an outcome that the guided first steps, or a developer, have chosen.</summary>
public sealed class SlotMachineTurnDebugRequest() : Request<SlotMachineTurnResponse>($"guest/random_debug/")
{
    public SlotType slotType { get; init; }
    public int multiplier { get; init; }
    public IReadOnlyList<string> activeGameEvents { get; init => field = value ?? []; } = [];
}

/// <summary>What a spin has brought.</summary>
public sealed record SlotMachineTurnResponse : IResponse
{
    public SlotMachineTurnParameters slotMachineTurn { get; init => field = value ?? new(); } = new();
}

/// <summary>The reels after a spin, and what they pay.</summary>
public sealed record SlotMachineTurnParameters
{
    public RollEndEffect effect { get; init; }
    public SlotType leftTarget { get; init; }
    public SlotType middleTarget { get; init; }
    public SlotType rightTarget { get; init; }

    /// <summary>The player's spins so far, this one included.</summary>
    public long numSpins { get; init; }

    public bool outOfEnergy { get; init; }

    /// <summary>Coins won, already multiplied by the bet.</summary>
    public long coins { get; init; }

    public int energy { get; init; }

    /// <summary>Energy given back when the reels bring a siege: all of the bet but 1.</summary>
    public int returnedEnergyFromTowerPrice { get; init; }

    /// <summary>Shields won, also those that find no place.</summary>
    public int shield { get; init; }

    public long petNeedExp { get; init; }
    public long petExp { get; init; }
    public int petLevel { get; init; }
    public int petBoosters { get; init; }
    public bool showCampaignNotEnoughCities { get; init; }
    public bool raidVictimIsChanged { get; init; }

    /// <summary>The event whose chips the reels show; empty if there is none.</summary>
    public string primaryGameEvent { get; init => field = value ?? ""; } = "";
}

/// <summary>How the reels come to rest.</summary>
[JsonConverter(typeof(EnumByNumber<RollEndEffect>))]
public enum RollEndEffect
{
    Default = 0,
    FirstTwoFastThirdLong = 1,
    SlowLast = 2,
}

/// <summary>A symbol on the reels, or the outcome that several of them make.</summary>
[JsonConverter(typeof(EnumByNumber<SlotType>))]
public enum SlotType
{
    Attack = 0,
    Defence = 1,
    Raid = 2,
    Campaign = 3,
    Coins = 4,
    Chest = 5,
    Energy = 6,
    Bonus = 7,
    Duel = 8,
    SingleCoin = 9,
    DoubleCoins = 10,
    SingleChest = 11,
    DoubleChest = 12,
    FakeAttack = 13,
    FakeRaid = 14,
}
