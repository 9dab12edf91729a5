using HoardQuest.Protocol.App;

namespace HoardQuest.Backend;

/// <summary>What a game server needs to know to start.</summary>
public sealed record ServerOptions
{
    /// <summary>Where the players' data is kept. Two servers can't share a folder.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The port on 127.0.0.1; 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>The folder of tuning files; by default the one beside the program.</summary>
    public string TuningFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "tuning");

    /// <summary>The language in which new guests and rivals are named. A rival without a name in it keeps the usual one.</summary>
    public string Language { get; init; } = "en-us";

    /// <summary>Where server.log is written; by default beside the data.</summary>
    public string? LogFolder { get; init; }

    public TimeProvider TimeProvider { get; init; } = TimeProvider.System;

    /// <summary>All that game rules leave to chance is drawn from here.</summary>
#pragma warning disable RS0030 // A seed of its own has so few bits that a player could find it by trying.
    public Random Random { get; init; } = new();
#pragma warning restore RS0030

    /// <summary>How long an ID token is good.</summary>
    public TimeSpan TokenLifetime { get; init; } = TimeSpan.FromHours(1);

    /// <summary>Whether the server is for development: games may choose what a spin brings, and players sign in as test people.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>The build that this server belongs to. Only games of its version can play, unless the operator names another one.</summary>
    public BuildFile Build { get; init; } = new();
}
