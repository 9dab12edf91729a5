using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.App;

/// <summary>Shows the way into the game, and goes it when the player says so.</summary>
public static class GameStart
{
    public static LoginScreen Show(GameSystems systems, Func<Task<ServerSettings>> findServer, string? contentFolder = null)
    {
        GameInstaller.InstallLook(systems, contentFolder ?? Path.Combine(AppContext.BaseDirectory, "content"));
        var screen = systems.Stage.Permanent.Add(new LoginScreen());
        screen.StartRequested += () => _ = new GameLoaderController(systems, screen, findServer).Load();
        screen.ShowLogo();
        return screen;
    }
}
