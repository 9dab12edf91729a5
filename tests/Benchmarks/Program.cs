using System.Globalization;
using HoardQuest.Benchmarks.Engine;
using HoardQuest.Benchmarks.Server;

// benchmarks NAME [ARGUMENTS]: each measures both sides in one run, since machines differ and are busy.
Environment.SetEnvironmentVariable("SDL_VIDEODRIVER", Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") ?? "offscreen");
Environment.SetEnvironmentVariable("ALSOFT_DRIVERS", "null");
switch (args.FirstOrDefault())
{
    case "drawing":
        Drawing.Compare();
        return 0;
    case "bare-window":
        using (var window = new BareWindow())
            window.Run();

        return 0;
    case "spins":
        await Spins.Measure(int.Parse(args.ElementAtOrDefault(1) ?? "50000", CultureInfo.InvariantCulture));
        return 0;
    default:
        Console.WriteLine("bare-window   milliseconds to the first frame of an empty window; see start.sh");
        Console.WriteLine("drawing   moving sprites and labels against bare SpriteBatch calls; idle nodes");
        Console.WriteLine("spins [COUNT]   the server's answers to players who spin, their shares and sums");
        return 2;
}
