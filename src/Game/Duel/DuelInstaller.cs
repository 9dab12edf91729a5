using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Duel;

/// <summary>Binds the duel's button, its scene, and what keeps its data between that scene and the slot machine.</summary>
public static class DuelInstaller
{
    public static void Install(Container container)
    {
        container.Bind<DuelData>().ToSelf();
        container.Bind<DuelStateHolder>().ToSelf();
        container.Bind<FirstStartDuelStateHolder>().ToSelf();
        container.Bind<DuelDoor>().FromFactory(static _ => new DuelButtonController()).AsTransient();
        container.Resolve<SceneLoader>().Register<DuelSceneController>(DuelSceneController.SceneName);
    }
}
