using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Makes the windows of chests and albums known.</summary>
public static class CollectionsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IGlobalCollectionsController>().To<GlobalCollectionsController>();
        container.Bind<ChestShow>().ToSelf();
        var windows = container.Resolve<WindowManager>();
        windows.RegisterWindow<TempChestWindow>();
        windows.RegisterWindow<ChestWindow>();
        windows.RegisterWindow<CollectionWindow>();
        windows.RegisterWindow<CollectionCardWindow>();
        windows.RegisterWindow<CollectionCompletedWindow>();
    }
}
