/*
 * Puts a yes-or-no question over a running duel and leaves the leaving itself to the caller's
 * callback. Only Yes runs that callback; No, or two seconds without an answer, just closes the
 * window.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Asks whether the player really wants to leave a duel. The duel goes on meanwhile, so it doesn't ask for long.</summary>
public sealed class DuelExitWindow : PanelWindow<DuelExitWindow>
{
    private const float AskingTime = 2;

    public DuelExitWindow(Action confirmCallback)
        : base(680, Texts.DuelExitTitle, canClose: false, Pictures.WindowCushion, Pictures.WindowLetter)
    {
        Panel.Children =
        [
            new Picture(Pictures.ViewDay) { Place = (90, 96, 780, 300) },
            new Picture(Pictures.DuelCastleBlueRuined) { Place = (290, -72, 380, 475) },
            new Label(Texts.DuelExitText) { Font = Fonts.Body, FontSize = 38, Wraps = true, Place = (100, 400, 760, 80) },
            new Button(Buttons.Red.Large(), Texts.CommonYes)
            {
                Place = (106, 496, 350, 128),
                Pressed = () =>
                {
                    // Closing is asked for before the callback runs, so whatever the callback
                    // shows or loads comes after it.
                    Close();
                    confirmCallback();
                },
            },
            new Button(Buttons.Green.Large(), Texts.CommonNo) { Place = (504, 496, 350, 128), Pressed = () => Close() },
        ];
    }

    protected override (float Scale, float Seconds) Exit => default;

    /// <summary>
    /// Silence counts as No. The wait goes by real time and starts with the window, so the player
    /// has the full AskingTime to answer.
    /// </summary>
    protected override void Started() => Motions.Wait(AskingTime, () => Close()).SetRealTime().OwnedBy(this);
}
