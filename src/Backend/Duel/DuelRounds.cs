using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Backend.Duel;

/// <summary>Both sides take turns: a round begins, its player throws or lets the time run out, and the next one follows.</summary>
internal static class DuelRounds
{
    // A player who misses so many turns in a row loses the duel. Otherwise one who is gone would keep the rival waiting every second round.
    private const int MostMissed = 2;

    // A computer may be asleep for days in the middle of a lesson.
    private static readonly TimeSpan LongestPause = TimeSpan.FromDays(30);

    /// <summary>Begins the round if it is the next one and the last turn is over. Round 0 only says that the player is there.</summary>
    public static void Begin(DuelTable table, long round)
    {
        DuelSearch.Close(table);
        table.Player.State.Duel = table.Player.State.Duel! with { HasArrived = true };
        var room = table.Room;
        if (round != room.round + 1 || room.sessionEnd || (room.round > 0 && table.Active.result == DiceResult.WaitingToDice))
        {
            return;
        }

        var rules = table.Rules;
        bool isFirst = round == 1;
        var begins = isFirst ? StartOf(table).AddMilliseconds(rules.StartCountdownTime) : table.Call.Now;
        table.Room = room with
        {
            round = (int)round,
            activePlayerUid = isFirst ? room.players[0].userId : table.Other(table.Active).userId,
            players = [.. room.players.Select(side => side with { result = DiceResult.WaitingToDice, gatesUsed = false })],
            roundEndTimestamp = begins.AddMilliseconds(rules.roundTime),
            closeRoomTime = isFirst ? begins.AddMilliseconds(rules.sessionTime) : room.closeRoomTime,
        };
    }

    /// <summary>Throws for the caller. That is never too late while the round is open: only <see cref="EndIfOver"/> ends it.</summary>
    public static DuelDiceResponse? Throw(DuelTable table, DiceResult? chosen = null)
    {
        if (!MayThrow(table) || table.Active.userId != table.Player.Uid)
        {
            return null;
        }

        table.Player.State.Duel = table.Player.State.Duel! with { HasArrived = true, HasThrown = true, Missed = 0 };
        var face = DuelFaces.Throw(table, chosen);
        DuelEnd.Judge(table);
        table.Call.SynchroniseBalances();
        return new()
        {
            Result = face,
            timeToRoundEnd = (int)Math.Max(0, (table.Room.roundEndTimestamp - table.Call.Now).TotalMilliseconds),
        };
    }

    /// <summary>Throws for the rival, if it is the turn of one that the server plays.</summary>
    public static DuelMoveBotResponse? ThrowForBot(DuelTable table, DiceResult? chosen = null)
    {
        if (!MayThrow(table) || !table.Active.isBot)
        {
            return null;
        }

        var face = DuelFaces.Throw(table, chosen);
        DuelEnd.Judge(table);
        table.Call.SynchroniseBalances();
        return new() { Result = face };
    }

    /// <summary>
    /// Ends the round if its time is over and nobody has thrown.
    /// The server has no clock of its own for this: a guided duel stands still now and then.
    /// </summary>
    public static void EndIfOver(DuelTable table, long round, DiceResult? botResult = null)
    {
        if (!MayThrow(table) || round != table.Room.round || table.Call.Now < table.Room.roundEndTimestamp)
        {
            return;
        }

        var late = table.PlayerOf(table.Active);
        if (late?.State.Duel is { HasArrived: false })
        {
            DuelSearch.Leave(table, late);
        }

        // A rival that the server plays gets the missing throw now. Otherwise a game could win by never asking for it.
        if (ThrowForBot(table, botResult) is null)
        {
            Miss(table, late);
        }
    }

    public static DuelCastleRepairResponse Repair(DuelTable table)
    {
        var rules = table.Rules;
        var self = table.Self;
        var player = table.Player;
        long price = rules.RepairPrice(self.townHallCost);
        bool isPossible = table.IsRunning && table.Active.userId == self.userId && self.hp < rules.playerHp;
        // The lesson shows a repair, whatever the player has.
        if (isPossible && player.TakeCoins(table.Room.isTutorial ? Math.Min(price, player.Coins) : price))
        {
            int hp = Math.Min(self.hp + rules.RestoreHPCount, rules.playerHp);
            table.Change(self with { hp = hp, hpRestored = self.hpRestored + hp - self.hp });
            player.Call.SynchroniseBalances();
            return new() { success = true, coinsLeft = player.Coins };
        }

        return new() { coinsLeft = player.Coins };
    }

    /// <summary>Makes up for the time for which a guided duel stood still.</summary>
    public static void AddTime(DuelTable table, long seconds)
    {
        if (table is { IsRunning: true, Room.isTutorial: true } && seconds > 0 && seconds <= LongestPause.TotalSeconds)
        {
            table.Room = table.Room with
            {
                roundEndTimestamp = table.Room.roundEndTimestamp.AddSeconds(seconds),
                closeRoomTime = table.Room.closeRoomTime.AddSeconds(seconds),
            };
        }
    }

    // The first turn begins only when the search is over. Otherwise it could run out before the rival is there.
    private static DateTimeOffset StartOf(DuelTable table) =>
        table.Room.isTutorial || table.Room.beginDuelTimestamp < table.Call.Now ? table.Call.Now : table.Room.beginDuelTimestamp;

    private static bool MayThrow(DuelTable table) => table.IsRunning && table.Active.result == DiceResult.WaitingToDice;

    private static void Miss(DuelTable table, Player? late)
    {
        table.Change(table.Active with { result = DiceResult.NotDiced, hp = Math.Max(0, table.Active.hp - table.Rules.DontDicePenalty) });
        int missed = 0;
        if (late?.State.Duel is { } seat)
        {
            missed = seat.Missed + 1;
            late.State.Duel = seat with { Missed = missed };
        }

        if (missed >= MostMissed && !table.Room.isTutorial)
        {
            DuelEnd.End(table, table.Other(table.Active));
            return;
        }

        DuelEnd.Judge(table);
    }
}
