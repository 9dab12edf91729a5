using HoardQuest.Game;
using HoardQuest.Game.TutorialPages;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The longest message, with an answer, about something that leaves little room for it.</summary>
public sealed class TutorialLimits : TutorialScene
{
    protected override Task Teach(LessonView page)
    {
        Spin.Place = (700, 820, 360, 200);
        return page.Tell(Texts.TutorialCampaignText, about: Spin);
    }
}
