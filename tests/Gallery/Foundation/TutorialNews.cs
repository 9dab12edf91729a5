using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.TutorialPages.Slot;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Something new has come to the slot machine.</summary>
public sealed class TutorialNews : WindowScene
{
    public override double At => 1.5;

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        Windows.Show(new UnlockMessageWindow(Texts.TutorialAutospinTitle, Texts.TutorialAutospinText, new AutoSpinHint()));
    }
}
