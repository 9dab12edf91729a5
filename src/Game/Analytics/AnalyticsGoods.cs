/*
 * Names the goods, reasons and activities of the economy and turns each into its report id. The
 * converter uses a member's number as the index into an array of strings, so numbers and arrays
 * must keep the same order. A new member needs its string at the same place, or the lookup throws
 * IndexOutOfRangeException.
 */
namespace HoardQuest.Game.Analytics;

/// <summary>What the player does away from the slot machine.</summary>
public enum ZAnalyticsGameplayType
{
    Duel = 0,
    VillageAttack = 1,
    VillageRaid = 2,
}

/// <summary>What the player gains and spends.</summary>
public enum ZAnalyticsGoodsType
{
    Energy = 0,
    Coins = 1,
    PetFood = 2,
    PetExp = 3,
    DuelToken = 4,
}

/// <summary>Why the player gains or spends something.</summary>
public enum ZAnalyticsMovementReasonType
{
    Attack = 0,
    Raid = 1,
    MapChest = 2,
    WatchAd = 3,
    CollectCollection = 4,
    BuyInApp = 5,
    BonusTournament = 6,
    Wheel = 7,
    DailyBonus = 8,
    RaidChest = 9,
    VillageChest = 10,
    BonusLamp = 11,
    DailyFood = 12,
    DuelRepair = 13,
    BuildingUpgrade = 14,
    CollectionChest = 15,
    Duel = 16,
    Slot = 17,
    SlotSpinResult = 18,
    PetRoom = 19,
    EventReward = 20,
}

/// <summary>What goods and reasons are called in reports.</summary>
public static class AnalyticsEnumIdConverter
{
    private static readonly string[] Goods = ["energy", "coins", "pet_food", "pet_exp", "duel_token"];

    /// <summary>
    /// The ids can't be derived from the member names: BuyInApp is 5 and gives "buy_iap",
    /// BonusTournament is 6 and gives "tournament_reward", BuildingUpgrade is 14 and gives
    /// "building_village".
    /// </summary>
    private static readonly string[] Reasons =
    [
        "attack", "raid", "map_chest", "watch_ad", "collect_collection", "buy_iap", "tournament_reward", "wheel", "daily_bonus",
        "raid_chest", "village_chest", "bonus_lamp", "daily_food", "duel_repair", "building_village", "collection_chest", "duel",
        "slot", "slot_spin_result", "pet_room", "event_reward",
    ];

    /// <summary>
    /// VillageAttack is 1 and gives "attack", without the village.
    /// </summary>
    private static readonly string[] Gameplays = ["duel", "attack", "raid"];

    public static string GetGoodsIdByType(ZAnalyticsGoodsType type) => Goods[(int)type];

    public static string GetMovementReasonIdByType(ZAnalyticsMovementReasonType type) => Reasons[(int)type];

    public static string GetGameplayIdByType(ZAnalyticsGameplayType type) => Gameplays[(int)type];
}
