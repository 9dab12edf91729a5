namespace HoardQuest.Protocol.Server;

/// <summary>The document "users"/{user id}: the player's true balances.</summary>
public sealed record SyncPlayerModel
{
    public required long coins { get; init; }
    public required long energy { get; init; }
    public long duelTokens { get; init; }

    /// <summary>Food for the player's pets; null in documents from before it was stored here.</summary>
    public int? food { get; init; }

    /// <summary>Experience that can still be given to a pet; null like the food.</summary>
    public int? experience { get; init; }

    public required GameSlotModel gameSlotModel { get; init; }

    public static string PathOf(string? player) => $"users/{player}";
}

/// <summary>The moment up to which the server has restored energy.</summary>
public sealed record GameSlotModel
{
    /// <summary>Milliseconds since 1970.</summary>
    public required long lastEnergyAutoUpdatedAt { get; init; }
}
