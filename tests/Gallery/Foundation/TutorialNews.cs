/*
 * Opens the window that announces a new feature. Open does the common work and leaves the choice
 * of window to Create, which a subclass overrides together with At.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.TutorialPages.Slot;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Something new has come to the slot machine: it spins by itself.</summary>
public class TutorialNews : WindowScene
{
    public override double At => 1.5;

    protected override void Open(GameSystems systems)
    {
        // Bound before the window is shown, so that the audio manager can be resolved from then
        // on.
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        Windows.Show(Create());
    }

    protected virtual UnlockMessageViewController Create() =>
        new(Texts.TutorialAutospinTitle, Texts.TutorialAutospinText, new AutoSpinHint());
}

/// <summary>The same for bets.</summary>
public sealed class TutorialNewsBets : TutorialNews
{
    public override double At => 4.6;

    protected override UnlockMessageViewController Create() => new(Texts.TutorialBetTitle, Texts.TutorialBetText, new BetHint());
}
