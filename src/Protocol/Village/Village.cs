using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Village;

/// <summary>A village within an answer.</summary>
public sealed record VillageModelResponse : IResponse
{
    public VillageParameters village { get; init => field = value ?? new(); } = new();
}

/// <summary>A village: its five buildings, and the shields before it.</summary>
public sealed record VillageParameters
{
    public bool showedCongrats { get; init; }

    /// <summary>The village's number, counted from 0.</summary>
    public int level { get; init; }

    public int defenceLevel { get; init; }
    public VillageBuildingParameters home { get; init => field = value ?? new(); } = new();
    public VillageBuildingParameters marketPlace { get; init => field = value ?? new(); } = new();
    public VillageBuildingParameters statue { get; init => field = value ?? new(); } = new();
    public VillageBuildingParameters townHall { get; init => field = value ?? new(); } = new();
    public VillageBuildingParameters wall { get; init => field = value ?? new(); } = new();
}

/// <summary>A building, and what its next step costs.</summary>
public sealed record VillageBuildingParameters
{
    public int level { get; init; }
    public HouseSkin skin { get; init; }
    public HouseSkin nextSkin { get; init; }
    public string type { get; init => field = value ?? ""; } = "";
    public HouseStatus status { get; init; }
    public long fixCost { get; init; }
    public long upgradeCost { get; init; }
    public int stage { get; init; }
    public int nextStage { get; init; }
}

/// <summary>The five buildings of a village.</summary>
[JsonConverter(typeof(EnumByNumber<HouseBonus>))]
public enum HouseBonus
{
    TownHall = 0,
    Home = 1,
    Marketplace = 2,
    Statue = 3,
    Wall = 4,
}

/// <summary>How a building stands.</summary>
[JsonConverter(typeof(EnumByNumber<HouseStatus>))]
public enum HouseStatus
{
    /// <summary>The client waits for the server's answer to a step of this building.</summary>
    WaitOk = -1,
    None = 0,
    Broken = 1,
    Ok = 2,
}

/// <summary>The architecture of a village.</summary>
[JsonConverter(typeof(EnumByName<HouseSkin>))]
public enum HouseSkin
{
    Default = 0,
    Default1 = 1,
    Egypt1 = 2,
    Greece = 3,
    Maya = 4,
    China = 5,
    Sea = 6,
    Indonesia = 7,
    Tibet = 8,
    Mesopotamia = 9,
    Switzerland = 10,
    Fishing = 11,
    Gothic = 12,
    CandyCity = 13,
    Boggy = 14,
    Florence = 15,
    Slavic = 16,
    Pirate = 17,
    Veles = 18,
    MountainForge = 19,
    Farmer = 20,
    Vikings = 21,
    Whalers = 22,
    Norway = 23,
    DriftingCity = 24,
    temp2 = 25,
    temp3 = 26,
    temp4 = 27,
    temp5 = 28,
    temp6 = 29,
}
