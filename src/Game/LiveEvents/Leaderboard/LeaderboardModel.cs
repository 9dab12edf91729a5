using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>Among whom the players are ranked.</summary>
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

    /// <summary>The one who looks at the ranking.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>The lists in which he stands.</summary>
    public IReadOnlySet<TournamentState> Lists { get; init; } = new HashSet<TournamentState>();

    /// <summary>His place in each list, from 0, for one who may stand further down than the lists show.</summary>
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
