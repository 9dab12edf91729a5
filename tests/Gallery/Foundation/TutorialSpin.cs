using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Gallery.Foundation;

/// <summary>The pathfinder asks for a spin, and only the spin button can be pressed.</summary>
public sealed class TutorialSpin : TutorialScene
{
    private int _spins;

    public override void Play(HeadlessGame game)
    {
        game.Click(Spin);
        if (_spins != 1)
        {
            throw new InvalidOperationException("The copy was clicked and did not press the button.");
        }
    }

    protected override void Show(TutorialPageView page)
    {
        Spin.Clicked += () => _spins++;
        page.Blend.Frame(Spin);
        page.Copy(Spin, Spin.Click);
        page.Say(Texts.TutorialSpinText, about: Spin);
        page.MessageView.Mood = Pictures.GuidePoint;
        page.PointTap(Spin);
    }
}
