/*
 * Builds the whole window in its constructor: three framed pictures joined by arrows, a wrapped
 * text, and one row for each line type passed in. The number of lines sets the panel's height and
 * also fills the stack below the text, so both rely on the same row step.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A tournament's rules: play brings chips, and chips bring prizes.</summary>
public sealed class PowerTournamentRulesWindow : PanelWindow<PowerTournamentRulesWindow>
{
    /// <summary>
    /// Without lines the panel is 720 high, and two lines make it 720 plus two steps. The rows
    /// start at 650 because the text above them ends there (430 + 220), so moving the text means
    /// moving LinesTop too.
    /// </summary>
    private const float PanelWithoutLines = 720;
    private const float LinesTop = 650;

    /// <param name="look">The event's look, with the picture of its chips.</param>
    /// <param name="lines">What brings chips. None where the window behind this one shows it already.</param>
    public PowerTournamentRulesWindow(GameEventIconRecord look, params LineType[] lines)
        : base(PanelWithoutLines + (lines.Length * EventWindowMainLineView.Step), Texts.TournamentRulesTitle, panel: Pictures.WindowLetter)
    {
        Dim.Color = Color.Black * 0.75f;
        Panel.Children =
        [
            Field(65, Pictures.SymbolAttack, 170),
            new Picture(Pictures.IconArrow) { Place = (293, 258, 64, 64) },
            Field(375, look.ChipIcon, 160),
            new Picture(Pictures.IconArrow) { Place = (603, 258, 64, 64) },
            Field(685, Pictures.EventPrize, 230),
            new Label(Texts.TournamentRulesText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (70, 430, 820, 220) },
            .. EventWindowMainLineView.Stack(lines, look.ChipIcon, LinesTop),
        ];
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (1, 0, Ease.Linear);

    protected override (float Scale, float Seconds) Exit => default;

    /// <summary>
    /// Frames at 65, 375 and 685 leave gaps of 100, and the arrows of 64 stand in the middle of
    /// them: the first frame ends at 275, and its arrow starts at 293.
    /// </summary>
    private static Picture Field(float x, PictureId picture, float size) => new(Pictures.WindowInset)
    {
        Place = (x, 185, 210, 210),
        Children = [new Picture(picture) { Width = size, Height = size }],
    };
}
