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
public sealed record TournamentCharacter
{
    public string Name { get; init; } = "";

    public PictureId? Icon { get; init; }

    public long PointOfRaiting { get; init; }

    /// <summary>Whether this is the player who looks at the ranking.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>The lists in which the player stands.</summary>
    public IReadOnlySet<TournamentState> Lists { get; init; } = new HashSet<TournamentState>();

    /// <summary>The player's place in each list, counted from 0. Null if the game can count the places itself.</summary>
    public IReadOnlyDictionary<TournamentState, int>? CustomPositions { get; init; }
}

/// <summary>The ranking of all players by their rating.</summary>
public interface ILeaderboardModel
{
    /// <summary>The best first.</summary>
    IReadOnlyList<TournamentCharacter> Characters { get; }

    /// <summary>The list that was looked at last.</summary>
    TournamentState State { get; set; }
}

public sealed class LeaderboardModel : ILeaderboardModel
{
    public IReadOnlyList<TournamentCharacter> Characters { get; set; } = [];

    public TournamentState State { get; set; } = TournamentState.Global;
}
