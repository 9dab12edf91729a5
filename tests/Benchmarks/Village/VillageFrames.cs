/*
 * Measures the frames of a headless game that shows a village with as much going on as possible.
 * Open builds the village model from made-up parameters and puts it into the container, together
 * with settings and a camera controller that need no server. Measure then initialises the village
 * controller, sets two houses to waiting and hands the frame action to FrameTimes.
 */
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Benchmarks.Village;

/// <summary>
/// The most that moves in a village at once: everything lives, three buildings burn and builders are at work on the others.
/// </summary>
internal static class VillageFrames
{
    private const int Level = 13;

    public static void Measure()
    {
        using Workbench bench = new();
        var (game, canvas, frame) = bench.Play();
        var village = Open(game);
        game.Await(game.Container.Create<VillageController>().Init(VillageType.Building));
        // Open creates these two as Ok and the other three as Broken. They change to WaitOk only
        // after the controller's Init, through the same model that the container hands out.
        foreach (var house in (HouseModel[])[village.HouseModels[HouseBonus.Home], village.HouseModels[HouseBonus.Wall]])
        {
            house.SetStatus(HouseStatus.WaitOk);
            house.Change();
        }

        Console.WriteLine($"a village in motion: {FrameTimes.Measure(frame)} (the game looks for its server now and then); {canvas.DrawCalls} draw calls");
    }

    private static VillageModel Open(HeadlessGame game)
    {
        var container = game.Container;
        GameInstaller.InstallLook(game.Systems);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:1"));
        // The level is the position in the list, so the first village gets level 0 and its own
        // location as the skin.
        Settings settings = new([.. container.Resolve<ScriptableVillageSettings>().Villages.Select((village, level) =>
            new VillageLevelSettings { level = level, skin = village.LocationId })]);
        container.Rebind<ISettingsRepository>(settings);
        container.Rebind<ICameraMovementController>(new ScreenSwitcher(new Camera()));
        container.Bind<PlayerModel>().WithInterfaces();
        container.Bind<PlayerController>().WithInterfaces();
        // The copy keeps level 5 and the fix cost of 1; only status and stage differ.
        VillageBuildingParameters ruin = new() { stage = 5, level = 5, status = HouseStatus.Broken, fixCost = 1 },
            house = ruin with { status = HouseStatus.Ok, stage = 4 };
        var village = new VillageParametersToVillageModelAdapter(container, settings.Levels).Convert(new VillageParameters
        {
            level = Level, townHall = ruin, marketPlace = ruin, statue = ruin, home = house, wall = house,
        });
        // The same instance is bound under its class and its interface, so a change made through
        // one is seen through the other.
        container.Rebind(village);
        container.Rebind<IVillageModel>(village);
        game.Stage.Permanent.Children = [new VillageScreen(), new PlayerPanel()];
        return village;
    }

    private sealed class Settings(IReadOnlyList<VillageLevelSettings> levels) : ISettingsRepository
    {
        public IReadOnlyList<VillageLevelSettings> Levels => levels;

        /// <summary>
        /// The cast goes through object because the compiler knows no conversion from
        /// VillageSettings to T. Asking for an unrelated kind of settings throws an
        /// InvalidCastException.
        /// </summary>
        public T GetSettings<T>()
            where T : class, ISettings => (T)(object)new VillageSettings { levelSettings = levels };

        /// <summary>
        /// The task is already complete, so whoever awaits it goes on at once.
        /// </summary>
        public Task<T> GetSettingsAsync<T>()
            where T : class, ISettings => Task.FromResult(GetSettings<T>());
    }
}
