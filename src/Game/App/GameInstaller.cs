/*
 * Fills the container in two stages, because the login screen has to show before the server's
 * address is known. InstallLook comes first and binds the foundation, the build settings,
 * analytics, windows, tutorials and content. InstallServices follows with the server's settings,
 * binds the features and then starts the foundation. Each feature area has its own installer, and
 * this class decides only their order and the settings of the build.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.App.Loading;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Content;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Foundation;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents;
using HoardQuest.Game.Menu;
using HoardQuest.Game.Monetisation;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.App;

/// <summary>Says which object does which job in this game.</summary>
public static class GameInstaller
{
    // Names what a development build shows to help with finding faults:
    // "slot", "wheel", "cards", "loading", "console", "answers", "events".
    private const string DebugAids = "HOARDQUEST_AIDS";

    /// <summary>Binds what the game needs before it is known where the server is.</summary>
    public static void InstallLook(GameSystems systems, bool isForDevelopers = false, BuildFile? build = null)
    {
        // The foundation goes in first and the build settings right after it, so the installers
        // below can already find ProjectBuildSettings in the container.
        var container = systems.Container;
        FoundationInstaller.Install(systems);
        InstallBuild(systems, isForDevelopers, build ?? new BuildFile());
        AnalyticsInstaller.Install(container);
        ServerInstaller.InstallWindows(container);
        TutorialsInstaller.Install(container);
        ContentInstaller.Install(container);
    }

    /// <summary>Binds and starts everything else, once it is known where the server is.</summary>
    public static void InstallServices(Container container, ServerSettings server)
    {
        // Binding has to be complete before the start, so that whatever starts can resolve any
        // service. A caller that uses BindServices on its own must call FoundationInstaller.Start
        // afterwards.
        BindServices(container, server);
        FoundationInstaller.Start(container);
    }

    /// <summary>The first half of <see cref="InstallServices"/>, for a caller that lets a frame pass before the second.</summary>
    public static void BindServices(Container container, ServerSettings server)
    {
        ServerInstaller.Install(container, server);
        AccountsInstaller.Install(container);
        PlayerInstaller.Install(container);
        BootInstaller.Install(container);
        RewardsInstaller.Install(container);
        LiveEventsInstaller.Install(container);
        MonetisationInstaller.Install(container);
        VillageInstaller.Install(container);
        VisitsInstaller.Install(container);
        SlotInstaller.Install(container);
        DuelInstaller.Install(container);
        CollectionsInstaller.Install(container);
        PetsInstaller.Install(container);
        CampaignInstaller.Install(container);
        WheelInstaller.Install(container);
        MenuInstaller.Install(container);
        TutorialPagesInstaller.Install(container);
    }

    private static void InstallBuild(GameSystems systems, bool isForDevelopers, BuildFile file)
    {
        // An unset variable becomes an empty text, which contains none of the words, so the aids
        // stay off. The words are looked for anywhere in the text and in lower case only:
        // "slot,wheel" turns on two aids, "Slot" none.
        string aids = Environment.GetEnvironmentVariable(DebugAids) ?? "";
        ProjectBuildSettings build = new(systems.Preferences, file)
        {
            IsForDevelopers = isForDevelopers,
            EnabledDebugLogger = true,
            DebugConsoleOn = aids.Contains("console"),
            DebugLoadingStages = aids.Contains("loading"),
            DebugSlotMachineButtons = aids.Contains("slot"),
            DebugWheelButtons = aids.Contains("wheel"),
            DebugCollectionsButtons = aids.Contains("cards"),
            DebugRestResponses = aids.Contains("answers"),
            LogsEvents = aids.Contains("events"),
        };
        // Bound before the logger's installer is resolved, so that the installer can be given
        // these settings.
        systems.Container.Bind<ProjectBuildSettings>().FromInstance(build);
        systems.Container.Bind<DebugLoggerInstaller>().ToSelf();
        systems.Container.Resolve<DebugLoggerInstaller>().Install();
        systems.Log.Info($"Hey GameInstaller install {(isForDevelopers ? "DEVELOPMENT" : "RELEASE")} bindings...");
        // Runs after the aids are read and before DebugConsoleOn is looked at, so what the release
        // configuration decides about the console wins over the variable.
        if (!isForDevelopers)
        {
            build.ToReleaseConfiguration();
        }

        if (build.DebugConsoleOn)
        {
            // Added to the stage's permanent nodes rather than to a scene, since the console is to
            // outlast the change from the start scene to the main one.
            systems.Stage.Permanent.Add(new DebugConsole());
        }
    }
}
