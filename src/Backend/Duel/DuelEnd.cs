using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Duel;

/// <summary>Decides when a duel is over, and pays its rewards.</summary>
internal static class DuelEnd
{
    /// <summary>Called after each turn. Ends the duel if a castle has fallen or the time is over.</summary>
    public static void Judge(DuelTable table)
    {
        if (!table.IsRunning || (table.Room.players.All(side => side.hp > 0) && table.Call.Now < table.Room.closeRoomTime))
        {
            return;
        }

        DuelPlayer[] standing = [.. table.Room.players.OrderByDescending(side => side.hp)];
        End(table, standing[0].hp > standing[1].hp ? standing[0] : null);
    }

    /// <summary>Names the winner; null is a draw.</summary>
    public static void End(DuelTable table, DuelPlayer? winner)
    {
        table.Room = table.Room with { sessionEnd = true, winnerUid = winner?.userId ?? "" };
        foreach (var side in table.Room.players)
        {
            if (table.PlayerOf(side) is { } player)
            {
                Pay(table, player, hasWon: side.userId == winner?.userId);
            }
        }

        table.Call.SynchroniseBalances();
    }

    /// <summary>
    /// Called when the game has started again. Takes the player out of the duel that was open, unless it is a guided one, which can be
    /// resumed, or is open on another computer.
    /// </summary>
    public static void LeaveByClosing(Player player)
    {
        if (DuelTable.Find(player) is { Room.isTutorial: false } table && !table.IsFollowed)
        {
            Leave(player);
        }
    }

    /// <summary>Takes the player out of their last duel, if it is still open.</summary>
    public static void Leave(Player player)
    {
        if (DuelTable.Find(player) is { } table)
        {
            Leave(table);
            table.Save();
        }
    }

    /// <summary>Leaves the duel, and so loses it. A player who hasn't arrived there yet gets the tokens back instead.</summary>
    public static void Leave(DuelTable table)
    {
        if (table.Room.sessionEnd)
        {
            return;
        }

        if (!table.Player.State.Duel!.HasArrived)
        {
            DuelSearch.Leave(table, table.Player);
            return;
        }

        table.Change(table.Self with { result = DiceResult.NotDiced });
        End(table, table.Other(table.Self));
    }

    /// <summary>The winner may watch one ad for each duel.</summary>
    public static bool PayAd(DuelTable table)
    {
        if (table.Room.rewardReceived || !table.Room.sessionEnd || table.Room.winnerUid != table.Player.Uid)
        {
            return false;
        }

        table.Room = table.Room with { rewardReceived = true };
        table.Player.AddEnergy(table.Call.Tuning.Server.Duel.AdEnergy);
        return true;
    }

    private static void Pay(DuelTable table, Player player, bool hasWon)
    {
        player.State.Counts.Duels++;
        foreach (var prize in hasWon ? table.Room.duelGameRewards : [])
        {
            RewardBook.Pay(player, RewardItem.Of(prize, table.Rules.Rewards.First(row => row.reward == prize).Count));
        }

        // Paid once, so that nobody repeats the lesson for it.
        if (table.Room.isTutorial && !player.State.Gifts.FirstDuelTaken)
        {
            player.State.Gifts.FirstDuelTaken = true;
            player.AddCoins(table.Rules.FirstTimeMoney);
            player.AddEnergy(table.Rules.FirstTimeEnergy);
        }
    }
}
