using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Campaign;

/// <summary>Collects the taxes of all cities.</summary>
public sealed class CollectTaxesRequest() : Request<CollectTaxesResponse>($"guest/campaign/collectTaxes");

/// <summary>Whether there were taxes.</summary>
public sealed record CollectTaxesResponse : IResponse
{
    public bool successful { get; init; }
}

/// <summary>Asks where chests lie on the map.</summary>
public sealed class GetCampaignChestsRequest() : Request<GetCampaignChestsResponse>($"guest/campaign/getCampaignChests");

/// <summary>Whether a chest lies there, for each quad of the map.</summary>
public sealed record GetCampaignChestsResponse : IResponse
{
    public IReadOnlyList<bool> chests { get; init => field = value ?? []; } = [];
}

/// <summary>Opens the chest of a quad.</summary>
public sealed class OpenCampaignChestsRequest(int quadId)
    : Request<OpenCampaignChestsResponse>($"guest/campaign/OpenCampaignChest/{quadId}");

/// <summary>What the chest held, and when the next one comes. The reward's count is 0 if the chest was opened before.</summary>
public sealed record OpenCampaignChestsResponse : IResponse
{
    public CampaignChestData reward { get; init => field = value ?? new(); } = new();

    /// <summary>Seconds.</summary>
    public int timeToNext { get; init; }
}

/// <summary>The content of a chest on the map.</summary>
public sealed record CampaignChestData
{
    public int count { get; init; }
    public CampaignChestReward reward { get; init; }
}

/// <summary>What a chest on the map can hold.</summary>
[JsonConverter(typeof(EnumByNumber<CampaignChestReward>))]
public enum CampaignChestReward
{
    Coins = 0,
    Food = 1,
    Energy = 2,
    PetExp = 3,
    Chest1 = 4,
    Chest2 = 5,
    Chest3 = 6,
}

/// <summary>Asks whether there is something to do on the map.</summary>
public sealed class ReadyToBadgeRequest() : Request<ReadyToBadgeResponse>($"guest/campaign/ReadyToBadge");

/// <summary>What there is to do on the map.</summary>
public sealed record ReadyToBadgeResponse : IResponse
{
    public bool TaxesCanBeTaken { get; init; }
    public bool TaxesCanBeGenerated { get; init; }
    public bool RebelCanBeGenerated { get; init; }
    public bool RebelAlreadyGenerated { get; init; }
    public bool VillageBuilt { get; init; }
}
