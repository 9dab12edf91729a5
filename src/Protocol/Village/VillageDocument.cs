namespace HoardQuest.Protocol.Village;

/// <summary>The document "villages"/{user id}: the player's village as it stands.</summary>
public sealed record FirestoreVillageModel
{
    public required BuildingModel home { get; init; }
    public required BuildingModel wall { get; init; }
    public required BuildingModel statue { get; init; }
    public required BuildingModel townHall { get; init; }
    public required BuildingModel marketPlace { get; init; }

    /// <summary>The shields that are left.</summary>
    public int defenceLevel { get; init; }

    /// <summary>How many visits of others the player hasn't been told of.</summary>
    public int news { get; init; }

    public static string PathOf(string? player) => $"villages/{player}";
}

/// <summary>A building in the village's document.</summary>
public sealed record BuildingModel
{
    public long level { get; init; }
    public HouseStatus status { get; init; }
    public HouseBonus type { get; init; }
    public long currentCost { get; init; }
    public long upgradeCost { get; init; }
    public long fixCost { get; init; }
    public int stage { get; init; }
    public int nextStage { get; init; }
    public HouseSkin skin { get; init; }
    public HouseSkin nextSkin { get; init; }
}
