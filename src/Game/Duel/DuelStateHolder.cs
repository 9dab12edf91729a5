using HoardQuest.Game.Analytics;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>How a duel has ended for the player.</summary>
public enum DuelGameResult
{
    Win = 0,
    Lose = 1,
    Draw = 2,
}

/// <summary>Somebody's face and name, for the result.</summary>
public readonly record struct Duellist(string Avatar, string Name)
{
    public static Duellist Of(DuelPlayer player) => new(player.avatarUrl, player.playerName);
}

/// <summary>Keeps how a duel has ended until the slot machine is back on screen.</summary>
public sealed class DuelStateHolder(ZAnalyticsModel counts)
{
    private string _duellist = "";

    /// <summary>Null when there is no result to show; empty when there is one without a prize.</summary>
    public IReadOnlyList<DuelReward>? DuelRewards { get; set; }

    public DuelGameResult Result { get; set; }

    public Duellist Winner { get; set; }

    public Duellist Loser { get; set; }

    public string RoomId { get; set; } = "";

    /// <summary>Whether the current or last duel is the tutorial duel.</summary>
    public bool IsTutorial { get; set; }

    /// <summary>Whether the last duel was the player's first, which pays even if it is lost.</summary>
    public bool IsFirst { get; private set; }

    /// <summary>Whether the player is still to be told that the last duel couldn't be played.</summary>
    public bool IsMissed { get; set; }

    /// <summary>Done when the server has heard that the player has left the last duel. By then it has also said who has won.</summary>
    public Task Verdict { get; set; } = Task.CompletedTask;

    /// <summary>Whether the current player has ever finished a duel. A tutorial duel after that pays nothing.</summary>
    public bool HasDuelled(IRESTService restService) => counts.GameplayCountDuel > 0 || restService.IsHere(_duellist);

    /// <summary>
    /// Takes the server's word on a duel that the player has left and is still to be told about. If both have left, it decides who was
    /// first.
    /// </summary>
    public void Correct(DuelStanding? duel)
    {
        if (duel is { Room.sessionEnd: true } && DuelRewards is not null && RoomId == duel.Room.id)
        {
            Note(duel);
        }
    }

    /// <summary>Notes both players of a duel, and how it has ended.</summary>
    public void Note(DuelStanding duel)
    {
        var (room, self, rival) = (duel.Room, Duellist.Of(duel.Self), Duellist.Of(duel.Rival));
        Result = duel.Result;
        DuelRewards = Result == DuelGameResult.Win ? room.duelGameRewards : [];
        (Winner, Loser) = Result == DuelGameResult.Lose ? (rival, self) : (self, rival);
        (RoomId, _duellist) = (room.id, duel.Self.userId);
        IsFirst = room is { isTutorial: true, duelGameRewards.Count: > 0 };
    }
}
