using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>Lets a player dig in another village, once for each raid that the reels have granted.</summary>
internal static class RaidCalls
{
    private const int Refused = 1;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/village/raid", Show);
        calls.Play("guest/fake/randomRaidVillage", Show);
        calls.Play("guest/village/raid/finish/{digs}", Finish);
    }

    private static PlayerRaidResponse? Show(Player player)
    {
        if (player.State.Visit is not { Kind: SlotType.Raid } visit)
        {
            return null;
        }

        Rival rival = Rivals.Find(player.Call, visit.Victim);
        IReadOnlyList<long> offer = visit.Offer ?? Bury(player, rival);
        player.State.Visit = visit with { Offer = offer };
        return new PlayerRaidResponse
        {
            village = new VillageRecords(player.Call.Tuning).Describe(Visits.VillageOf(player, rival), shields: 0),
            availableDigs = offer.Count,
            pits = [.. offer.Select(coins => new PitParameters { coins = coins })],
            clearCoins = offer.Sum(),
            multiplier = visit.Bet,
            victim = rival.Describe(player.Call.Tuning.Server.Raid.Coins * rival.Wealth * player.CoinFactor),
        };
    }

    private static IReadOnlyList<long> Bury(Player player, Rival rival)
    {
        RaidTuning rules = player.Call.Tuning.Server.Raid;
        Random random = player.Call.Random;
        double[] shares = [.. rules.Shares];
        random.Shuffle(shares);
        double coins = rules.Coins * rival.Wealth * player.CoinFactor;
        return [.. shares.Select(share => random.NextDouble() < rules.EmptyChance ? 0 : (long)(coins * share))];
    }

    /// <summary>Pays what the pits held. A raid is only over when all of them are dug up.</summary>
    private static VillageFinishRaidResponse Finish(Player player)
    {
        if (player.State.Visit is not { Kind: SlotType.Raid, Offer: { } offer } visit)
        {
            return new() { result = Refused, error = "There is no raid to finish." };
        }

        if (player.Call.Text("digs") != string.Join('-', Enumerable.Range(0, offer.Count)))
        {
            return new() { result = Refused, error = "These are not the pits of this raid." };
        }

        player.AddCoins(offer.Sum() * visit.Bet);
        if (Player.Find(player.Call, visit.Victim) is { } victim)
        {
            victim.TakeCoins(LossOf(victim));
            Visits.Tell(victim, player, InteractionType.Raid);
            victim.Save();
        }

        Rivals.EndVisit(player, visit);
        return new();
    }

    private static long LossOf(Player victim)
    {
        ServerTuning tuning = victim.Call.Tuning.Server;
        return (long)Math.Min(victim.Coins * tuning.Absence.RaidShare, tuning.Absence.RaidCapInRaids * tuning.Raid.Coins * victim.CoinFactor);
    }
}
