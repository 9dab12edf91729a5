using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>The player's village, half built, with one house in ruins.</summary>
public sealed class OwnVillage : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        VillageSketch view = systems.Stage.Permanent.Add(new VillageSketch());
        view.Show(
            new VillageParameters
            {
                townHall = House(4, 2_400_000),
                home = House(3, 640_000),
                marketPlace = House(5, 0),
                statue = House(0, 120_000),
                wall = House(2, 980_000) with { status = HouseStatus.Broken, fixCost = 96_000 },
            },
            coins: 1_000_000);
    }

    private static VillageBuildingParameters House(int stage, long price) =>
        new() { stage = stage, upgradeCost = price, status = stage == 0 ? HouseStatus.None : HouseStatus.Ok };
}
