/*
 * Shows the player's progress and time left at once, and adds the ranking when its task completes.
 * The constructor builds the fixed parts; Created then subscribes to the event and starts
 * ShowRating without waiting for it. Show runs for each new progress, while ShowRating runs once,
 * adds the rows below one another and fits the panel's height to them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>How a tournament stands: the player's way to the next prize, and who is in front.</summary>
public sealed class PowerTournamentWindow : HeaderWindow<PowerTournamentWindow>
{
    private const float PanelTop = 530;
    /// <summary>
    /// Fits five rows and the player's own: 384 + 6 × 136 + 18 + 86 = 1304. It holds until the
    /// ranking is there and ShowRating sets the height again.
    /// </summary>
    private const float PanelHeight = 1304;
    private const float BelowRows = 86;
    private const float RowsTop = 384;
    private const float RowStep = 136;
    private const float OwnRowGap = 18;

    private static readonly FontStyle Words = Fonts.Heading with { Size = 42, Color = new Color(0xFF, 0xF3, 0xC9) };

    private readonly IGameEvent _game;
    /// <summary>
    /// Handed over already made, so loading can begin before the window is created, and the window
    /// needs to know nothing of where the rows come from.
    /// </summary>
    private readonly Task<IReadOnlyList<TournamentRatingItemData>> _rating;
    private readonly Label _time = new("") { Font = Fonts.Counter, FontSize = 42, Place = (84, 12, 196, 60) };
    private readonly Label _toGo = new("") { Font = Words };
    private readonly NextPrizeView _progress;
    [Inject] private readonly IWindowManager _windows = null!;

    public PowerTournamentWindow(IGameEvent game, GameEventIconRecord look, Task<IReadOnlyList<TournamentRatingItemData>> rating)
        : base(look.Theme, look.Title, PanelHeight, Pictures.WindowBoard)
    {
        (_game, _rating) = (game, rating);
        Panel.Place = (60, PanelTop, PanelWidth, PanelHeight);
        Panel.Children =
        [
            new Row
            {
                Spacing = 30, Place = (0, 126, PanelWidth, 84),
                Children = [new Picture(Pictures.OfferTime) { Size = new(300, 84), Children = [_time] }, _toGo],
            },
            _progress = new NextPrizeView(look.ChipIcon, hasMarks: true) { Place = (0, 222, PanelWidth, 144) },
            new Button(Buttons.Round, new Label("?") { Font = Fonts.Spin, FontSize = 84, Anchor = Anchor.Stretch })
            {
                Tag = "rules",
                Place = (-32, -408, 124, 124),
                Pressed = () => _windows.Show(new PowerTournamentRulesWindow(look, EventWindowMainLineView.LinesOf(game.Model))),
            },
        ];
    }

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        // A reactive property gives its current value on subscribing, so the label and the bar are
        // filled here without a separate first call.
        _game.Progress.Subscribe(Show).AddTo(Lifetime);
        _game.EventTimesLeft.Subscribe(left => _time.Text = StringFormatHelper.ConvertTimeToCountdown(left)).AddTo(Lifetime);
        ShowRating().Forget();
    }

    private void Show(GameEventProgress progress)
    {
        long each = _game.Model.ChipsForAttack;
        // An attack that brings no chips would make the division below fail, and with nothing
        // missing there is nothing to count. In both cases the label is hidden.
        _toGo.Enabled = progress.MissingChips > 0 && each > 0;
        if (_toGo.Enabled)
        {
            // Rounds up to whole attacks: with 25 chips missing and 10 for each, (25 + 9) / 10
            // gives 3, and with 30 missing it is still 3.
            _toGo.SetKey(Texts.EventWindowTitleAttack, (progress.MissingChips + each - 1) / each);
        }

        _progress.Show(progress);
    }

    private async Task ShowRating()
    {
        var rows = await _rating;
        // The window may have been closed while the ranking was loading, and then its panel must
        // not be touched.
        if (!Exists)
        {
            return;
        }

        float top = RowsTop;
        foreach (var row in rows)
        {
            // The gap sets the player's own row apart from the leaders. It is added before the row
            // is placed, so it also moves whatever follows.
            top += row.IsSelf ? OwnRowGap : 0;
            Panel.Add(new TournamentRatingItemRenderer(row) { Place = (56, top, 848, 130) });
            top += RowStep;
        }

        // After the loop top lies one step below the last row's top. Five rows without an own one
        // give 384 + 680 + 86 = 1150; an empty ranking gives 470.
        Panel.Place = (60, PanelTop, PanelWidth, top + BelowRows);
    }
}
