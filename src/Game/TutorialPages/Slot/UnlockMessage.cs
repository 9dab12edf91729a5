using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Shows a window about something new during a lesson, and waits until the player has closed it.</summary>
public sealed class UnlockMessage(Turns turns)
{
    public async Task Tell(LessonView view, UnlockMessageViewController window)
    {
        using (turns.TakeNow())
        {
            await view.Open(window);
        }
    }
}
