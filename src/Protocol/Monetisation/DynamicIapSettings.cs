using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>What the shop sells.</summary>
public sealed record DynamicIapSettings : ISettings
{
    public static string Name => "dynamicIapSettings";

    public ShopSettings shopSettings { get; init => field = value ?? new(); } = new();
}

/// <summary>The shop's shelves: for each village level, in their order, the products by id.</summary>
public sealed record ShopSettings
{
    public IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> chests { get; init => field = value ?? []; } = [];
    public IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> coins { get; init => field = value ?? []; } = [];
    public IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> energy { get; init => field = value ?? []; } = [];
    public IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> food { get; init => field = value ?? []; } = [];
    public IReadOnlyList<IReadOnlyDictionary<string, DynamicIapProduct>> experience { get; init => field = value ?? []; } = [];
}

/// <summary>A product of the shop.</summary>
public sealed record DynamicIapProduct
{
    public int level { get; init; }
    public string id { get; init => field = value ?? ""; } = "";

    /// <summary>The amount sold; for a chest its price in coins.</summary>
    public long value { get; init; }

    public ProductType type { get; init; }
}

/// <summary>What the shop sells.</summary>
[JsonConverter(typeof(EnumByNumber<ProductType>))]
public enum ProductType
{
    Coins = 0,
    Energy = 1,
    Food = 2,
    Experience = 3,
    Chest = 4,
}
