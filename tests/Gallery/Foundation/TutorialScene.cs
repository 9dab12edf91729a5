/*
 * Gives tutorial exhibits a common screen to teach on. Build installs texts and services, sets out
 * the scenery with the two buttons, adds the lesson page and hands it to Teach, where a subclass
 * starts its lesson. Spin and Menu are shared with subclasses, so a lesson can point at, move or
 * click the very buttons on the stage.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.TutorialPages;

namespace HoardQuest.Gallery.Foundation;

/// <summary>A step of a lesson over something like the slot machine.</summary>
public abstract class TutorialScene : Exhibit
{
    private static readonly ButtonStyle SpinStyle = new(Pictures.SlotSpin, Pictures.SlotSpin, Pictures.SlotSpin);

    protected Button Spin { get; } = new(SpinStyle, new Label("SPIN") { Font = Fonts.Spin, Y = -10 })
    {
        Place = (290, 1330, 500, 283),
    };

    protected Button Menu { get; } = new(Buttons.Round, new Picture(Pictures.IconMenu) { Width = 58, Height = 58 })
    {
        Place = (14, 10, 112, 112),
    };

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    /// <summary>
    /// Null until Build has run; Teach gets the same page as its argument.
    /// </summary>
    protected LessonView Page { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        systems.Container.Bind<IAudioManager>().To<AudioManager>();
        systems.Container.Bind<IWindowManager>().To<WindowManager>();
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
            new Picture(Pictures.HudPlate) { Place = (0, 0, 1080, 150) },
            new Picture(Pictures.SlotBet) { Place = (24, 1376, 240, 190) },
            Menu,
            Spin,
        ];
        // Added after the scenery, and activated before Teach uses it.
        Page = systems.Stage.Permanent.Add(new LessonView());
        Page.Activate();
        // Not awaited, because a lesson can last until the player answers and Build has to return
        // before that. A subclass whose Play must know the outcome keeps the task itself.
        _ = Teach(Page);
    }

    protected abstract Task Teach(LessonView page);
}
