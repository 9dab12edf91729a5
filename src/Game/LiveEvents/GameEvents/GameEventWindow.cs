/*
 * Shows a running event's countdown, its progress towards the next prize and the list of what
 * brings chips. The list is fixed when the window is built, and its length sets the panel's
 * height, so it is chosen before the base constructor runs. From Created on, time and progress are
 * followed until the window's lifetime ends. If only attacks bring chips, the list stays empty and
 * the heading counts attacks instead of chips.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>Tells of a running event: how long it lasts, how far the next prize is, and what brings chips.</summary>
public sealed class GameEventWindow : HeaderWindow<GameEventWindow>
{
    private const float PanelWithoutLines = 534;
    private const float LinesTop = 452;
    /// <summary>
    /// The panel moves by half a step for each line below this number: by one step with a single
    /// line, by one and a half with none. With more than three lines the difference would be
    /// negative, so it is held at 0.
    /// </summary>
    private const int UsualLines = 3;

    private static readonly Color Pale = new(0xFF, 0xF3, 0xC9);

    private readonly IGameEvent _gameEvent;
    private readonly GameEventIconRecord _look;
    private readonly Label _time = new("") { Font = Fonts.Counter, FontSize = 42, Place = (414, 138, 196, 60) };
    private readonly Label _toGo = new("") { Font = Fonts.Heading with { Color = Pale }, Place = (80, 230, 800, 64) };
    private readonly NextPrizeView _progress;

    /// <summary>
    /// Only chooses the lines and passes them on, because the private constructor needs their
    /// number for the height it gives to its base.
    /// </summary>
    public GameEventWindow(IGameEvent gameEvent, GameEventIconRecord look)
        : this(gameEvent, look, OnlyAttacksCount(gameEvent.Model) ? [] : EventWindowMainLineView.LinesOf(gameEvent.Model))
    {
    }

    private GameEventWindow(IGameEvent gameEvent, GameEventIconRecord look, LineType[] lines)
        : base(look.Theme, look.Title, PanelWithoutLines + (lines.Length * EventWindowMainLineView.Step), Pictures.WindowBoard)
    {
        (_gameEvent, _look) = (gameEvent, look);
        Panel.Children =
        [
            new Picture(Pictures.OfferTime) { Place = (330, 126, 300, 84) },
            _time,
            _toGo,
            _progress = new NextPrizeView(look.ChipIcon) { Place = (0, 288, PanelWidth, 144) },
            .. EventWindowMainLineView.Stack(lines, look.ChipIcon, LinesTop),
        ];

        // With fewer lines than usual it still stands in the middle of the screen, and its light with it.
        float lower = Math.Max(0, UsualLines - lines.Length) * EventWindowMainLineView.Step / 2;
        (Panel.Y, Backdrop.Y) = (Panel.Y - lower, Backdrop.Y - lower);
    }

    public override string WindowId => _look.WindowId;

    /// <summary>Whether only attacks bring chips. Then the window says how many are missing, and needs no list of what counts.</summary>
    private static bool OnlyAttacksCount(GameEventModel model) =>
        model is { ChipsForAttack: > 0, ChipsForRaid: 0, ChipsForPerfectRaid: 0, ChipsForHit3Symbols: 0, ChipsForConquerCity: 0 };

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        // A reactive property sends its current value on subscribing, so the empty label is filled
        // at once and not only at the next tick.
        _gameEvent.EventTimesLeft.Subscribe(left => _time.Text = StringFormatHelper.ConvertTimeToCountdown(left))
            .AddTo(Lifetime);
        _gameEvent.Progress.Subscribe(Show).AddTo(Lifetime);
    }

    private void Show(GameEventProgress progress)
    {
        _progress.Show(progress);
        var model = _gameEvent.Model;
        if (OnlyAttacksCount(model))
        {
            // Rounds up, as a started attack counts whole: with 10 chips missing and 4 for an
            // attack, (10 + 3) / 4 gives 3. A full last bar gives 0. The division needs
            // ChipsForAttack above zero, which OnlyAttacksCount has checked.
            _toGo.SetKey(Texts.EventWindowTitleAttack, (progress.MissingChips + model.ChipsForAttack - 1) / model.ChipsForAttack);
        }
        else
        {
            _toGo.SetKey(Texts.EventWindowTitle, progress.MissingChips);
        }
    }
}
