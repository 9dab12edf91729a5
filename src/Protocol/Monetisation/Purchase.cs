using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Monetisation;

/// <summary>Asks what the products of the store cost.</summary>
public sealed class StorePricesRequest() : Request<StorePricesResponse>($"guest/iap/prices");

/// <summary>The price of each product, in hundredths.</summary>
public sealed record StorePricesResponse : IResponse
{
    public IReadOnlyDictionary<string, int> cents { get; init => field = value ?? new Dictionary<string, int>(); } =
        new Dictionary<string, int>();
}

/// <summary>Credits what the player has bought in the store; a transaction counts once.</summary>
public sealed class PurchaseRequest(string productId, string transactionId) : Request<PurchaseResponse>($"guest/iap/purchase")
{
    public string productId { get; } = productId;
    public string transactionId { get; } = transactionId;

    /// <summary>Whether the game adds the goods to its balances itself. Earlier versions of the game don't.</summary>
    public bool addsGoods { get; init; }
}

/// <summary>The player's balances after the purchase.</summary>
public sealed record PurchaseResponse : IResponse
{
    public bool successful { get; init; }
    public long coins { get; init; }
    public long energy { get; init; }
    public long food { get; init; }
    public long experience { get; init; }
}
