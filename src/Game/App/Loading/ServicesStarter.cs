using HoardQuest.Backend.Storage;
using HoardQuest.Backend.Tuning;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.App.Loading;

/// <summary>Finds the server while the first picture is up, and starts everything that needs it.</summary>
public sealed class ServicesStarter(
    Container container, Func<Task<ServerSettings>> findServer, ServerErrorWindowTaskController retry, Preferences preferences, Log log)
{
    private Task? _start;
    private TextKey? _reason;
    private bool _wasLocked;

    /// <summary>Done when the services can be used; whoever asks later waits for the same start.</summary>
    public Task Start() => _start ??= Run();

    private async Task Run()
    {
        var server = await retry.Load(Find, () => _reason);
        if (_wasLocked)
        {
            // Another running game has used the folder until now, perhaps with a player whom this one doesn't know yet. Or this one wasn't
            // allowed to read who plays here.
            preferences.Reload();
        }

        preferences.Release();

        // Both steps take long, so each has a frame of its own.
        GameInstaller.BindServices(container, server!);
        await container.Resolve<GameLoop>().Frames.Pass(1);
        FoundationInstaller.Start(container);
        if (server!.HasLostGame)
        {
            await container.Resolve<IWindowManager>().Show(new LostGameWindow(), container).Closed();
        }
    }

    private async Task<ServerSettings?> Find()
    {
        try
        {
            // Whoever has once played as an administrator may have left files that others can't read. They must not begin a new game.
            preferences.CheckAccess();
            return await findServer();
        }
        catch (Exception problem)
        {
            _wasLocked |= problem is FolderInUseException or UnauthorizedAccessException;
            _reason = problem switch
            {
                FolderInUseException => Texts.ErrorTakenText,
                TuningException or FileNotFoundException or FileLoadException
                    or BadImageFormatException or TypeLoadException or TypeInitializationException => Texts.ErrorFilesText,
                IOException or UnauthorizedAccessException => Texts.ErrorDiskText,
                _ => null,
            };
            log.Error(problem, "[ServicesStarter]: The server can't be found.");
            return null;
        }
    }
}
