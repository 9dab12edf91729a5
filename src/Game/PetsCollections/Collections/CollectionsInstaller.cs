using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Binds what fills the albums, and what shows the contents of chests.</summary>
public static class CollectionsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGlobalCollectionsController>().To<GlobalCollectionsController>();
        container.Bind<ChestShow>().ToSelf();
    }
}
