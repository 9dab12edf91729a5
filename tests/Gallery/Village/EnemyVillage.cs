using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>Somebody else's village under attack: one house struck, one behind its shield.</summary>
public sealed class EnemyVillage : Exhibit
{
    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        VillageSketch view = systems.Stage.Permanent.Add(new VillageSketch());
        VillageBuildingParameters house = new() { stage = 4, status = HouseStatus.Ok };
        view.Visit(new VillageParameters { level = 1, townHall = house, home = house, marketPlace = house, statue = house, wall = house }, "Dario");
        view.Offer([478_800, 235_190, 1_235_190, 999_990, 168_000]);
        view[HouseBonus.Home].Strike(isGuarded: false);
        view[HouseBonus.Wall].Strike(isGuarded: true);
    }
}
