using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>An arrow shows something at the top of the screen, and the message waits for an answer.</summary>
public sealed class TutorialMessage : TutorialScene
{
    private bool _isAnswered;

    public override void Play(HeadlessGame game)
    {
        game.Click(Page.MessageView.Find<Button>()!);
        if (!_isAnswered)
        {
            throw new InvalidOperationException("The bubble's button does nothing.");
        }
    }

    protected override void Show(TutorialPageView page)
    {
        page.Blend.Frame(Menu);
        page.Say(Texts.TutorialAutospinText, about: Menu, ok: () => _isAnswered = true);
        page.MessageView.Mood = Pictures.GuideWow;
        page.Point(Menu, TutorialArrowController.Up(), vertical: VerticalPointerAlign.Bottom);
    }
}
