namespace HoardQuest.Game.Server;

/// <summary>Where the servers are.</summary>
public sealed record ServerSettings
{
    public required string ProdRequestServerUrl { get; init; }

    public required string DevRequestServerUrl { get; init; }

    public required string LocalServerURL { get; init; }

    /// <summary>Where players sign in and their documents lie.</summary>
    public string CloudUrl { get => field.Length > 0 ? field : LocalServerURL; init; } = "";

    /// <summary>The server has to begin anew with everybody.</summary>
    public bool HasLostGame { get; init; }

    /// <summary>Makes the way through the net; tests put faults into it.</summary>
    public Func<HttpMessageHandler> CreateHandler { get; init; } = static () => new SocketsHttpHandler { UseProxy = false };

    /// <summary>The same server for everything.</summary>
    public static ServerSettings At(string address) =>
        new() { ProdRequestServerUrl = address, DevRequestServerUrl = address, LocalServerURL = address };
}
