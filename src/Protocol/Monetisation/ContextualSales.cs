using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>Asks for the pack offered when coins run out.</summary>
public sealed class VillageNotEnoughCoinsSaleRequest() : Request<VillageNotEnoughCoinsSaleResponse>($"guest/village/notenough");

/// <summary>The pack offered when coins run out.</summary>
public sealed record VillageNotEnoughCoinsSaleResponse : IResponse
{
    public SaleParameters sale { get; init => field = value ?? new(); } = new();
}

/// <summary>Asks for the gift given when no city is left to attack.</summary>
public sealed class CampaignNoCitiesToAttackSaleRequest()
    : Request<CampaignNoCitiesToAttackSaleResponse>($"guest/campaign/nocitiestoattacksale");

/// <summary>The gift given when no city is left to attack.</summary>
public sealed record CampaignNoCitiesToAttackSaleResponse : IResponse
{
    public SaleParameters sale { get; init => field = value ?? new(); } = new();
}

/// <summary>Asks for a pack with the coins that the player lacks for a building's next step.</summary>
public sealed class HouseActualCoinsRequest(string productId, HouseBonus building)
    : Request<ActualCoinsResponse>($"guest/iap/coins/actual/{productId}/{building}");

/// <summary>The pack for the building, and its coins.</summary>
public sealed record ActualCoinsResponse : IResponse
{
    public long coins { get; init; }
    public string productId { get; init => field = value ?? ""; } = "";
}
