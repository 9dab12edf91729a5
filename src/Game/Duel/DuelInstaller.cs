using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.Duel;

/// <summary>Binds the way to a duel, and who remembers one between its scene and the slot machine.</summary>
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
