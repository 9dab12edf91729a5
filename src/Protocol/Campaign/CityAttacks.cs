using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Protocol.Campaign;

/// <summary>Attacks a city of the enemy.</summary>
public sealed class AttackRequest(int cityId) : Request<AttackResponse>($"guest/campaign/attack/{cityId}");

/// <summary>The map after the attack; a conquest also brings a new village.</summary>
public sealed record AttackResponse : IResponse
{
    /// <summary>The city was conquered.</summary>
    public bool isVillageUpdated { get; init; }

    public int energy { get; init; }
    public VillageParameters? village { get; init; }

    /// <summary>How far energy refills by itself in the player's village; 0 from a server that doesn't send it.</summary>
    public int maxEnergy { get; init; }

    public CampaignParameters campaign { get; init => field = value ?? new(); } = new();
    public IReadOnlyList<CollectionParameters> unlockedCollections { get; init => field = value ?? []; } = [];

    /// <summary>Milliseconds since 1970.</summary>
    public long currentTime { get; init; }

    public WheelResponse? wheelResponse { get; init; }
    public bool showGreatVillageReward { get; init; }
    public ParametersOfRewardForAdsResponse? adsRewardParameters { get; init; }
}

/// <summary>Puts down a riot.</summary>
public sealed class DefeatRequest(int cityId) : Request<DefeatResponse>($"guest/campaign/defeat/{cityId}");

/// <summary>The map after the riot.</summary>
public sealed record DefeatResponse : IResponse
{
    public long coins { get; init; }
    public int attacks { get; init; }
    public IReadOnlyList<CityModelParameters> cities { get; init => field = value ?? []; } = [];

    /// <summary>Milliseconds since 1970.</summary>
    public long currentTime { get; init; }
}

/// <summary>Asks whether cities have healed or begun to riot.</summary>
public sealed class CheckForAttacksRequest() : Request<CheckForAttacksResponse>($"guest/campaign/checkForAttacks");

/// <summary>The map as it is now.</summary>
public sealed record CheckForAttacksResponse : IResponse
{
    /// <summary>A city that was left alone has healed.</summary>
    public bool reset { get; init; }

    /// <summary>Seconds until the next riot can break out; 0 while none can.</summary>
    public long timeToRebel { get; init; }

    public CampaignParameters campaign { get; init => field = value ?? new(); } = new();
}

/// <summary>Starts a riot for the guided first steps; the answer is the map.</summary>
public sealed class ProvokeRiotRequest() : Request<CampaignParameters>($"guest/campaign/provokeRiot");
