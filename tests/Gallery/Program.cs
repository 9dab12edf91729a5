using System.Globalization;
using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery;

// gallery                          lists what there is
// gallery NAME                     opens it in a window
// gallery NAME --png FILE          saves its picture; --at SECONDS, --language ru-ru, --scale 0.5
//                                  --film 12 saves 12 pictures, --every SECONDS apart
// gallery all FOLDER               draws everything and runs every exhibit's checks
// gallery lessons FOLDER           plays through the tutorial and draws each of its pages; --course NAME plays only one part
if (args.Length == 0)
{
    foreach (var (name, _) in Exhibit.All)
    {
        Console.WriteLine(name);
    }

    return 0;
}

var options = Options(args[(args[0] is "all" or "lessons" ? 2 : 1)..]);
float scale = float.Parse(options.GetValueOrDefault("--scale", "0.5"), CultureInfo.InvariantCulture);
if (args[0] == "all")
{
    return VisitAll(args[1]);
}

if (args[0] == "lessons")
{
    HideScreen();
    using var school = new Studio(scale);
    Lessons.Draw(school, args[1], options.GetValueOrDefault("--language", "en-us"), options.GetValueOrDefault("--course"));
    return 0;
}

if (Exhibit.Create(args[0]) is not { } exhibit)
{
    Console.Error.WriteLine($"The gallery has no \"{args[0]}\". Without a name, it lists what there is.");
    return 2;
}

if (options.GetValueOrDefault("--png") is not { } file)
{
    return Open(exhibit);
}

HideScreen();
string language = options.GetValueOrDefault("--language", "en-us");
double seconds = options.TryGetValue("--at", out string? at) ? double.Parse(at, CultureInfo.InvariantCulture) : exhibit.At;
using (var studio = new Studio(scale))
{
    if (options.TryGetValue("--film", out string? pictures))
    {
        double every = double.Parse(options.GetValueOrDefault("--every", "0.1"), CultureInfo.InvariantCulture);
        studio.Film(exhibit, language, seconds, file, int.Parse(pictures, CultureInfo.InvariantCulture), every);
    }
    else
    {
        Console.WriteLine($"{args[0]}: {studio.Visit(exhibit, language, seconds, file)} draw calls");
    }
}

return 0;

static Dictionary<string, string> Options(string[] rest) =>
    rest.Chunk(2).ToDictionary(
        pair => pair[0],
        pair => pair.Length > 1 ? pair[1] : throw new ArgumentException($"{pair[0]} wants a value."));

static int Open(Exhibit exhibit)
{
    string folder = Path.Combine(Path.GetTempPath(), "hoard-quest-gallery");
    using var window = new GameWindow($"Gallery: {exhibit.GetType().Name}", folder, exhibit.Build);
    window.Run();
    return 0;
}

// Read by the libraries for window and sound when they start.
static void HideScreen()
{
    Environment.SetEnvironmentVariable("SDL_VIDEODRIVER", "offscreen");
    Environment.SetEnvironmentVariable("ALSOFT_DRIVERS", "null");
}

int VisitAll(string folder)
{
    HideScreen();
    int passed = 0, failed = 0;
    using var studio = new Studio(scale);
    foreach (var (name, _) in Exhibit.All)
    {
        foreach (string language in Exhibit.Create(name)!.Languages)
        {
            var visited = Exhibit.Create(name)!;
            string suffix = visited.Languages.Count > 1 ? "." + language : "";
            try
            {
                int calls = studio.Visit(visited, language, visited.At, Path.Combine(folder, name + suffix + ".png"));
                Console.WriteLine($"{name}{suffix}: {calls} draw calls");
                passed++;
            }
            catch (Exception problem)
            {
                failed++;
                Console.Error.WriteLine($"{name}{suffix}: {problem}");
            }
        }
    }

    Console.WriteLine($"{passed} passed, {failed} failed");
    return failed == 0 ? 0 : 1;
}
