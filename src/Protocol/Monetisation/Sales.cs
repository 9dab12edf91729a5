using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>Asks which sales are on.</summary>
public sealed class SalesDataRequest() : Request<SalesDataResponse>($"guest/sales/active");

/// <summary>The sales that are on.</summary>
public sealed record SalesDataResponse : IResponse
{
    public IReadOnlyList<SaleDataWithDuration> sales { get; init => field = value ?? []; } = [];
}

/// <summary>A sale, and the time it has left.</summary>
public sealed record SaleDataWithDuration
{
    public SaleParameters model { get; init => field = value ?? new(); } = new();

    /// <summary>Milliseconds.</summary>
    public long duration { get; init; }
}

/// <summary>A pack of goods.</summary>
public sealed record SaleParameters
{
    public string id { get; init => field = value ?? ""; } = "";
    public SaleType type { get; init; }
    public IReadOnlyList<SaleItemData> items { get; init => field = value ?? []; } = [];
    public string productId { get; init => field = value ?? ""; } = "";
    public bool enabled { get; init; }
}

/// <summary>The kind of a sale.</summary>
[JsonConverter(typeof(EnumByNumber<SaleType>))]
public enum SaleType
{
    FirstTime = 0,
    Common = 1,
    MegaPack = 2,
    GamerPack = 3,
}

/// <summary>One of the goods in a pack.</summary>
public sealed record SaleItemData
{
    public SaleItemType type { get; init; }

    /// <summary>An amount, or a chest's id.</summary>
    public JsonNode? value { get; init; }
}

/// <summary>What a pack can hold.</summary>
[JsonConverter(typeof(EnumByNumber<SaleItemType>))]
public enum SaleItemType
{
    Coins = 0,
    Food = 1,
    PetExp = 2,
    Chest = 3,
    Energy = 4,
}

/// <summary>Books a sale.</summary>
public sealed class BuyRequest(string saleId) : Request<BuyResponse>($"guest/sales/purchase/{saleId}");

/// <summary>Whether the sale was booked.</summary>
public sealed record BuyResponse : IResponse
{
    public bool successful { get; init; }
}
