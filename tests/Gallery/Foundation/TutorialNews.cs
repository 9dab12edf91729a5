using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.TutorialPages.Slot;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Something new has come to the slot machine.</summary>
public sealed class TutorialNews : WindowScene
{
    public override double At => 1.5;

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        var button = UnlockMessage.Standing(Pictures.SlotSpinAuto, 460, 260);
        button.Children = [new Label(Texts.SlotStop) { Font = Fonts.Spin, FontSize = 110, Anchor = Anchor.Center, Y = 14 }];
        Windows.Show(new UnlockMessageWindow(Texts.TutorialAutospinTitle, Texts.TutorialAutospinText, button));
    }
}
