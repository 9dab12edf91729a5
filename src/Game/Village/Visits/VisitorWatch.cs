using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Tells the player who comes to his village while he plays, as soon as that doesn't disturb him.</summary>
public sealed class VisitorWatch(VisitorNews news, Turns turns, Stage stage)
{
    /// <summary>Older visits are for the news in the menu.</summary>
    private const long Recent = 60_000;

    private Task _told = Task.CompletedTask;
    private bool _isWaiting;

    /// <summary>Somebody has been there. The answer that says who also brings the balances up to date, from which he may have taken coins.</summary>
    public Task Tell() => _isWaiting ? _told : _told = TellAfter(_told);

    private async Task TellAfter(Task previous)
    {
        // Whoever comes until it begins is told with the others.
        _isWaiting = true;
        await previous.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        using var turn = await turns.Take(Turn.News);
        _isWaiting = false;
        foreach (var visitor in (await news.Refresh()).Where(static visitor => visitor.Timestamp < Recent))
        {
            await stage.Foreground.Add(new VisitorNote(visitor)).Show();
        }
    }
}
