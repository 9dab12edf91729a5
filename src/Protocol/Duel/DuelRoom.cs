using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Duel;

/// <summary>The document "duels"/{room id}: a duel as it stands.</summary>
public sealed record DuelRoom
{
    public const string Collection = "duels";

    public string id { get; init => field = value ?? ""; } = "";
    public string ownerUid { get; init => field = value ?? ""; } = "";
    public IReadOnlyList<DuelPlayer> players { get; init => field = value ?? []; } = [];
    public DateTimeOffset roundEndTimestamp { get; init; }
    public DateTimeOffset beginDuelTimestamp { get; init; }
    public int round { get; init; }
    public bool sessionEnd { get; init; }
    public long villageLevel { get; init; }

    /// <summary>Empty after a draw, and until the duel is over.</summary>
    public string winnerUid { get; init => field = value ?? ""; } = "";

    public IReadOnlyList<DuelReward> duelGameRewards { get; init => field = value ?? []; } = [];
    public bool isTutorial { get; init; }
    public DateTimeOffset closeRoomTime { get; init; }
    public int roomSkin { get; init; }
    public string serverVersion { get; init => field = value ?? ""; } = "";
    public bool rewardReceived { get; init; }
    public string activePlayerUid { get; init => field = value ?? ""; } = "";

    /// <summary>Milliseconds since 1970.</summary>
    public long serverTime { get; init; }

    public static string PathOf(string? room) => $"{Collection}/{room}";
}

/// <summary>One side of a duel.</summary>
public sealed record DuelPlayer
{
    public string userId { get; init => field = value ?? ""; } = "";
    public string avatarUrl { get; init => field = value ?? ""; } = "";
    public string playerName { get; init => field = value ?? ""; } = "";
    public bool isBot { get; init; }
    public long coins { get; init; }
    public DiceResult result { get; init; }
    public int hp { get; init; }
    public int hpRestored { get; init; }

    /// <summary>The price of a repair is a share of this, and so is what some results of the dice pay.</summary>
    public long townHallCost { get; init; }

    public bool hasGates { get; init; }
    public bool gatesUsed { get; init; }
}

/// <summary>What a player has thrown.</summary>
[JsonConverter(typeof(EnumByNumber<DiceResult>))]
public enum DiceResult
{
    WaitingToDice = 0,
    Catapults = 1,
    Rider = 2,
    Warrior = 3,
    Gates = 4,
    Money = 5,
    Lamp = 6,
    Nothing = 7,
    NotDiced = 8,
}

/// <summary>What the winner of a duel can get.</summary>
[JsonConverter(typeof(EnumByNumber<DuelReward>))]
public enum DuelReward
{
    Chest1 = 0,
    Chest2 = 1,
    Chest3 = 2,
    Food = 3,
    PetExp = 4,
    Energy = 5,
}
