/*
 * Builds whole attack and raid responses in the server's own format from random numbers, so they
 * can be handled like real ones. Both start from a village of five intact buildings. An attack
 * then derives a reward from each building, while a raid adds pits with coins. The bet and the
 * victim are passed through as given.
 */
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Makes up a village to visit, for when the one that the server names has no building.</summary>
internal sealed class GeneratedVisits(Random random)
{
    private const int Level = 10;
    private const int Digs = 3;

    /// <summary>
    /// Adds up the five stages, so a single building at stage 1 is enough to keep the server's
    /// village.
    /// </summary>
    public static bool IsEmpty(VillageParameters village) =>
        village.home.stage + village.wall.stage + village.statue.stage + village.townHall.stage + village.marketPlace.stage == 0;

    /// <summary>The player's pet strikes this village. The victim is still the one that the server has named.</summary>
    public PlayerAttackResponse Attack(int multiplier, VictimResponse victim)
    {
        // Made once and kept, because the rewards below must be worked out from the same random
        // levels that the response shows.
        var village = Village();
        return new PlayerAttackResponse
        {
            multiplier = multiplier,
            victim = victim,
            village = village,
            isDefenceAvoidedByAttackPet = true,
            rewards = new PlayerAttackRewards
            {
                home = Reward(village.home, multiplier),
                wall = Reward(village.wall, multiplier),
                statue = Reward(village.statue, multiplier),
                townHall = Reward(village.townHall, multiplier),
                marketPlace = Reward(village.marketPlace, multiplier),
            },
        };
    }

    public PlayerRaidResponse Raid(int multiplier, VictimResponse victim)
    {
        // Next leaves out its upper bound, so a pit holds 10 to 390 coins in steps of ten. There
        // are four pits for three digs.
        PitParameters[] pits = [.. Enumerable.Range(0, Digs + 1).Select(_ => new PitParameters { coins = random.Next(1, 40) * 10 })];
        return new PlayerRaidResponse
        {
            multiplier = multiplier,
            victim = victim,
            village = Village(),
            pits = pits,
            availableDigs = Digs,
            isPetAvailable = true,
            clearCoins = pits.Sum(pit => pit.coins),
        };
    }

    private VillageParameters Village() => new()
    {
        level = Level,
        home = Building(HouseBonus.Home),
        wall = Building(HouseBonus.Wall),
        statue = Building(HouseBonus.Statue),
        townHall = Building(HouseBonus.TownHall),
        marketPlace = Building(HouseBonus.Marketplace),
    };

    private VillageBuildingParameters Building(HouseBonus type)
    {
        // Gives 2, 3 or 4, never 0, so IsEmpty is false for a generated village.
        int stage = random.Next(2, 5);
        return new VillageBuildingParameters { type = type.ToString(), status = HouseStatus.Ok, level = stage, stage = stage };
    }

    /// <summary>
    /// The coins are 1000 to 2900 before the bet, which travels beside them unapplied: a draw of 12
    /// with a bet of 3 gives coins 1200 and multiplier 3. A building of level 4 goes to level 3 and
    /// is broken.
    /// </summary>
    private PlayerAttackRewardsBuilding Reward(VillageBuildingParameters building, int multiplier) => new()
    {
        coins = random.Next(10, 30) * 100,
        nextLevel = building.level - 1,
        nextStatus = building.level > 0 ? HouseStatus.Broken : HouseStatus.None,
        multiplier = multiplier,
    };
}
