using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tuning;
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
        calls.Play("guest/village/attack/{building}", Strike);
    }

    /// <summary>Shows the village that will be attacked; the same one however often the game asks.</summary>
    private static PlayerAttackResponse? Show(Player player)
    {
        if (player.State.Visit is not { Kind: SlotType.Attack } visit)
        {
            return null;
        }

        Rival rival = Rivals.Find(player.Call, visit.Victim);
        VillageState village = Visits.VillageOf(player, rival);
        if (visit.Offer is null)
        {
            player.State.Visit = visit = Offer(player, visit, rival, village);
        }

        return Describe(player, visit, rival, village);
    }

    private static VisitState Offer(Player player, VisitState visit, Rival rival, VillageState village)
    {
        AttackTuning rules = player.Call.Tuning.Server.Attack;
        bool isGuarded = Player.Find(player.Call, rival.Uid) is { } owner
            ? owner.State.Shields > 0
            : player.Call.Random.NextDouble() < rules.ShieldChance;
        double coins = rules.Coins * rival.Wealth * player.CoinFactor * (isGuarded ? rules.BlockedShare : 1);
        return visit with
        {
            IsGuarded = isGuarded,
            Offer = [.. village.Buildings.Select(building => (long)(coins * rules.StageShare[building.Stage]))],
        };
    }

    private static PlayerAttackResponse Describe(Player player, VisitState visit, Rival rival, VillageState village)
    {
        PlayerAttackRewardsBuilding Reward(HouseBonus building)
        {
            BuildingState struck = Visits.Strike(village[building]);
            return new()
            {
                nextLevel = struck.Stage,
                nextStatus = struck.IsBroken ? HouseStatus.Broken : HouseStatus.None,
                coins = visit.Offer![(int)building],
                multiplier = visit.Bet,
            };
        }

        return new PlayerAttackResponse
        {
            village = new VillageRecords(player.Call.Tuning).Describe(village, shields: 0),
            rewards = new()
            {
                townHall = Reward(HouseBonus.TownHall),
                home = Reward(HouseBonus.Home),
                marketPlace = Reward(HouseBonus.Marketplace),
                statue = Reward(HouseBonus.Statue),
                wall = Reward(HouseBonus.Wall),
            },
            isDefenceAvailable = visit.IsGuarded,
            multiplier = visit.Bet,
            victim = rival.Describe(visit.Offer!.Max()),
        };
    }

    private static VillageAttackResponse Strike(Player player)
    {
        HouseBonus building = player.Call.Choice<HouseBonus>("building");
        if (player.State.Visit is not { Kind: SlotType.Attack, Offer: { } offer } visit)
        {
            return new() { result = Refused, error = "There is no attack to make.", rating = (int)player.State.Rating };
        }

        long coins = offer[(int)building] * visit.Bet;
        player.AddCoins(coins);
        player.State.Rating += player.Call.Tuning.Server.Attack.Rating;
        if (Player.Find(player.Call, visit.Victim) is { } victim)
        {
            Damage(victim, player, building, visit.IsGuarded);
        }

        Rivals.EndVisit(player, visit);
        return new() { coins = coins, rating = (int)player.State.Rating };
    }

    private static void Damage(Player victim, Player attacker, HouseBonus building, bool isGuarded)
    {
        if (!isGuarded)
        {
            VillageState village = victim.State.Village;
            victim.State.Village = village.With(building, Visits.Strike(village[building]));
        }
        else if (victim.State.Shields > 0)
        {
            victim.State.Shields--;
        }

        Visits.Tell(victim, attacker, isGuarded ? InteractionType.AttackFailed : InteractionType.AttackSuccessful);
        victim.Save();
    }
}
