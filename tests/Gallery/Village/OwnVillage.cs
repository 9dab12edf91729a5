using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>The player's village, half built.</summary>
public sealed class OwnVillage : OwnVillageScene;

/// <summary>What the next step of a building brings.</summary>
public sealed class OwnVillageHint : OwnVillageScene
{
    protected override void Play() => Overlay(HouseBonus.Home).UpgradeButton.Click();
}

/// <summary>The same where a break pays for the step.</summary>
public sealed class OwnVillageHintFree : OwnVillageScene
{
    protected override void Play()
    {
        var overlay = Overlay(HouseBonus.Home);
        (overlay.UpgradeButton.Enabled, overlay.UpgradeByAdsButton.Enabled) = (false, true);
        overlay.Hint.ShowPrice("640,000", canPay: true, isFree: true);
        overlay.UpgradeByAdsButton.Click();
    }
}

/// <summary>Three buildings were hit while the player was away; one can be repaired in exchange for a short break.</summary>
public sealed class OwnVillageDamaged : OwnVillageScene
{
    protected override VillageParameters Village =>
        base.Village with { level = 13, townHall = Ruin(4, 180_000), marketPlace = Ruin(5, 1_250_000), home = Ruin(3, 96_000) };

    protected override void Play() =>
        (Overlay(HouseBonus.Home).FixButton.Enabled, Overlay(HouseBonus.Home).FixByAdsButton.Enabled) = (false, true);
}

/// <summary>Builders at work on two buildings.</summary>
public sealed class OwnVillageBuilding : OwnVillageScene
{
    protected override void Play()
    {
        foreach (var building in (HouseBonus[])[HouseBonus.Home, HouseBonus.Wall])
        {
            Overlay(building).UpgradeButton.Click();
            Overlay(building).UpgradeButton.Click();
        }
    }
}

/// <summary>The moment in which a new stage stands.</summary>
public sealed class OwnVillageGrown : OwnVillageScene
{
    private const float TimeToRead = 0.8f;

    public override double At => 2.3 + TimeToRead;

    protected override PaperServer Server => new(new VillageUpgradeResponse { village = Village with { home = House(4, 1_400_000) } });

    protected override void Play()
    {
        var button = Overlay(HouseBonus.Home).UpgradeButton;
        button.Click();
        Systems.Loop.Motions.Wait(TimeToRead, button.Click);
    }
}

/// <summary>Everything is built.</summary>
public class OwnVillageComplete : OwnVillageScene
{
    public override double At => 4;

    protected override VillageParameters Village => new()
    {
        level = 7, townHall = House(5, 0), home = House(5, 0), marketPlace = House(5, 0), statue = House(5, 0), wall = House(5, 0),
    };

    protected override void Play() => Systems.Container.Resolve<VillageModel>().SetShowedCongrats(true);
}

/// <summary>The same for a player who can tell friends of it.</summary>
public sealed class OwnVillageShowOff : OwnVillageComplete
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Play()
    {
        base.Play();
        Systems.Loop.Motions.Wait(3, () => Systems.Stage.Find<VillageCompletePanel>()!.FacebookShareCompleteButton.Enabled = true);
    }
}

/// <summary>The list of the buildings, in each state that a row can have, and in the village with the longest names.</summary>
public sealed class OwnVillageList : OwnVillageScene
{
    protected override VillageParameters Village => base.Village with { level = 3, marketPlace = Ruin(3, 96_000) };

    protected override void Play() => Systems.Container.Resolve<IWindowManager>().Show(new VillageBuildingWindow());
}

/// <summary>The same where a break pays for an upgrade and a repair.</summary>
public sealed class OwnVillageListFree : OwnVillageScene
{
    protected override VillageParameters Village => base.Village with { home = Ruin(2, 50_000) };

    protected override void Play()
    {
        VillageBuildingWindow window = new();
        Systems.Container.Resolve<IWindowManager>().Show(window);
        window.BuildingViews[0].Show(canPay: true, isFixFree: false, isUpgradeFree: true);
        window.BuildingViews[1].Show(canPay: true, isFixFree: true, isUpgradeFree: false);
    }
}

/// <summary>The story of a building.</summary>
public sealed class OwnVillageStory : OwnVillageScene
{
    protected override void Play() => Systems.Container.Resolve<IWindowManager>().Show(new VillageHintWindow(HouseBonus.Statue));
}

/// <summary>Too few coins; the store hasn't answered yet.</summary>
public sealed class OwnVillagePurse : OwnVillageScene
{
    protected override void Play() =>
        Systems.Container.Resolve<IWindowManager>().Show(new VillageNotEnoughCoinsSaleWindow(HouseBonus.TownHall));
}

/// <summary>The choice between a short break and coins for a repair.</summary>
public sealed class OwnVillageOffer : OwnVillageScene
{
    protected override void Play() =>
        Systems.Container.Resolve<IWindowManager>().Show(new BuildingFixRewardForAdsWindow("180,000", canPay: true));
}

/// <summary>A gift in a new village.</summary>
public sealed class OwnVillageWelcome : OwnVillageScene
{
    protected override VillageParameters Village => new()
    {
        level = 1, townHall = House(0, 90_000), home = House(0, 60_000),
        marketPlace = House(0, 75_000), statue = House(0, 45_000), wall = House(0, 50_000),
    };

    protected override void Play()
    {
        var name = Systems.Container.Resolve<ScriptableVillageSettings>().Find(Systems.Container.Resolve<VillageModel>().Skin).Name;
        Systems.Container.Resolve<IWindowManager>().Show(new NewLocationChestWindow(name, energy: 20));
    }
}
