/*
 * Puts the services that screens and features share into the container, and then starts them in a
 * fixed order. Install only binds, apart from the few objects it makes on the spot, and has to run
 * before Start, which resolves what was bound. Window and overlay managers come from factory
 * methods that finish setting them up before anyone receives them. Both factories add a condition
 * to the same Turns object, so an open window and a locked overlay each hold the turns.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Storage;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Foundation;

/// <summary>Binds what every screen and feature stands on.</summary>
public static class FoundationInstaller
{
    public static void Install(GameSystems systems)
    {
        var container = systems.Container;
        // One object serves both interfaces below, so a language set through ILocaleService also
        // changes what ITextTable returns. Its constructor already reads the text file, so the
        // content folder must be in place by now.
        LocalService texts = new(systems.Preferences, systems.Log, systems.ContentFolder, systems.Languages);
        container.Bind<ILocaleService>().FromInstance(texts);
        container.Bind<ITextTable>().FromInstance(texts);
        container.Bind<AudioManager>().WithInterfaces();
        container.Bind<VibrationManager>().ToSelf();
        // The seed comes from the loop's clock, so the same clock reading gives the same sequence.
        container.Bind<Random>().FromInstance(new Random(systems.Loop.RealTime.GetUtcNow().GetHashCode()));
        // The factory puts off resolving IWindowEvents until the manager is made, so that binding
        // needn't exist yet.
        container.Bind<PersistentManager>().WithInterfaces()
            .FromFactory(c =>
                new PersistentManager(systems.Preferences, c.Resolve<IWindowEvents>(), systems.Loop, systems.Log, systems.DataFolder));
        container.Bind<TouchHelper>().ToSelf();
        InstallScreens(container);
        InstallPublisher(container);
    }

    /// <summary>Starts the services that have to be ready before all others, and those that wait for nothing else.</summary>
    public static void Start(Container container)
    {
        var log = container.Resolve<Log>();
        GameTaskQueue queue = new(log);
        queue.Add(new GameTaskInitService(container.Resolve<ILocaleService>(), log));
        queue.Add(new GameTaskInitService(container.Resolve<PersistentManager>(), log));
        queue.Start();
        // Comes after the queue has been started, so the language and the stored data get their
        // turn before the rest.
        container.Initialize();
        container.Resolve<ZInitializationPipeline>().Finish();
    }

    private static void InstallScreens(Container container)
    {
        container.Bind<Turns>().ToSelf();
        container.Bind<WindowManager>().WithInterfaces().FromFactory(CreateWindows);
        container.Bind<LoaderScreenManager>().FromFactory(CreateOverlay);
        container.Bind<UidView>().FromFactory(CreateUidView);
        container.Bind<SceneContainersRegistry>().ToSelf();
        container.Bind<SceneLoader>().ToSelf();
        container.Bind<IScreensStateHolder>().To<ScreensStateHolder>();
        container.Bind<ScreensMusicManager>().ToSelf();
        container.Bind<DynamicFrames>().ToSelf();
        container.Bind<DynamicFramesWindowListener>().ToSelf();
        CloudsInstaller.Install(container);
    }

    private static void InstallPublisher(Container container)
    {
        container.Bind<ZAdsManager>().ToSelf();
        container.Bind<ZAnalytics>().ToSelf();
        container.Bind<ZLogConfig>().FromInstance(new ZLogConfig());
        container.Bind<ZLog>().ToSelf();
        container.Bind<ZInitializationPipeline>().ToSelf();
        container.Bind<ZPolicyGuard>().ToSelf();
        container.Bind<ZConfigs>().ToSelf();
    }

    private static WindowManager CreateWindows(Container container)
    {
        // Create builds the object directly. Resolve would look up the binding, whose factory is
        // this very method, and end up here again.
        var windows = container.Create<WindowManager>();
        var turns = container.Resolve<Turns>();
        turns.HoldWhile(windows.HasWindows);
        // Relies on the window being in the list before the event is raised. With turns taken, a
        // window A that opens alone is at index 0 and gets a FirstLook; B opened above it is at
        // index 1 and gets none.
        windows.WindowOpenedEvent += window =>
        {
            // A window above another one was asked for there, so only the lowest one can come as a surprise.
            if (turns.IsTaken && windows.GetWindows()[0] == window)
            {
                window.Canvas.Add(new FirstLook(window, FirstLook.AtSurprise));
            }
        };
        return windows;
    }

    // Stands just above the buttons at the foot of the screens, and lies behind all windows.
    private static UidView CreateUidView(Container container) =>
        container.Resolve<Stage>().Permanent.Add(new UidView { Anchor = Anchor.Bottom, Y = 276, Order = 900 });

    // The login screen's template isn't set here, but by the code that starts the game.
    private static LoaderScreenManager CreateOverlay(Container container)
    {
        var overlay = container.Create<LoaderScreenManager>();
        // Each template makes a new controller whenever it is called, so no state carries over
        // from one showing to the next.
        overlay.SetScreenTemplate(ScreenType.SceneLoader, static () => new SceneLoaderController());
        overlay.SetScreenTemplate(ScreenType.WaitLoader, static () => new WaitLoaderController());
        container.Resolve<Turns>().HoldWhile(overlay.Locked);
        return overlay;
    }
}
