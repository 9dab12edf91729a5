namespace HoardQuest.Game.Server;

/// <summary>Where the servers are, and where a newer game is to be had.</summary>
public sealed record ServerSettings
{
    public required string ProdRequestServerUrl { get; init; }

    public required string DevRequestServerUrl { get; init; }

    public required string LocalServerURL { get; init; }

    /// <summary>Where players sign in and their documents lie.</summary>
    public string CloudUrl { get => field.Length > 0 ? field : LocalServerURL; init; } = "";

    /// <summary>Where a newer game is to be had. Without such a page, nothing leads there.</summary>
    public string StorePage { get; init; } = "";

    /// <summary>Where players can write to us, if anywhere.</summary>
    public string SupportPage { get; init; } = "";

    /// <summary>Makes the way through the net; tests put faults into it.</summary>
    public Func<HttpMessageHandler> CreateHandler { get; init; } = static () => new SocketsHttpHandler { UseProxy = false };

    /// <summary>The same server for everything.</summary>
    public static ServerSettings At(string address) =>
        new() { ProdRequestServerUrl = address, DevRequestServerUrl = address, LocalServerURL = address };
}
