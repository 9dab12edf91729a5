using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Scenes;

namespace HoardQuest.Game.Campaign;

/// <summary>Binds the campaign map's scene, and what leads there and home again.</summary>
public static class CampaignInstaller
{
    public static void Install(Container container)
    {
        container.Bind<CampaignStateHolder>().ToSelf();
        container.Bind<CampaignDataService>().ToSelf();
        container.Bind<CampaignEntrance>().ToSelf();
        container.Resolve<SceneLoader>().Register<CampaignSceneController>(CampaignSceneController.SceneName);
    }
}
