using HoardQuest.Benchmarks.Engine;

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
    default:
        Console.WriteLine("bare-window   milliseconds to the first frame of an empty window; see start.sh");
        Console.WriteLine("drawing   moving sprites and labels against bare SpriteBatch calls; idle nodes");
        return 2;
}
