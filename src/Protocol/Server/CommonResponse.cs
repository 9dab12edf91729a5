namespace HoardQuest.Protocol.Server;

/// <summary>What any answer may carry beside its own members.</summary>
public sealed record CommonResponse : IResponse
{
    public SyncDataModel? synchorizeData { get; init; }
    public ServerDataModel? currentServerData { get; init; }
}

/// <summary>The server's clock, and whether the client is to take its balances from the player's document.</summary>
public sealed record SyncDataModel
{
    /// <summary>The client sets this to false before a request whose gain it adds itself, or the gain would count twice.</summary>
    public bool force { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long currentTime { get; init; }
}

/// <summary>What the server says about the game's version, and about the next one.</summary>
public sealed record ServerDataModel
{
    public long untilNewVersionTimeMillis { get; init; }
    public bool turnedOnNotification { get; init; }

    /// <summary>What players are told of the next version; {0} becomes the time when it comes.</summary>
    public string message { get; init => field = value ?? ""; } = "";

    /// <summary>The version that the server expects.</summary>
    public long clientVersion { get; init; }

    /// <summary>Milliseconds since 1970.</summary>
    public long timestamp { get; init; }
}

/// <summary>The error message that any answer may carry.</summary>
public sealed record ErrorResponse : IResponse
{
    public string errorMessage { get; init => field = value ?? ""; } = "";
}
