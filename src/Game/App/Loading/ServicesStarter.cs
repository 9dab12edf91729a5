using HoardQuest.Backend.Storage;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.App.Loading;

/// <summary>Finds the server while the first picture is up, and brings everything to work that needs it.</summary>
public sealed class ServicesStarter(
    Container container, Func<Task<ServerSettings>> findServer, ServerErrorWindowTaskController retry, Log log)
{
    private Task? _start;
    private TextKey? _reason;

    /// <summary>Done when the services can be used; whoever asks later waits for the same start.</summary>
    public Task Start() => _start ??= Run();

    private async Task Run()
    {
        var server = await retry.Load(Find, () => _reason);
        GameInstaller.InstallServices(container, server!);
        if (server!.HasLostGame)
        {
            await container.Resolve<IWindowManager>().Show(new LostGameWindow(), container).Closed();
        }
    }

    private async Task<ServerSettings?> Find()
    {
        try
        {
            return await findServer();
        }
        catch (Exception problem)
        {
            _reason = problem is FolderInUseException ? Texts.ErrorTakenText : null;
            log.Error(problem, "[ServicesStarter]: The server can't be found.");
            return null;
        }
    }
}
