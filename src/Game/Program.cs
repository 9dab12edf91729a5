using HoardQuest.Backend;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

try
{
    return await Play(args);
}
catch (Exception problem)
    when (problem is FileNotFoundException or FileLoadException or BadImageFormatException
        or TypeLoadException or TypeInitializationException)
{
    // Libraries are only looked for when something in them is used for the first time, which most are in here.
    Notice.ShowDamage("Hoard Quest", problem);
    return 1;
}

static async Task<int> Play(string[] args)
{
    if (LaunchOptions.Read(args) is not { } options)
    {
        await Console.Error.WriteLineAsync(LaunchOptions.Usage);
        return 2;
    }

#if DEBUG
    const bool IsForDevelopers = true;
#else
    const bool IsForDevelopers = false;
#endif

    // The first use of a serialiser takes longer than everything else before the window opens, so it runs in parallel.
    var reading = Task.Run(static () => BuildFile.Read(AppContext.BaseDirectory));
    string language = "";
    await using var server = new LocalServer(
        () => new ServerOptions
        {
            DataFolder = options.DataFolder, Language = language, IsForDevelopers = IsForDevelopers, Build = Build(),
        });
    using FolderClaim folder = new(options.DataFolder);
    using var window = new GameWindow(
        "Hoard Quest",
        options.DataFolder,
        systems => GameStart.Show(systems, () => FindServer(systems), options.FitToServer(Build()), IsForDevelopers),
        "login", "company", "light");
    return window.TryRun() ? 0 : 1;

    BuildFile Build() => reading.GetAwaiter().GetResult();

    async Task<ServerSettings> FindServer(GameSystems systems)
    {
        // A starting server keeps all processors busy, so the first picture is drawn before it starts.
        await systems.Loop.Frames.Pass(2);
        language = systems.Container.Resolve<ILocaleService>().Code;
        string common = options.Server?.AbsoluteUri ?? Build().Server;
        if (common.Length == 0)
        {
            return ServerSettings.At(await server.Start()) with { HasLostGame = server.HasLostGame };
        }

        folder.Take();
        return ServerSettings.At(common);
    }
}
