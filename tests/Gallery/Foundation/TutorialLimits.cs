using HoardQuest.Game;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The longest message, with an answer, about something that leaves little room for it.</summary>
public sealed class TutorialLimits : TutorialScene
{
    protected override void Show(TutorialPageView page)
    {
        Spin.Place = (700, 820, 360, 200);
        page.Blend.Frame(Spin);
        page.Say(Texts.TutorialBetText, about: Spin, ok: static () => { });
        page.Point(Spin, new FingerPointer(), HorizontalPointerAlign.Left, VerticalPointerAlign.Bottom);
    }
}
