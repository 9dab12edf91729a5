using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Village;

/// <summary>The order of the villages.</summary>
public sealed record VillageSettings : ISettings
{
    public static string Name => "village";

    /// <summary>In the order of their levels, from 0, without gaps.</summary>
    public IReadOnlyList<VillageLevelSettings> levelSettings { get; init => field = value ?? []; } = [];
}

/// <summary>One village of the sequence.</summary>
public sealed record VillageLevelSettings
{
    public long level { get; init; }

    /// <summary>The name of a skin.</summary>
    public string skin { get; init => field = value ?? ""; } = "";
}
