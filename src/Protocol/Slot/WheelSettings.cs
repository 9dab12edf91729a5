using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>What the wheel costs and pays.</summary>
public sealed record WheelSettings : ISettings
{
    public static string Name => "wheel";

    public long energyPrice { get; init; }
    public IReadOnlyList<SectorSettings> sectorsSettings { get; init => field = value ?? []; } = [];
    public long freeSpinCooldownInMilliseconds { get; init; }

    /// <summary>One entry for each village level, in their order.</summary>
    public IReadOnlyList<LevelSectorSettings> levelSectorsSettings { get; init => field = value ?? []; } = [];
}

/// <summary>The wheel of one village level.</summary>
public sealed record LevelSectorSettings
{
    public IReadOnlyList<SectorSettings> sectorsSettings { get; init => field = value ?? []; } = [];
    public int level { get; init; }
}

/// <summary>A sector of the wheel.</summary>
public sealed record SectorSettings
{
    /// <summary>The sector's place on the wheel.</summary>
    public int item { get; init; }

    public long reward { get; init; }

    /// <summary>Its weight among the sectors.</summary>
    public int possibility { get; init; }
}
