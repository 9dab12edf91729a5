using System.Collections.ObjectModel;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.LiveEvents;

/// <summary>The tournaments, under their ids.</summary>
public sealed class TournamentsSettings : Dictionary<string, TournamentModel>, ISettings
{
    public static string Name => "tournaments";
}

/// <summary>A tournament; its record says when it runs.</summary>
public sealed record TournamentModel
{
    public string Id { get; init => field = value ?? ""; } = "";

    /// <summary>The event whose chips decide it.</summary>
    public string GameEventId { get; init => field = value ?? ""; } = "";

    /// <summary>First place first.</summary>
    public IReadOnlyList<string> RewardIds { get; init => field = value ?? []; } = [];
}

/// <summary>The document "tournaments"/{tournament id}: when a tournament runs.</summary>
public sealed record TournamentRecord
{
    public DateTimeOffset StartTime { get; init; }

    /// <summary>When the tournament ended. While it runs, this isn't later than its start.</summary>
    public DateTimeOffset FinishTime { get; init; }

    public DateTimeOffset EstimatedFinishTime { get; init; }
}

/// <summary>A player's standing in a tournament, under "rating" in its document.</summary>
public sealed record TournamentUserRecord
{
    /// <summary>The chips collected.</summary>
    public long coins { get; init; }

    public string name { get; init => field = value ?? ""; } = "";
    public string avatarUrl { get; init => field = value ?? ""; } = "";
}

/// <summary>Asks for the hall of fame.</summary>
public sealed class TournamentPlayersRequest() : Request<TournamentPlayersResponse>($"guest/tournament/players");

/// <summary>The hall of fame: the best players of each of its lists, and the player.</summary>
public sealed record TournamentPlayersResponse : IResponse
{
    public IReadOnlyList<TournamentResponsePlayerInfo> players { get; init => field = value ?? []; } = [];
}

/// <summary>A player in the ranking.</summary>
public sealed record TournamentResponsePlayerInfo
{
    public string uid { get; init => field = value ?? ""; } = "";
    public string name { get; init => field = value ?? ""; } = "";
    public long rating { get; init; }
    public bool isGlobal { get; init; }
    public bool sameCountry { get; init; }
    public bool isFriend { get; init; }
    public string avatarUrl { get; init => field = value ?? ""; } = "";

    /// <summary>Whether the game takes the player's places from <see cref="position"/>. Otherwise it counts them in the lists.</summary>
    public bool customPosition { get; init; }

    /// <summary>Places from 0, under "friends", "country" and "global".</summary>
    public IReadOnlyDictionary<string, int> position
    {
        get;
        init => field = value ?? ReadOnlyDictionary<string, int>.Empty;
    } = ReadOnlyDictionary<string, int>.Empty;
}
