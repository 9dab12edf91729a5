using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.RateUs;
using HoardQuest.Game.App.Screens;
using HoardQuest.Game.App.Startup;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel;
using HoardQuest.Game.PetsCollections;

namespace HoardQuest.Game.App.Loading;

/// <summary>Says who loads the player's game and greets him, and what the loaders fill.</summary>
public static class BootInstaller
{
    public static void Install(Container container)
    {
        container.Bind<GlobalEventsModel>().ToSelf();
        container.Bind<GameModel>().WithInterfaces();
        container.Bind<GameModelController>().ToSelf();
        container.Bind<MemCache>().ToSelf();
        container.Bind<CampaignStateHolder>().ToSelf();
        container.Bind<CampaignDataService>().ToSelf();
        container.Bind<DuelStateHolder>().ToSelf();
        container.Bind<FirstStartDuelStateHolder>().ToSelf();
        container.Bind<Purse>().ToSelf();
        container.Bind<IGlobalCollectionsController>().To<GlobalCollectionsController>();
        container.Bind<PetCameraRenderTextureManager>().ToSelf();
        container.Bind<DebugLoggerInstaller>().ToSelf();
        container.Bind<StartAwardModel>().ToSelf();
        container.Bind<VillageNews>().ToSelf();
        container.Bind<RateUsController>().WithInterfaces();
        container.Bind<ZAnalyticsScreenSwitcherListener>().ToSelf();
    }
}
