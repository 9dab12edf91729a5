using HoardQuest.Backend;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;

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

await using var server = new LocalServer(new ServerOptions { DataFolder = options.DataFolder, IsForDevelopers = IsForDevelopers });
using var window = new GameWindow(
    "Hoard Quest",
    options.DataFolder,
    systems => GameStart.Show(systems, () => FindServer(systems), isForDevelopers: IsForDevelopers),
    "login", "common");
return window.TryRun() ? 0 : 1;

async Task<ServerSettings> FindServer(GameSystems systems)
{
    // A starting server keeps all processors busy, so the first picture goes before it.
    await systems.Loop.Frames.Pass(2);
    return ServerSettings.At(options.Server?.AbsoluteUri ?? await server.Start(systems.Container.Resolve<ProjectBuildSettings>().ClientVersion));
}
