using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>Leads from a button to the ranking of all players.</summary>
public sealed class LeaderboardEntrance(
    IWindowManager windowManager, Live<ISlotGameController> slotMachine, Live<ITournamentController> leaderboard, GameLoop loop)
{
    /// <summary>A response that comes sooner needs no window that asks for patience.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.2);

    /// <param name="button">The button that was pressed. It can't be pressed again until the ranking is there.</param>
    /// <param name="first">The list to show; null for the one that was looked at last.</param>
    public async Task Open(Button button, TournamentState? first = null)
    {
        if (!slotMachine.Value.DisableAutospin())
        {
            return;
        }

        button.Interactable = false;
        IWindow? excuse = null;
        try
        {
            var update = leaderboard.Value.Update();
            if (await Task.WhenAny(update, Task.Delay(Patience, loop.WakingTime)) != update)
            {
                excuse = windowManager.Show(new WaitLoaderWindow(Texts.LoadingScoreboardText));
            }

            await update;
        }
        finally
        {
            excuse?.Close();
            button.Interactable = true;
        }

        windowManager.Show(new TournamentWindow(first));
    }
}
