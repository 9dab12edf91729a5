namespace HoardQuest.Game.Server;

/// <summary>Where the servers are.</summary>
public sealed record ServerSettings
{
    public required string ProdRequestServerUrl { get; init; }

    public required string DevRequestServerUrl { get; init; }

    public required string LocalServerURL { get; init; }

    /// <summary>Where players sign in and their documents lie.</summary>
    public string CloudUrl { get => field.Length > 0 ? field : LocalServerURL; init; } = "";

    /// <summary>Whether the server has lost its data, so that everybody on it begins again.</summary>
    public bool HasLostGame { get; init; }

    /// <summary>Stands between the game's requests and their connections. Tests simulate network faults with it.</summary>
    public Func<HttpMessageHandler, HttpMessageHandler> Intercept { get; init; } = static line => line;

    /// <summary>The same server for everything.</summary>
    public static ServerSettings At(string address) =>
        new() { ProdRequestServerUrl = address, DevRequestServerUrl = address, LocalServerURL = address };
}
