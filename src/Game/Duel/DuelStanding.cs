using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

/// <summary>How a duel stands, as one of its two players sees it.</summary>
public sealed record DuelStanding(DuelRoom Room, DuelPlayer Self, DuelPlayer Rival)
{
    public int Round => Room.round;

    public bool IsPlayersMove => Room.activePlayerUid == Self.userId;

    /// <summary>The side whose turn it is.</summary>
    public DuelPlayer Active => IsPlayersMove ? Self : Rival;

    /// <summary>Whether the dice have been thrown in this round, or its time has run out.</summary>
    public bool IsRoundOver => Round > 0 && Active.result != DiceResult.WaitingToDice;

    /// <summary>How the duel has ended. A player who leaves it before its end has lost.</summary>
    public DuelGameResult Result =>
        Room.sessionEnd && Room.winnerUid.Length == 0 ? DuelGameResult.Draw
        : Room.winnerUid == Self.userId ? DuelGameResult.Win : DuelGameResult.Lose;

    /// <returns>Null if the player isn't there. If they arrive too late, the server has taken over this side as a bot.</returns>
    public static DuelStanding? Of(DuelRoom? room, string uid) =>
        room?.players is [var first, var second] && (first.userId == uid ? first : second) is { isBot: false } self && self.userId == uid
            ? new(room, self, Rival: self == first ? second : first)
            : null;
}
