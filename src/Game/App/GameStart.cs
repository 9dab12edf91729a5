using System.Globalization;
using System.Runtime.InteropServices;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App;

/// <summary>Shows the login screen, and the game once the player has signed in.</summary>
public static class GameStart
{
    public static void Show(
        GameSystems systems, Func<Task<ServerSettings>> findServer, BuildFile? build = null, bool isForDevelopers = false)
    {
        // No preferences are saved until the server is found, since another running game may be using this folder.
        systems.Preferences.Hold();
        var container = systems.Container;
        GameInstaller.InstallLook(systems, isForDevelopers, build);
        container.Bind<ServicesStarter>().FromInstance(container.Create<ServicesStarter>(findServer));
        systems.Log.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"Hoard Quest, version {container.Resolve<ProjectBuildSettings>().ClientVersion}, on {RuntimeInformation.OSDescription}."));
        var overlay = container.Resolve<LoaderScreenManager>();
        overlay.SetScreenTemplate(ScreenType.GameLoader, static () => new GameLoaderController());
        overlay.Lock(ScreenType.GameLoader);
        var scenes = container.Resolve<SceneLoader>();
        scenes.Register<GamePreloaderSceneController>(SceneLoader.StartSceneName);
        scenes.Register<MainSceneController>(MainScene.SceneName);
        scenes.Load(SceneLoader.StartSceneName);
    }
}
