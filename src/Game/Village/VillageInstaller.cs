/*
 * Binds the village objects to their own types and registers the test scene under its name;
 * Install resolves the SceneLoader at once, so the container must be able to supply it by then.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Village.Sandbox;

namespace HoardQuest.Game.Village;

/// <summary>Says which object does which job for villages.</summary>
public static class VillageInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ScriptableVillageSettings>().ToSelf();
        container.Bind<VillageNews>().ToSelf();
        container.Bind<Relocation>().ToSelf();
        container.Bind<BuildingAds>().ToSelf();
        container.Bind<ApplicationFocusManager>().ToSelf();
        container.Resolve<SceneLoader>().Register<VillagesTestSceneController>(VillagesTestSceneController.SceneName);
    }
}
