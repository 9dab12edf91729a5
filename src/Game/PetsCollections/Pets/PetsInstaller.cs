/*
 * Binds PetCameraRenderTextureManager to itself, so that PetCameraRenderTextureDataLoader can get
 * it from the container.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Binds what shows the pets.</summary>
public static class PetsInstaller
{
    public static void Install(Container container) => container.Bind<PetCameraRenderTextureManager>().ToSelf();
}
