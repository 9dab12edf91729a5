/*
 * Carries an attack from the first look at the village to the blow. Show takes up the visit, draws
 * the guard and the coins for each building once, and stores them in the player's state;
 * ShowChosen may swap the victim first. Strike then pays from that stored offer, harms the victim
 * if there is a player to harm, and ends the visit. So the offer must exist before anything
 * strikes, which is why StrikeForAbsent goes through Show as well.
 */
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Push;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>Lets a player strike one building of another village, once for each attack that the reels have granted.</summary>
internal static class AttackCalls
{
    private const int Refused = 2;

    public static void Add(CallMap calls)
    {
        calls.Play("guest/village/attack", Show);
        calls.Play("guest/fake/randomEnemyVillage", Show);
        calls.Play("guest/village/attack/concrete/{player}/{key}", ShowChosen);
        calls.Play("guest/village/attack/{building}", Strike);
    }

    /// <summary>Strikes for a player who has left their attack, where it pays most.</summary>
    public static void StrikeForAbsent(Player player)
    {
        // Show makes the offer if there is none yet and replaces the visit in the state, so the
        // visit is read only afterwards. The player must have an attack to make. On a tie, MaxBy
        // takes the first building.
        Show(player);
        var visit = player.State.Visit!;
        Strike(player, visit, Enum.GetValues<HouseBonus>().MaxBy(building => visit.Offer![(int)building]));
    }

    /// <summary>Shows the village that will be attacked; the same one however often the game asks.</summary>
    private static PlayerAttackResponse? Show(Player player)
    {
        if (Visits.TakeUp(player, SlotType.Attack) is not { } visit)
        {
            return null;
        }

        var rival = Rivals.Find(player.Call, visit.Victim);
        var village = Visits.VillageOf(player, rival);
        // The guard and the coins are drawn by chance, so they are stored; drawing them at each
        // call would let the game ask until it liked the answer.
        if (visit.Offer is null)
        {
            player.State.Visit = visit = Offer(player, visit, rival, village);
        }

        return new AttackRecords(player, visit).Describe(rival, village);
    }

    /// <summary>Turns the attack against a friend whom the game has offered. If that friend can't be chosen, the victim stays.</summary>
    private static PlayerAttackResponse? ShowChosen(Player player)
    {
        string chosen = player.Call.Text("player");
        // The key is the player's count of attacks, so one that was sent before the latest attack
        // no longer fits. Choosing the present victim again changes nothing, and so doesn't draw a
        // new guard.
        if (Visits.TakeUp(player, SlotType.Attack, isShown: true) is { } visit
            && visit.Victim != chosen
            && player.Call.Text("key") == AttackRecords.KeyOf(player)
            && Rivals.FindFriends(player).Any(neighbour => neighbour.Id == chosen))
        {
            // Only the kind and the bet are carried over. Without an offer, Show below draws the
            // guard and the coins afresh for the friend.
            player.State.Visit = new VisitState(visit.Kind, visit.Bet, chosen);
        }

        return Show(player);
    }

    private static VisitState Offer(Player player, VisitState visit, Rival rival, VillageState village)
    {
        var call = player.Call;
        var rules = call.Tuning.Server.Attack;
        var guard = Visits.FindOwner(call, rival) is { } owner ? Visits.GuardOf(owner, call.Now) : DrawGuard(player);
        // The guard is settled before the coins, because IsBlocked depends on it. The lion gets
        // its chance only where there is a guard to break.
        visit = visit with
        {
            Victim = rival.Uid,
            Guard = guard,
            IsGuardBroken = guard != Guard.None
                && player.State.Pets.AtWork(PetsState.Lion, call, call.Now) is { } lion
                && call.Random.Succeeds(lion.Attack),
        };
        double coins = rules.Coins * rival.Wealth * player.CoinFactor * (visit.IsBlocked() ? rules.BlockedShare : 1);
        // The bet isn't in these sums; Strike multiplies by it. With 3,000 coins and a share of
        // 0.4 for its stage, a building offers 1,200, which pays 3,600 at a bet of 3.
        return visit with { Offer = [.. village.Buildings.Select(building => (long)Math.Round(coins * rules.StageShare[building.Stage]))] };
    }

    private static Guard DrawGuard(Player player)
    {
        if (Rivals.IsBeforeFirstAttack(player))
        {
            return Guard.None;
        }

        var rules = player.Call.Tuning.Server.Attack;
        // One draw decides between all three. With chances of 0.2 for a shield and 0.1 for a pet,
        // 0.15 gives a shield, 0.25 a pet and 0.3 nothing.
        double drawn = player.Call.Random.NextDouble();
        return drawn < rules.ShieldChance ? Guard.Shield : drawn < rules.ShieldChance + rules.PetChance ? Guard.Pet : Guard.None;
    }

    private static VillageAttackResponse Strike(Player player)
    {
        var building = player.Call.Choice<HouseBonus>("building");
        if (Visits.TakeUp(player, SlotType.Attack, isShown: true) is not { } visit)
        {
            // A repeated call for an attack that is already made isn't an error: it gets the
            // present rating, but no coins a second time.
            return Visits.WasMade(player, SlotType.Attack)
                ? new() { rating = (int)player.State.Rating }
                : new() { result = Refused, error = "There is no attack to make.", rating = (int)player.State.Rating };
        }

        long coins = Strike(player, visit, building);
        Visits.End(player, visit);
        return new() { coins = coins, rating = (int)player.State.Rating };
    }

    private static long Strike(Player player, VisitState visit, HouseBonus building)
    {
        long coins = visit.Offer![(int)building] * visit.Bet;
        player.AddCoins(coins);
        player.State.Rating += player.Call.Tuning.Server.Attack.Rating;
        // Without a victim to load, the attacker is paid all the same.
        if (Visits.FindVictim(player, visit) is { } victim)
        {
            Damage(victim, player, building, visit);
        }

        player.Events.AddChips(game => visit.IsBlocked() ? game.ChipsForBlockedAttack : game.ChipsForAttack);
        return coins;
    }

    private static void Damage(Player victim, Player attacker, HouseBonus building, VisitState visit)
    {
        // The guard was fixed when the village was shown, and the shields may have run out since,
        // hence the second check. A shield is also spent when the lion has broken through it.
        if (visit.Guard == Guard.Shield && victim.State.Shields > 0)
        {
            victim.State.Shields--;
        }

        if (!visit.IsBlocked())
        {
            // The blow falls on the village as it is now, which may differ from the one the
            // attacker was shown.
            var village = victim.State.Village;
            victim.State.Village = village.With(building, Visits.Strike(village[building]));
        }

        var outcome = visit.IsBlocked() ? InteractionType.AttackFailed : InteractionType.AttackSuccessful;
        Visits.Tell(victim, new NewsState(outcome, attacker.State.Name, attacker.State.Avatar, attacker.Call.Now));
        Messenger.Tell(victim, victim.Settings<OneSignalSettings>().villageUnderAttackTemplateId, attacker.State.Name);
        // The victim is saved here, after the shield, the village and the news have changed.
        victim.Save();
    }
}
