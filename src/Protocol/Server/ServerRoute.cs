namespace HoardQuest.Protocol.Server;

/// <summary>Asks where the game server for this version of the client is.</summary>
public sealed class ServerDataRequest(long clientVersion) : Request<ServerDataResponse>($"anon/serverRoute/{clientVersion}");

/// <summary>Where to send all further requests, and which settings to read.</summary>
public sealed record ServerDataResponse : IResponse
{
    public string url { get; init => field = value ?? ""; } = "";
    public bool analytics { get; init; }
    public string serverVersion { get; init => field = value ?? ""; } = "";
}
