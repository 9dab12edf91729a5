/*
 * Builds a complete village model from the server's record: first the five buildings, then the
 * shields, the skins and the level. The order of calls matters, since the model looks up its skin
 * by level in the list it was given before.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Turns the server's record of a village into a model of it.</summary>
public sealed class VillageParametersToVillageModelAdapter(Container container, IReadOnlyList<VillageLevelSettings> levelSettings)
{
    public VillageModel Convert(VillageParameters village)
    {
        // Created through the container, which fills the injected analytics and ad fields; a plain
        // new would leave them null.
        var model = container.Create<VillageModel>();
        model.SetHouseModels(
        [
            Convert(HouseBonus.TownHall, village.townHall),
            Convert(HouseBonus.Home, village.home),
            Convert(HouseBonus.Marketplace, village.marketPlace),
            Convert(HouseBonus.Statue, village.statue),
            Convert(HouseBonus.Wall, village.wall),
        ]);
        model.SetGuards(village.defenceLevel);
        // Must come before Begin, which indexes this list: with 10 levels, a level of 12 becomes 9
        // and picks the last skin.
        model.SetSkins(levelSettings.Select(level => level.skin));
        // A level beyond those in the settings means the last village.
        model.Begin(Math.Clamp(village.level, 0, Math.Max(0, levelSettings.Count - 1)));
        model.SetShowedCongrats(village.showedCongrats);
        return model;
    }

    /// <summary>
    /// Fills the house completely before SetHouseModels gets it, because that method announces the
    /// village at once.
    /// </summary>
    private static HouseModel Convert(HouseBonus bonus, VillageBuildingParameters building)
    {
        HouseModel house = new(bonus);
        house.SetSkin(building.skin);
        house.SetLevel(building.level);
        house.SetStatus(building.status);
        house.SetFixValue(building.fixCost);
        house.SetUpgradeValue(building.upgradeCost);
        house.SetNextSkin(building.nextSkin);
        house.SetStage(building.stage);
        house.SetNextStage(building.nextStage);
        return house;
    }
}
