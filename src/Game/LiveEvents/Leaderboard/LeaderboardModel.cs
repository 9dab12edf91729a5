using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>The lists of the ranking.</summary>
public enum TournamentState
{
    Friends = 0,
    Country = 1,
    Global = 2,
}

/// <summary>A player in the ranking.</summary>
public interface ITournamentCharacter
{
    string Name { get; }

    PictureId? Icon { get; }

    long PointOfRaiting { get; }

    bool IsGlobal { get; }

    bool IsFriend { get; }

    bool IsInOneCountry { get; }

    /// <summary>Whether the server names the player's places. Otherwise the game counts them.</summary>
    bool HasCustomPosition { get; }

    /// <summary>Places from 0, under "friends", "country" and "global".</summary>
    IReadOnlyDictionary<string, int> CustomPositions { get; }

    /// <summary>Whether this is the player who looks at the ranking.</summary>
    bool IsPlayer { get; }
}

public sealed record TournamentCharacter : ITournamentCharacter
{
    public string Name { get; init; } = "";

    public PictureId? Icon { get; init; }

    public long PointOfRaiting { get; init; }

    public bool IsGlobal { get; init; }

    public bool IsFriend { get; init; }

    public bool IsInOneCountry { get; init; }

    public bool HasCustomPosition { get; init; }

    public IReadOnlyDictionary<string, int> CustomPositions { get; init; } = new Dictionary<string, int>();

    public bool IsPlayer { get; init; }
}

/// <summary>The ranking of all players by their rating.</summary>
public interface ITournamentModel
{
    /// <summary>The best first.</summary>
    IReadOnlyList<ITournamentCharacter> Characters { get; }

    /// <summary>The list that was looked at last.</summary>
    TournamentState State { get; set; }
}

public sealed class LeaderboardModel : ITournamentModel
{
    public IReadOnlyList<ITournamentCharacter> Characters { get; set; } = [];

    public TournamentState State { get; set; } = TournamentState.Global;
}
