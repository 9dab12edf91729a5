using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Makes the room of the pets known.</summary>
public static class PetsInstaller
{
    public static void Install(Container container)
    {
        container.Bind<PetCameraRenderTextureManager>().ToSelf();
        container.Resolve<WindowManager>().RegisterWindow<PetWindow>();
    }
}
