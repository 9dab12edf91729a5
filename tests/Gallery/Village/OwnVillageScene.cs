/*
 * Builds the player's village on the real screen and then lets a subclass act on it. Build hands
 * Server, Village and Coins to VillageStage, which wires the container and returns the controller.
 * Open then awaits the controller's Init before it calls Play, so Play finds an initialised
 * village. Subclasses vary the scene by overriding those properties, Prepare or Play.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>The player's own village.</summary>
public abstract class OwnVillageScene : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected virtual long Coins => 1_000_000;

    protected virtual PaperServer Server => new();

    /// <summary>Half built.</summary>
    protected virtual VillageParameters Village => new()
    {
        townHall = House(4, 2_400_000),
        home = House(3, 640_000),
        marketPlace = House(3, 980_000),
        statue = House(5, 0),
        wall = House(0, 120_000),
    };

    /// <summary>
    /// Null until Build has run, so property overrides that Build reads for the setup can't rely on
    /// it earlier.
    /// </summary>
    protected GameSystems Systems { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        Systems = systems;
        // Set puts the screen on the stage before it returns, so the next line finds it even while
        // Init is still pending.
        Open(VillageStage.Set(systems, Server, Village, Coins, Furnish)).Forget();
        systems.Stage.Find<VillageScreen>()!.Controls.BuildingUI.Add(NavigationButton.ToSlots(36, 1690));
    }

    // The way to the campaign is open.
    private void Furnish(Container container)
    {
        CampaignModel campaign = new();
        campaign.UpdateCities([new CityModel(0, CityState.Player), new CityModel(1, CityState.Player)]);
        // Bound before the screen and the controller are created. Prepare follows, so a subclass
        // can replace even this campaign.
        container.Rebind(campaign);
        Prepare(container);
    }

    /// <summary>Replaces what the village gets from the container.</summary>
    protected virtual void Prepare(Container container)
    {
    }

    /// <summary>What the player does there.</summary>
    protected virtual void Play()
    {
    }

    protected static VillageBuildingParameters House(int stage, long price) => new()
    {
        stage = stage,
        level = stage,
        nextStage = Math.Min(stage + 1, VillageSettingsRecord.Stages),
        upgradeCost = price,
        status = stage == 0 ? HouseStatus.None : HouseStatus.Ok,
        nextSkin = stage == VillageSettingsRecord.Stages ? HouseSkin.Farmer : HouseSkin.Default,
    };

    /// <summary>
    /// The upgrade costs five times the repair: Ruin(3, 96_000) is fixed for 96,000 and upgraded
    /// for 480,000.
    /// </summary>
    protected static VillageBuildingParameters Ruin(int stage, long price) =>
        House(stage, 5 * price) with { status = HouseStatus.Broken, fixCost = price };

    protected OverlayBuildingViewController Overlay(HouseBonus building) =>
        Systems.Stage.Find<VillageBuildingUIView>()!.GetConcreteOverlayController(building);

    private async Task Open(VillageController village)
    {
        await village.Init(VillageType.Building);
        Play();
    }
}
