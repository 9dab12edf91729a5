using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Shows a window about something new during a lesson, and waits until the player has closed it.</summary>
public sealed class UnlockMessage(IWindowManagerExt windows, Turns turns, Container container)
{
    public async Task Tell(LessonView view, UnlockMessageViewController window)
    {
        window.Canvas.UsableUnderBlockers = true;
        view.Window = window;
        using (turns.TakeNow())
        {
            await view.Wait(windows.Show(window, container).Closed());
        }
    }
}
