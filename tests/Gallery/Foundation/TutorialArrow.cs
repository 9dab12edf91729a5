using HoardQuest.Game;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>All but one button is dim, and an arrow bounces on that.</summary>
public sealed class TutorialArrow : TutorialScene
{
    protected override Task Teach(LessonView page) => page.Tell(
        Texts.TutorialEnergyText,
        about: Spin,
        new() { Mood = Pictures.GuideWorry },
        () => page.Point(Spin, new TutorialArrowController(), vertical: VerticalPointerAlign.Top));
}
