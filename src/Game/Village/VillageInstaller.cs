using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Village.Building;

namespace HoardQuest.Game.Village;

/// <summary>Says which object does which job for villages.</summary>
public static class VillageInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ScriptableVillageSettings>().ToSelf();
        container.Bind<VillageNews>().ToSelf();
        container.Bind<BuildingAds>().ToSelf();
        container.Bind<ApplicationFocusManager>().ToSelf();
        var windows = container.Resolve<WindowManager>();
        windows.RegisterWindow<VillageBuildingWindow>();
        windows.RegisterWindow<BuildingFixRewardForAdsWindow>();
        windows.RegisterWindow<BuildingUpgradeRewardForAdsWindow>();
        windows.RegisterWindow<VillageNotEnoughCoinsSaleWindow>();
        windows.RegisterWindow<NewLocationChestWindow>();
    }
}
