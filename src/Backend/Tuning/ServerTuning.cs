using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Backend.Tuning;

/// <summary>The server's own amounts, named as in server.json; economy.md says how each one is used.</summary>
public sealed record ServerTuning(
    EnergyTuning Energy,
    IReadOnlyList<VillageTuning> Villages,
    BuildingTuning Building,
    SpinTuning Spin,
    AttackTuning Attack,
    RaidTuning Raid,
    WheelTuning Wheel,
    PetsTuning Pets,
    CampaignTuning Campaign,
    AbsenceTuning Absence,
    DuelTuning Duel,
    EventsTuning Events,
    TournamentTuning Tournament,
    CalendarTuning Calendar,
    OffersTuning Offers,
    AdsTuning Ads,
    LeaderboardTuning Leaderboard,
    GeneratedVisitsTuning GeneratedVisits,
    GiftsTuning Gifts,
    StoreTuning Store,
    IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>> Messages,
    IReadOnlyList<BotTuning> Bots);

public sealed record EnergyTuning(long StepMilliseconds, int MaxEnergyPerVillage);

public sealed record VillageTuning(int Level, double CoinFactor, BuildingCosts Costs);

/// <summary>The price of each stage, building by building.</summary>
public sealed record BuildingCosts(
    IReadOnlyList<long> TownHall,
    IReadOnlyList<long> Home,
    IReadOnlyList<long> MarketPlace,
    IReadOnlyList<long> Statue,
    IReadOnlyList<long> Wall);

public sealed record BuildingTuning(int Stages, double RepairShare, long RepairCap, int RatingPerStep, string NextSkinAfterLastVillage);

public sealed record SpinTuning(
    IReadOnlyList<int> Bets,
    IReadOnlyList<int> FreeBets,
    int RoundCoinsTo,
    int DuelWeight,
    int DuelTokensPerBet,
    int ShieldCap,
    int EnergyPerSpareShield,
    double SiegeChancePerBet,
    double SiegeChanceMax,
    int SiegeConsolationEnergy);

public sealed record AttackTuning(
    long Coins,
    IReadOnlyList<double> StageShare,
    double ShieldChance,
    double PetChance,
    double BlockedShare,
    int Rating,
    int BotStageMin,
    int BotStageMax);

public sealed record RaidTuning(
    long Coins,
    int Digs,
    IReadOnlyList<double> Shares,
    double EmptyChance,
    double ChestChancePerBet,
    double ChestChancePerBetUntilFirstPet,
    double ChestChanceMax,
    IReadOnlyList<RaidChestTuning> Chests);

public sealed record RaidChestTuning(string Id, int Weight, int FromLevel);

public sealed record WheelTuning(int EliteWinFactor);

public sealed record PetsTuning(int AwakeHours, int FreeFeedHours, int ExperiencePerPress, IReadOnlyList<PetLevelTuning> Levels);

/// <summary>The experience that a pet of this level needs for the next, and the percentages that each kind of pet works with.</summary>
public sealed record PetLevelTuning(int Level, long Experience, int Raid, int Attack, int Defence);

public sealed record CampaignTuning(
    int ConquestEnergy,
    long TaxesOnConquest,
    int TaxCapHours,
    int RiotsAtOnce,
    int NoCityGiftEnergy,
    IReadOnlyList<int> CityQuads,
    IReadOnlyList<MapChestTuning> MapChests);

public sealed record MapChestTuning(CampaignChestReward Reward, int Weight, int Min, int Max, int FromLevel = 0);

public sealed record AbsenceTuning(
    int FromLevel,
    int HoursPerAttack,
    int MaxAttacks,
    int HoursPerRaid,
    int MaxRaids,
    double RaidShare,
    int RaidCapInRaids,
    int NewsKept);

public sealed record DuelTuning(IReadOnlyDictionary<string, int> FaceWeights, int TownHallCostStage, int AdEnergy);

public sealed record EventsTuning(IReadOnlyList<ScheduledEventTuning> Schedule, int GreatVillageLevel);

public sealed record ScheduledEventTuning(string Event, string Trigger, int FromLevel);

public sealed record TournamentTuning(int Rivals, int ScoreMin, int ScoreMax, double Shape);

public sealed record CalendarTuning(int DayHours, int FromLevel);

public sealed record OffersTuning(IReadOnlyList<FirstOpeningTuning> FirstOpenings);

public sealed record FirstOpeningTuning(string Offer, int AfterDays, int FromLevel);

public sealed record AdsTuning(
    long EmptyEnergyRestoringMilliseconds,
    long BuildingFixRestoringMilliseconds,
    long BuildingUpgradeRestoringMilliseconds,
    long CoinRequiredAmountToShow);

public sealed record LeaderboardTuning(int Rows);

/// <summary>The most coins, before the bet, that the game may claim for a visit that it had to make up without the server.</summary>
public sealed record GeneratedVisitsTuning(long AttackCoinsMax, long RaidCoinsMax);

public sealed record GiftsTuning(GiftTuning ZeroEnergy);

public sealed record GiftTuning(int Energy, long Coins);

public sealed record StoreTuning(IReadOnlyDictionary<string, int> PricesInCents, IReadOnlyList<CoinOfferTuning> NotEnoughCoins)
{
    /// <summary>The smallest pack that brings so many coins, or else the largest.</summary>
    public CoinOfferTuning PackFor(long coins) => NotEnoughCoins.FirstOrDefault(pack => pack.CoinsUpTo >= coins) ?? NotEnoughCoins[^1];
}

/// <summary>Coins for a building: as many as are missing, but never so few that they would be cheaper in the shop.</summary>
public sealed record CoinOfferTuning(string Product, long CoinsFrom, long CoinsUpTo);

/// <summary>A rival that the server plays. <paramref name="NameIn"/> holds the names in other languages.</summary>
public sealed record BotTuning(
    string Uid,
    string Name,
    int Avatar,
    int VillageOffset,
    double Wealth,
    int RatingStart,
    int RatingPerDay,
    bool SameCountry,
    IReadOnlyDictionary<string, string>? NameIn = null);
