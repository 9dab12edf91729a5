using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Monetisation;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Backend.Duel;

/// <summary>Lets players look for rivals and throw dice against them. A call about somebody else's room gets an empty answer.</summary>
internal static class DuelCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/duel/join/{serverVersion}", player => DuelSearch.Join(player, isGuided: false));
        calls.Play("guest/duel/join_tutorial", player => DuelSearch.Join(player, isGuided: true));
        calls.InRoom("guest/duel/exitQueue/{room}", Then<ExitDuelQueueResponse>(StopSearch));
        calls.InRoom("guest/duel/secondPlayer/{room}", FindRival);
        calls.InRoom("guest/duel/ready/{room}/{round}", Then<DuelReadyResponse>(table => DuelRounds.Begin(table, RoundOf(table))));
        calls.InRoom("guest/duel/dice/{room}", table => DuelRounds.Throw(table));
        calls.InRoom("guest/duel/dice_tutorial/{room}/{result}", table => DuelRounds.Throw(table, ChosenFace(table)));
        calls.InRoom("guest/duel/move_bot/{room}", table => DuelRounds.ThrowForBot(table));
        calls.InRoom("guest/duel/move_bot_tutorial/{room}/{result}", table => DuelRounds.ThrowForBot(table, ChosenFace(table)));
        calls.InRoom("guest/duel/check/{room}/{round}", Then<DuelRoundCheckResponse>(table => DuelRounds.EndIfOver(table, RoundOf(table))));
        calls.InRoom(
            "guest/duel/check_tutorial/{room}/{round}/{result}",
            Then<DuelRoundCheckResponse>(table => DuelRounds.EndIfOver(table, RoundOf(table), ChosenFace(table))));
        calls.InRoom("guest/duel/repair/{room}", DuelRounds.Repair);
        calls.InRoom("guest/duel/exit/{room}", Then<DuelExitResponse>(DuelEnd.Leave));
        calls.InRoom("guest/duelRewardForAds/{room}", PayAd);
        calls.Play<DuelAddTimerSecondsRequest>(
            "guest/duel/add_seconds/{room}/{seconds}",
            (player, _) =>
                Play(player, Then<DuelAddTimerSecondsResponse>(table => DuelRounds.AddTime(table, player.Call.Number("seconds")))));
    }

    private static void InRoom(this CallMap calls, string address, Func<DuelTable, object?> rule) =>
        calls.Play(address, player => Play(player, rule));

    private static object? Play(Player player, Func<DuelTable, object?> rule)
    {
        if (DuelTable.Find(player) is not { } table || table.Room.id != player.Call.Text("room"))
        {
            return null;
        }

        object? answer = rule(table);
        table.Save();
        return answer;
    }

    private static Func<DuelTable, object?> Then<TResponse>(Action<DuelTable> rule)
        where TResponse : new() =>
        table =>
        {
            rule(table);
            return new TResponse();
        };

    // A game that has reported its player ready may still fail to open the duel, even while the rival plays. It then leaves by this call.
    // Once the player has thrown, "duel/exit" is the way out.
    private static void StopSearch(DuelTable table)
    {
        if (table.Room.sessionEnd)
        {
            // The rival has left first. This game won't show that the player has won, so it wouldn't open a chest either.
            RewardBook.ReturnClaimedChests(table.Player);
        }
        else if (!table.Player.State.Duel!.HasThrown)
        {
            DuelSearch.Leave(table, table.Player);
        }
    }

    private static SecondPlayerResponse FindRival(DuelTable table)
    {
        DuelSearch.Close(table);
        var rival = table.Other(table.Self);
        return new() { url = rival.avatarUrl, name = rival.playerName };
    }

    private static RewardForAdsResponse PayAd(DuelTable table)
    {
        bool isPaid = DuelEnd.PayAd(table);
        table.Call.SynchroniseBalances();
        return new()
        {
            refused = !isPaid,
            nextEnergyValue = table.Player.VisibleEnergy,
            nextCoinValue = table.Player.Coins,
            adsShowedCount = table.Player.CountAds(AdKind.Coins),
            coinTimeRestoring = table.Player.PauseOfAds(AdKind.Coins),
            duelId = table.Room.id,
        };
    }

    private static long RoundOf(DuelTable table) => table.Call.Number("round");

    /// <summary>The face that the game has chosen, if this is one of the first rounds of a guided duel; otherwise null.</summary>
    private static DiceResult? ChosenFace(DuelTable table) =>
        table.Room.isTutorial && table.Room.round <= table.Rules.DebugDiceLimit
        && table.Call.Choice<DiceResult>("result") is > DiceResult.WaitingToDice and < DiceResult.NotDiced and var face ? face : null;
}
