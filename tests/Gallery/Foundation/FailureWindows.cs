using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.App;

namespace HoardQuest.Gallery.Foundation;

/// <summary>A request has failed.</summary>
public sealed class WindowServerError : WindowScene
{
    protected override void Open(GameSystems systems) => Open<ServerErrorWindow>();
}

/// <summary>The game was started twice.</summary>
public sealed class WindowServerTaken : WindowScene
{
    protected override void Open(GameSystems systems) => Open<ServerErrorWindow>(Texts.ErrorTakenText);
}

/// <summary>The saved game can't be read any more.</summary>
public sealed class WindowLostGame : WindowScene
{
    protected override void Open(GameSystems systems) => Open<LostGameWindow>();
}

/// <summary>The server is out of reach for good.</summary>
public sealed class WindowTimeout : WindowScene
{
    protected override void Open(GameSystems systems) => Open<RequestTimeoutWindow>();
}

/// <summary>The server can't be reached at the moment.</summary>
public sealed class WindowInternet : WindowScene
{
    protected override void Open(GameSystems systems) => Open<InternetDialogueWindow>();
}

/// <summary>The server wants a newer game.</summary>
public sealed class WindowVersion : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<ProjectBuildSettings>().FromInstance(
            new ProjectBuildSettings(systems.Preferences, new BuildFile { StorePage = "https://example.org/game" }));
        Open<NotActualVersionWindow>();
    }
}
