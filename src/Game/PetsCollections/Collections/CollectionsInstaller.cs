using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Says who fills the albums, and who shows what is found.</summary>
public static class CollectionsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGlobalCollectionsController>().To<GlobalCollectionsController>();
        container.Bind<ChestShow>().ToSelf();
    }
}
