/*
 * Ties the content interfaces to the classes that serve them from the pictures packaged with the
 * game, and binds the shared loads and the list of bundles to their own types.
 */
using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Content;

/// <summary>Binds what fetches and loads the pictures of the player's village.</summary>
public static class ContentInstaller
{
    public static void Install(Container container)
    {
        container.Bind<IContentSystem>().To<PackagedContent>();
        container.Bind<IAddressableAtlases>().To<AddressableAtlases>();
        container.Bind<ILevelSkins>().To<LevelSkins>();
        container.Bind<AddressablesExt>().ToSelf();
        container.Bind<AddressablesBundlesRepository>().ToSelf();
        container.Bind<StartupBundlesLoader>().ToSelf();
    }
}
