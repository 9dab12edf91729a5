/*
 * Turns a stored village into the two shapes that clients read, the village parameters and the
 * model in the player's document. Both go through the same description of a single building, so
 * stage, skin, status and prices agree between them. Prices and skins come from the tuning at the
 * village's level, capped at the last village that the tuning has. Nothing here changes the
 * village or charges for anything; callers pass the state in and get numbers back.
 */
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Players;

/// <summary>Describes villages as clients know them: with the prices and the architecture of each building's next step.</summary>
internal sealed class VillageRecords(TuningFiles tuning)
{
    /// <summary>
    /// Taken once at construction, whereas villages and their settings are looked up through the
    /// tuning at each call.
    /// </summary>
    private readonly BuildingTuning _building = tuning.Server.Building;

    public VillageParameters Describe(VillageState village, int shields) => new()
    {
        level = LevelOf(village),
        defenceLevel = shields,
        showedCongrats = village.ShowedCongrats,
        home = Describe(village, HouseBonus.Home),
        marketPlace = Describe(village, HouseBonus.Marketplace),
        statue = Describe(village, HouseBonus.Statue),
        townHall = Describe(village, HouseBonus.TownHall),
        wall = Describe(village, HouseBonus.Wall),
    };

    /// <summary>
    /// Level and stage both carry the building's stage, not the village's level. The next stage
    /// stops at the last one: with 5 stages, 4 gives 5, and 5 stays 5.
    /// </summary>
    public VillageBuildingParameters Describe(VillageState village, HouseBonus building)
    {
        var state = village[building];
        return new()
        {
            level = state.Stage,
            stage = state.Stage,
            nextStage = Math.Min(state.Stage + 1, _building.Stages),
            skin = SkinOf(LevelOf(village)),
            nextSkin = NextSkin(LevelOf(village), state),
            type = building.ToString(),
            status = StatusOf(state),
            fixCost = FixCost(village, building),
            upgradeCost = UpgradeCost(village, building),
        };
    }

    /// <summary>The village as the player's document shows it.</summary>
    public FirestoreVillageModel Publish(VillageState village, int shields) => new()
    {
        defenceLevel = shields,
        home = Publish(village, HouseBonus.Home),
        marketPlace = Publish(village, HouseBonus.Marketplace),
        statue = Publish(village, HouseBonus.Statue),
        townHall = Publish(village, HouseBonus.TownHall),
        wall = Publish(village, HouseBonus.Wall),
    };

    /// <summary>The price of the next stage; 0 for a finished building.</summary>
    public long UpgradeCost(VillageState village, HouseBonus building) =>
        village[building].Stage < _building.Stages ? CostsOf(village, building)[village[building].Stage] : 0;

    /// <summary>The price of a repair; 0 where nothing stands.</summary>
    public long FixCost(VillageState village, HouseBonus building)
    {
        // The cap grows with the village's coin factor. The price is worked out whether or not the
        // building is broken, so only the status tells if a repair is due.
        double most = _building.RepairCap * tuning.Server.Villages[LevelOf(village)].CoinFactor;
        return (long)Math.Round(Math.Min(StandingCost(village, building) * _building.RepairShare, most));
    }

    private BuildingModel Publish(VillageState village, HouseBonus building)
    {
        var described = Describe(village, building);
        return new()
        {
            level = described.level,
            status = described.status,
            type = building,
            currentCost = StandingCost(village, building),
            upgradeCost = described.upgradeCost,
            fixCost = described.fixCost,
            stage = described.stage,
            nextStage = described.nextStage,
            skin = described.skin,
            nextSkin = described.nextSkin,
        };
    }

    /// <summary>
    /// The price list starts at 0 with the first stage, so a building at stage 3 has cost entry 2
    /// last, and entry 3 is its next upgrade.
    /// </summary>
    private long StandingCost(VillageState village, HouseBonus building) =>
        village[building].Stage is > 0 and var stage ? CostsOf(village, building)[stage - 1] : 0;

    private IReadOnlyList<long> CostsOf(VillageState village, HouseBonus building)
    {
        var costs = tuning.Server.Villages[LevelOf(village)].Costs;
        return building switch
        {
            HouseBonus.TownHall => costs.TownHall,
            HouseBonus.Home => costs.Home,
            HouseBonus.Marketplace => costs.MarketPlace,
            HouseBonus.Statue => costs.Statue,
            _ => costs.Wall,
        };
    }

    private int LevelOf(VillageState village) => village.LevelAmong(tuning.Server.Villages);

    // Clients take a building for finished when its next step would be of another architecture.
    private HouseSkin NextSkin(int level, BuildingState state) =>
        state.Stage < _building.Stages ? SkinOf(level)
        : level + 1 < tuning.Server.Villages.Count ? SkinOf(level + 1)
        : Enum.Parse<HouseSkin>(_building.NextSkinAfterLastVillage);

    /// <summary>
    /// The settings need an entry for each village level, and its skin must match a HouseSkin name,
    /// including case, or this throws.
    /// </summary>
    private HouseSkin SkinOf(int level) => Enum.Parse<HouseSkin>(tuning.Settings<VillageSettings>().levelSettings[level].skin);

    /// <summary>
    /// Stage 0 is tested first, so an empty plot is None even if it is marked as broken.
    /// </summary>
    private static HouseStatus StatusOf(BuildingState state) =>
        state.Stage == 0 ? HouseStatus.None : state.IsBroken ? HouseStatus.Broken : HouseStatus.Ok;
}
