namespace HoardQuest.Protocol.App;

/// <summary>What the server has told a player who was away, the latest message last.</summary>
public sealed record PushMessages
{
    public IReadOnlyList<PushMessage> messages { get; init => field = value ?? []; } = [];

    public static string PathOf(string? player) => $"messages/{player}";
}

/// <summary>A message for the player's desktop, in their language.</summary>
public sealed record PushMessage
{
    /// <summary>Counts the player's messages, so that a game shows none twice.</summary>
    public long number { get; init; }

    public string text { get; init => field = value ?? ""; } = "";
}
