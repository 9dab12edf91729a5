using HoardQuest.Game;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>All is dim, and an arrow bounces on the copy of a button.</summary>
public sealed class TutorialArrow : TutorialScene
{
    protected override void Show(TutorialPageView page)
    {
        page.Blend.Close();
        page.Copy(Spin);
        page.Say(Texts.TutorialEnergyText, about: Spin);
        page.MessageView.Mood = Pictures.GuideWorry;
        page.Point(Spin, new TutorialArrowController(), vertical: VerticalPointerAlign.Top);
    }
}
