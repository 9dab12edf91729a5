/*
 * Fills the container in two steps. InstallWindows binds what shows failures and finds pictures,
 * then registers four windows with the WindowManager. Install takes the ServerSettings and binds
 * the connections, sign-in, documents, requests and pushes. Both also resolve from the container
 * while they bind, so WindowManager has to be there before the first and ProjectBuildSettings
 * before the second.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Server.Http;
using HoardQuest.Game.Server.Push;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.Server;

/// <summary>Binds what talks to the server, and what tells the player when that fails.</summary>
public static class ServerInstaller
{
    /// <summary>Binds the windows that tell of failures, and what finds pictures. Called before it is known where the server is.</summary>
    public static void InstallWindows(Container container)
    {
        container.Bind<FailureWindows>().ToSelf();
        container.Bind<ServerErrorWindowTaskController>().ToSelf();
        container.Bind<SpritesCollection>().ToSelf();
        // WebPictures takes Connections, which Install binds, so pictures from the web depend on
        // both steps.
        container.Bind<WebPictures>().ToSelf();
        container.Bind<UrlSpritesContainer>().WithInterfaces();
        var windows = container.Resolve<WindowManager>();
        windows.RegisterWindow<RequestTimeoutWindow>();
        windows.RegisterWindow<ServerErrorWindow>();
        windows.RegisterWindow<InternetDialogueWindow>();
        windows.RegisterWindow<NotActualVersionWindow>();
    }

    public static void Install(Container container, ServerSettings server)
    {
        string cloud = container.Resolve<ProjectBuildSettings>().GetFirebaseAppOptions().DatabaseUrl;
        // The caller's record stays as it is, and what is bound is a copy with the cloud address
        // filled in. If that address is empty, CloudUrl answers with LocalServerURL instead.
        container.Bind<ServerSettings>().FromInstance(server with { CloudUrl = cloud });
        container.Bind<Connections>().ToSelf();
        container.Bind<CloudAuth>().ToSelf();
        container.Bind<IFirestoreProvider>().To<FirestoreProvider>();
        container.Bind<IInternetController>().To<InternetController>();
        container.Bind<IRESTService>().To<RestService>();
        container.Bind<ISettingsRepository>().To<SettingsRepository>();
        container.Bind<IPushService>().To<OneSignalPushService>();
        container.Bind<IServerDataManager>().To<ServerDataManager>();
    }
}
