using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>Leads from a button to the ranking of all players.</summary>
public sealed class LeaderboardEntrance(
    IWindowManager windowManager, Live<ISlotGameController> slotMachine, Live<ILeaderboardController> leaderboard, GameLoop loop)
{
    /// <summary>An answer that comes sooner needs no excuse.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.2);

    /// <param name="button">Waits for it.</param>
    /// <param name="first">The list that is to be seen; without one the last is seen again.</param>
    public async Task Open(Button button, TournamentState? first = null)
    {
        if (!slotMachine.Value.LetsLeave(button))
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
