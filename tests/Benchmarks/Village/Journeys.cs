/*
 * Times the clouds in a real window that talks to a server started in this process, with its data
 * in a temporary folder. Measure stays in the window's loop while Play, started from the set-up
 * callback, logs in as a guest and travels to and fro. A handler on the clouds collects the times,
 * and Play prints them and quits. Only then does the loop end, so that the server is disposed and
 * its folder deleted, in that order.
 */
using System.Diagnostics;
using System.Globalization;
using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Benchmarks.Village;

/// <summary>How long clouds hide the screen while the player is taken to another village.</summary>
internal static class Journeys
{
    private const int Visits = 20;
    private const int Patience = 20;

    public static async Task Measure()
    {
        string folder = Directory.CreateTempSubdirectory("hoardquest-").FullName;
        await using (var server = await GameServer.Start(new ServerOptions { DataFolder = folder, IsForDevelopers = true }))
        {
            using GameWindow window = new("Journeys", folder, systems =>
            {
                GameStart.Show(systems, () => Task.FromResult(ServerSettings.At(server.Address.ToString())));
                // Play is not awaited: the callback has to return before the window can run, and
                // Play needs the running window to get past its first wait.
                Play(systems).Forget();
            });
            window.Run();
        }

        Directory.Delete(folder, recursive: true);
    }

    private static async Task Play(GameSystems systems)
    {
        await Until(() => systems.Stage.Permanent.Find<LoginScreen>()?.Guest is { IsOn: true });
        systems.Stage.Permanent.Find<LoginScreen>()!.Guest.Click();
        await Until(() => systems.Stage.Scene is MainScene { Ready.CurrentValue: true });
        var container = systems.Stage.Scene!.Container;
        var clouds = container.Resolve<ICloudsOverlayController>();
        List<double> times = [];
        long closed = 0;
        // The clock runs from the moment the clouds are fully closed until they begin to open, so
        // neither movement counts. Each journey has to close them exactly once, because the
        // entries are told apart by position alone.
        clouds.ActivatableStateChangedEvent += (_, state) =>
        {
            if (state == ActivatableState.Active)
            {
                closed = Stopwatch.GetTimestamp();
            }
            else if (state == ActivatableState.ToInactive)
            {
                times.Add(Stopwatch.GetElapsedTime(closed).TotalMilliseconds);
            }
        };
        for (int visit = 0; visit < Visits; visit++)
        {
            var type = visit % 2 == 0 ? VillageType.Attack : VillageType.Raid;
            SlotMachineTurnDebugRequest spin = new()
            {
                slotType = type == VillageType.Raid ? SlotType.Raid : SlotType.Attack, multiplier = 1,
            };
            // The spin names the slot type that matches the visit and is awaited, so the server
            // has answered it before the journey sets out.
            await container.Resolve<IRESTService>().Post(spin);
            await container.Create<VisitJourney>().SetOut(type);
            await container.Create<VisitJourney>().GoHome(type);
        }

        // Even entries are ways out and odd ones ways back: visit 0 gives entries 0 and 1. Twenty
        // visits make 20 of each, and index 10 is the upper median.
        double[] there = [.. times.Where((_, i) => i % 2 == 0).Order()], back = [.. times.Where((_, i) => i % 2 == 1).Order()];
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"clouds stay closed for {there[Visits / 2]:F0} ms on the way to a village, at most {there[^1]:F0} ms in {Visits} visits "
            + $"(less than 300), and for {back[Visits / 2]:F0} ms on the way back"));
        systems.Container.Resolve<IQuit>().Quit();
    }

    private static Task Until(Func<bool> condition) => AsyncHelper.WaitUntilAsync(condition, Patience);
}
