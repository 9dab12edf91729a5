namespace HoardQuest.Game.Foundation.Startup;

/// <summary>How one environment's cloud is found and what it is told of the game. The game's own server needs none of it.</summary>
public sealed record CloudOptions
{
    public string ApiKey { get; init; } = "";

    public string AppId { get; init; } = "";

    public string ProjectId { get; init; } = "";

    /// <summary>Where players sign in and their documents lie; empty if that is the game's server.</summary>
    public string DatabaseUrl { get; init; } = "";

    public string StorageBucket { get; init; } = "";
}
