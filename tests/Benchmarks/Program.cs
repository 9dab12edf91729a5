/*
 * Runs the one benchmark that the first argument names and returns the exit code of the process.
 * Most branches return 0 once their measurement is over, and an unknown or missing name prints the
 * list of commands and returns 2. Exceptions aren't caught here, so a benchmark that finds a wrong
 * result by throwing ends the process as failed. Optional arguments are read by position with a
 * default, and text that isn't a whole number makes int.Parse throw.
 */
using System.Globalization;
using HoardQuest.Backend.Tests.Load;
using HoardQuest.Benchmarks.App;
using HoardQuest.Benchmarks.Duel;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Benchmarks.Server;
using HoardQuest.Benchmarks.Slot;
using HoardQuest.Benchmarks.Village;

// benchmarks NAME [ARGUMENTS]: what is compared is measured in the same run, since machines differ and are busy.
// SDL_VIDEODRIVER=offscreen keeps the window away; it must be set outside, where the window's library reads it.
switch (args.FirstOrDefault())
{
    case "drawing":
        // Without a folder this passes null, and the comparison prints its numbers but saves no
        // pictures.
        Benchmarks.CompareDrawing(args.ElementAtOrDefault(1));
        return 0;
    case "idle":
        Benchmarks.MeasureIdleNodes();
        return 0;
    case "panning":
        Benchmarks.MeasurePanning();
        return 0;
    case "bare-window":
        using (var window = new BareWindow())
        {
            // Returns by itself, because the window exits after its first picture.
            window.Run();
        }

        return 0;
    case "spins":
        // The default of 50,000 spins is shared out among the players, 1,000 for each of 50.
        await Spins.Measure(int.Parse(args.ElementAtOrDefault(1) ?? "50000", CultureInfo.InvariantCulture));
        return 0;
    case "players":
        await ManyPlayers.Measure(int.Parse(args.ElementAtOrDefault(1) ?? "100000", CultureInfo.InvariantCulture));
        return 0;
    case "bot":
        BotPlayer.Measure(int.Parse(args.ElementAtOrDefault(1) ?? "10000", CultureInfo.InvariantCulture));
        return 0;
    case "life":
        // Rounds come before the seed, so a seed can only be given together with the number of
        // rounds.
        LongLife.Measure(
            int.Parse(args.ElementAtOrDefault(1) ?? "2000", CultureInfo.InvariantCulture),
            int.Parse(args.ElementAtOrDefault(2) ?? "1", CultureInfo.InvariantCulture));
        return 0;
    case "journeys":
        await Journeys.Measure();
        return 0;
    case "reels":
        ReelFrames.Measure();
        return 0;
    case "village":
        VillageFrames.Measure();
        return 0;
    case "duel":
        DuelFrames.Measure();
        return 0;
    case "screens":
        // Looks for the flag among all arguments, so its position doesn't matter.
        ScreenFrames.Measure(args.Contains("--frames"));
        return 0;
    case "cost":
        // The measurement chooses the exit code itself; the next case plays the same but ignores
        // that code.
        return GameCost.Measure();
    case "compiled":
        // Created before the play, so that it is there while methods are compiled, and saved after
        // it. The file name has no default, so this command needs its second argument.
        using (CompiledCode code = new())
        {
            GameCost.Measure();
            Console.WriteLine($"{code.Save(args[1])} methods");
        }

        return 0;
    case "kills":
        int kills = int.Parse(args.ElementAtOrDefault(1) ?? "200", CultureInfo.InvariantCulture);
        // The line is printed only after Play has returned; if it throws, nothing claims that the
        // spins are complete.
        Console.WriteLine($"{await Kills.Play(kills)} spins were answered around {kills} kills, and none is missing.");
        return 0;
    // Also reached without arguments, as FirstOrDefault then gives null. A new command needs its
    // own line in this list.
    default:
        Console.WriteLine("drawing [FOLDER]   moving sprites and labels against bare SpriteBatch calls; saves both pictures");
        Console.WriteLine("idle               what nodes cost that have nothing to do");
        Console.WriteLine("panning            what screens cost that the window moves past");
        Console.WriteLine("bare-window        milliseconds to the first frame of an empty window; cost.sh compares the game with it");
        Console.WriteLine("cost               memory, frames and processor time of the game in its real window; cost.sh compares them with another build");
        Console.WriteLine(
            "compiled FILE      plays like cost and writes down what was compiled meanwhile; src/Game/start.mibc is such a list");
        Console.WriteLine("spins [COUNT]      how fast the server answers players who spin; checks their sums and shares");
        Console.WriteLine("players [COUNT]    how long newcomers and the hall of fame wait where so many have played");
        Console.WriteLine("bot [COUNT]        a player who spins in the real game; compares what he sees with what the server has booked");
        Console.WriteLine("life [ROUNDS [SEED]]  a player who also builds, attacks, raids and repairs; compares his village, too");
        Console.WriteLine("journeys           how long clouds hide the screen on the way to another village");
        Console.WriteLine("reels              what a frame costs while all reels turn and 200 coins fly");
        Console.WriteLine("village            what a frame costs while a whole village moves, burns and is built");
        Console.WriteLine("duel               what a frame costs while dice roll, coins fly and castles burn");
        Console.WriteLine("screens            what a frame of the main screens costs, at rest and on the way between them");
        Console.WriteLine("kills [COUNT]      kills a server again and again while players spin; checks that it forgets nothing");
        // Differs from 0, so that a script notices a mistyped name.
        return 2;
}
