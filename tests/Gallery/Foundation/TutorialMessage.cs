using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>An arrow shows something at the top of the screen, and the message waits for an answer.</summary>
public sealed class TutorialMessage : TutorialScene
{
    private Task? _lesson;

    public override void Play(HeadlessGame game)
    {
        game.Click(Page.MessageView.Find<Button>()!);
        game.Until(() => _lesson!.IsCompletedSuccessfully, what: "the bubble's button ends the lesson");
    }

    protected override Task Teach(LessonView page) => _lesson = page.Tell(
        Texts.TutorialAutospinText,
        about: Menu,
        new() { Mood = Pictures.GuideWow },
        () => page.Point(Menu, TutorialArrowController.Up(), vertical: VerticalPointerAlign.Bottom));
}
