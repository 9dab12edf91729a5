using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Clouds;
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Village;

/// <summary>Shows the player who comes back to the game what has happened to the village, from behind a few clouds.</summary>
public sealed class ApplicationFocusManager(
    Container container, IWindowEvents window, IInternetController internetController, VillageNews news, Log log)
    : IInitializable, IDisposable
{
    /// <summary>Whether the village is read again at each return.</summary>
    public bool ValidateUserDataOnFocus { get; set; } = true;

    public void Initialize() => window.Restored += OnReturned;

    public void Dispose() => window.Restored -= OnReturned;

    private void OnReturned()
    {
        if (ValidateUserDataOnFocus && container.IsBound<VillageModel>())
        {
            Refresh().Forget();
        }
    }

    private async Task Refresh()
    {
        var clouds = container.Resolve<IFocusCloudsOverlayController>();
        await clouds.Show(immediately: true);
        try
        {
            await internetController.RequireInternetAvailable(false);
            await news.Read();
        }
        catch (Exception problem)
        {
            log.Error(problem, "[ApplicationFocusManager]: The village can't be read.");
        }
        finally
        {
            await clouds.Hide();
        }
    }
}
