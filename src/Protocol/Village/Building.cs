using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Village;

/// <summary>Builds, raises or repairs a building.</summary>
public sealed class VillageUpgradeRequest(HouseBonus building) : Request<VillageUpgradeResponse>($"guest/village/upgrade/{(int)building}");

/// <summary>The village after the step.</summary>
public sealed record VillageUpgradeResponse : IResponse
{
    public long coins { get; init; }

    /// <summary>0 when the step was taken.</summary>
    public int result { get; init; }

    public string error { get; init => field = value ?? ""; } = "";
    public VillageParameters village { get; init => field = value ?? new(); } = new();
    public int maxEnergy { get; init; }
    public int rating { get; init; }
    public bool showedCongrats { get; init; }
}

/// <summary>Finishes the whole village, for developers.</summary>
public sealed class VillageBuildRequest() : Request<VillageModelResponse>($"guest/village/build");
