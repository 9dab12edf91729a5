using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Interrupts a lesson with news, and goes on when the player has read them.</summary>
public sealed class UnlockMessage(IWindowManagerExt windows, Turns turns, Container container)
{
    public async Task Tell(LessonView view, UnlockMessageWindow window)
    {
        window.Canvas.UsableUnderBlockers = true;
        view.Window = window;
        using (turns.TakeNow())
        {
            await view.Wait(windows.Show(window, container).Closed());
        }
    }
}
