using System.Globalization;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Village;

/// <summary>
/// Describes an attack as the game shows it: the village, what each building pays, and whom the player may choose instead.
/// </summary>
internal sealed class AttackRecords(Player player, VisitState visit)
{
    // Before the stone flies, nobody can tell from the sum that a guard stands in its way.
    private double Hoard => visit.Offer!.Max() * visit.Bet / (visit.IsBlocked() ? player.Call.Tuning.Server.Attack.BlockedShare : 1);

    /// <summary>The key that is sent with each friend who can be chosen. It changes when the player has made an attack.</summary>
    public static string KeyOf(Player player) => player.State.Counts.Attacks.ToString(CultureInfo.InvariantCulture);

    public PlayerAttackResponse Describe(Rival rival, VillageState village) => new()
    {
        village = new VillageRecords(player.Call.Tuning).Describe(village, shields: 0),
        rewards = new()
        {
            townHall = Describe(village, HouseBonus.TownHall),
            home = Describe(village, HouseBonus.Home),
            marketPlace = Describe(village, HouseBonus.Marketplace),
            statue = Describe(village, HouseBonus.Statue),
            wall = Describe(village, HouseBonus.Wall),
        },
        isDefenceAvailable = visit.IsBlocked(),
        isDefenceAvoidedByAttackPet = visit.IsGuardBroken,
        isDefenceCalledByDefencePet = visit.IsBlocked() && visit.Guard == Guard.Pet,
        multiplier = visit.Bet,
        victim = rival.Describe(Hoard),
        friendsAsVictims = DescribeFriends(),
    };

    private PlayerAttackRewardsBuilding Describe(VillageState village, HouseBonus building)
    {
        var struck = Visits.Strike(village[building]);
        return new()
        {
            nextLevel = struck.Stage,
            nextStatus = struck.IsBroken ? HouseStatus.Broken : HouseStatus.None,
            coins = visit.Offer![(int)building],
            multiplier = visit.Bet,
        };
    }

    private IReadOnlyList<OutputOpponent> DescribeFriends() =>
    [
        .. Rivals.FindFriends(player).Where(friend => friend.Id != visit.Victim).Select(friend => new OutputOpponent
        {
            Avatar = friend.Document.Avatar,
            Name = friend.Document.Name,
            Rating = friend.Document.Rating,
            Uid = friend.Id,
            Key = KeyOf(player),
        }),
    ];
}
