/*
 * Carries a raid from the first look at the village to the payment. Show takes up the visit and
 * has Bury fill the pits once; the result is stored in the player's state, so later calls show the
 * same pits. Finish accepts the raid only when all pits are dug, then Pay hands out the coins and
 * the visit ends. A chest takes another way: it is owed to the player as soon as it is buried.
 * DigForAbsent goes through Show first, because Pay needs filled pits.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Push;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.App;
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

    /// <summary>Digs up everything for a player who has left their raid.</summary>
    public static void DigForAbsent(Player player)
    {
        Show(player);
        Pay(player, player.State.Visit!);
    }

    private static PlayerRaidResponse? Show(Player player)
    {
        if (Visits.TakeUp(player, SlotType.Raid) is not { } visit)
        {
            return null;
        }

        var rival = Rivals.Find(player.Call, visit.Victim);
        // Burying draws by chance and may owe the player a chest, so it must happen only once for
        // each visit.
        if (visit.Offer is null)
        {
            player.State.Visit = visit = Bury(player, visit, rival);
        }

        // Pits beyond the number of digs exist only through the racoon. With 3 digs and 4 pits,
        // the first three make up clearCoins and the fourth additionalCoins.
        var pits = visit.Offer!;
        var rules = player.Call.Tuning.Server.Raid;
        return new PlayerRaidResponse
        {
            village = new VillageRecords(player.Call.Tuning).Describe(Visits.VillageOf(player, rival), shields: 0),
            availableDigs = rules.Digs,
            isPetAvailable = pits.Count > rules.Digs,
            pits =
            [
                .. pits.Select((coins, pit) =>
                    new PitParameters { coins = coins, gameObject = visit.Chest?.Pit == pit ? visit.Chest.Id : "" }),
            ],
            clearCoins = pits.Take(rules.Digs).Sum(),
            additionalCoins = pits.Skip(rules.Digs).Sum(),
            multiplier = visit.Bet,
            victim = rival.Describe(rules.Coins * rival.Wealth * player.CoinFactor),
        };
    }

    private static VisitState Bury(Player player, VisitState visit, Rival rival)
    {
        var call = player.Call;
        var rules = call.Tuning.Server.Raid;
        // Shuffle works in place, so it gets a copy; otherwise it would reorder the shares of the
        // tuning itself.
        double[] shares = [.. rules.Shares];
        call.Random.Shuffle(shares);
        double coins = rules.Coins * rival.Wealth * player.CoinFactor;
        // The chest is drawn after the shuffle, since its pit points into the shuffled shares.
        var chest = BuryChest(player, visit.Bet);
        // The other pits share the coins that would have lain where the chest is.
        double rest = chest is null ? 1 : 1 - shares[chest.Pit];
        // With 1,000 coins, shares of 0.5, 0.3 and 0.2 and the chest in the last pit, the rest is
        // 0.8 and the pits hold 625, 375 and 0. Without a chest the comparison with null is false
        // for each pit, and they hold 500, 300 and 200.
        long[] full = [.. shares.Select((share, pit) => pit == chest?.Pit ? 0 : (long)Math.Round(coins * share / rest))];
        // Each pit is emptied by a draw of its own, so all of them may come out empty; the full
        // amounts are kept for that case.
        List<long> pits = [.. full.Select(held => call.Random.NextDouble() < rules.EmptyChance ? 0 : held)];
        if (pits.Sum() == 0)
        {
            // Nobody comes home from a raid without a coin.
            pits = [.. full];
        }

        // The racoon's pit comes last, because Show tells it apart by its place. It is added after
        // the check for empty pits, so it can't hide that the others hold nothing. Its strength is
        // a percentage: 20 of 1,000 coins adds 200.
        if (player.State.Pets.AtWork(PetsState.Racoon, call, call.Now) is { } racoon)
        {
            pits.Add((long)Math.Round(coins * racoon.Raid / 100));
        }

        if (chest is not null)
        {
            RewardBook.OweChest(player, chest.Id);
        }

        return visit with { Victim = rival.Uid, Offer = pits, Chest = chest };
    }

    // A chest is worth nothing before there is a collection for its cards.
    private static BuriedChest? BuryChest(Player player, int bet)
    {
        var call = player.Call;
        var rules = call.Tuning.Server.Raid;
        // The chance grows with the bet up to a ceiling. At 0.02 for each bet, a bet of 5 gives
        // 0.1, or 0.08 if that is the most allowed.
        double perBet = player.State.Pets.Found.Count > 0 ? rules.ChestChancePerBet : rules.ChestChancePerBetUntilFirstPet;
        bool hasCards = player.State.Cards.Collections.Count > 0
            && player.Level >= call.Tuning.Settings<MechanicsUnlockSettings>().unlockCardCollectionsNecessaryLevel;
        if (!hasCards || call.Random.NextDouble() >= Math.Min(rules.ChestChanceMax, bet * perBet))
        {
            return null;
        }

        RaidChestTuning[] chests = [.. rules.Chests.Where(chest => chest.FromLevel <= player.Level)];
        // The pit is drawn from 0 to one below the number of digs, so the chest never lies in the
        // racoon's pit.
        return new BuriedChest(call.Random.Next(rules.Digs), call.Random.Draw(chests, chest => chest.Weight).Id);
    }

    /// <summary>Pays what the pits held. A raid is only over when all of them are dug up.</summary>
    private static VillageFinishRaidResponse Finish(Player player)
    {
        // A visit whose pits were never filled doesn't match either, so a raid can't be finished
        // before it was shown.
        if (Visits.TakeUp(player, SlotType.Raid, isShown: true) is not { Offer: { } pits } visit)
        {
            return Visits.WasMade(player, SlotType.Raid) ? new() : new() { result = Refused, error = "There is no raid to finish." };
        }

        // Four pits need exactly "0-1-2-3", in this order and with the racoon's pit included. A
        // refusal leaves the visit as it is, so the game can try again.
        if (player.Call.Text("digs") != string.Join('-', Enumerable.Range(0, pits.Count)))
        {
            return new() { result = Refused, error = "These are not the pits of this raid." };
        }

        Pay(player, visit);
        Visits.End(player, visit);
        return new();
    }

    private static void Pay(Player player, VisitState visit)
    {
        var pits = visit.Offer!;
        // The sum comes from the stored pits and not from what Rob takes, so it is the same with
        // or without a victim to load.
        player.AddCoins(pits.Sum() * visit.Bet);
        if (Visits.FindVictim(player, visit) is { } victim)
        {
            Visits.Rob(victim);
            Visits.Tell(victim, new NewsState(InteractionType.Raid, player.State.Name, player.State.Avatar, player.Call.Now));
            Messenger.Tell(victim, victim.Settings<OneSignalSettings>().villageRaidedTemplateId, player.State.Name);
            victim.Save();
        }

        // A single pit without coins makes the raid an ordinary one; the racoon's pit counts too.
        bool isPerfect = pits.All(coins => coins > 0);
        player.Events.AddChips(game => isPerfect ? game.ChipsForPerfectRaid : game.ChipsForRaid);
    }
}
