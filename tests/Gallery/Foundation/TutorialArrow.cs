using HoardQuest.Game;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Everything but one button is dimmed, and an arrow bounces above that button.</summary>
public sealed class TutorialArrow : TutorialScene
{
    protected override Task Teach(LessonView page) => page.Tell(
        Texts.TutorialEnergyText,
        about: Spin,
        new() { Mood = Pictures.GuideWorry },
        () => page.Point(Spin, new TutorialArrowController(), vertical: VerticalPointerAlign.Top));
}
