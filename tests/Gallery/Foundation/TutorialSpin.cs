/*
 * Checks that a lesson ends with the right button only. Teach stores the lesson's task while the
 * scene is built, and Play reads it after each click.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.TutorialPages;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The pathfinder asks for a spin, and only the spin button can be pressed.</summary>
public sealed class TutorialSpin : TutorialScene
{
    private Task? _lesson;

    public override void Play(HeadlessGame game)
    {
        game.Click(Menu);
        // Gives a wrong click time to take effect; without it the check could pass too early.
        game.Run(1);
        if (_lesson!.IsCompleted)
        {
            throw new InvalidOperationException("Another button has ended the lesson.");
        }

        game.Click(Spin);
        game.Until(() => _lesson.IsCompletedSuccessfully, what: "the lesson is over");
    }

    protected override Task Teach(LessonView page) =>
        _lesson = page.Press(Spin, Texts.TutorialSpinText, new() { Mood = Pictures.GuidePoint });
}
