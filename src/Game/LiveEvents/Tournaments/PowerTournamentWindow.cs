using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>How a tournament stands: the player's way past all marks that pay, who is in front, and the player's own place.</summary>
public sealed class PowerTournamentWindow : HeaderWindow<PowerTournamentWindow>
{
    private const float PanelTop = 500;
    private const float PanelHeight = 1364;
    private const float BelowRows = 86;
    private const float RowsTop = 444;
    private const float RowStep = 136;
    private const float OwnRowGap = 18;
    private const float WayLeft = 87;
    private const float WayLength = 786;
    private const float TimeToRead = 2.5f;

    private static readonly FontStyle MarkNumber = Fonts.Caption with { Size = 34, Color = new Color(0xFF, 0xF3, 0xC9) };

    private readonly IGameEvent _game;
    private readonly Task<IReadOnlyList<TournamentRatingItemData>> _rating;
    private readonly Label _time = new("") { Font = Fonts.Counter, FontSize = 42, Place = (84, 12, 196, 60) };
    private readonly Label _toGo = new("") { Font = Fonts.Heading with { Color = MarkNumber.Color }, FontSize = 42 };
    private readonly Bar _way = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 1.05f, inset: 16) { Place = (70, 306, 820, 84) };
    private readonly Label _chips = new("") { Font = Fonts.Counter, Place = (330, 318, 300, 60) };
    private readonly Node _marks = new() { Anchor = Anchor.Stretch };
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    private Motion? _end;

    public PowerTournamentWindow(IGameEvent game, GameEventLook look, Task<IReadOnlyList<TournamentRatingItemData>> rating)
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
            _way,
            _chips,
            _marks,
            new Button(Buttons.Round, new Label("?") { Font = Fonts.Spin, FontSize = 84, Anchor = Anchor.Stretch })
            {
                Tag = "rules",
                Place = (-32, -408, 124, 124),
                Pressed = () => _windows.Show(new PowerTournamentRulesWindow(look, EventLineView.LinesOf(game.Model))),
            },
        ];
    }

    protected override void Created()
    {
        base.Created();
        _game.Progress.Subscribe(Show).AddTo(Lifetime);
        _game.EventTimesLeft.Subscribe(ShowTime, _ => Finish()).AddTo(Lifetime);
        _game.EventTimesLeft.Skip(1).Where(static left => left == TimeSpan.Zero).Subscribe(_ => Finish()).AddTo(Lifetime);
        ShowRating().Forget();
    }

    private void ShowTime(TimeSpan left)
    {
        if (left > TimeSpan.Zero)
        {
            _time.Text = StringFormatHelper.ConvertTimeToCountdown(left);
            return;
        }

        _time.SetKey(Texts.TournamentOverLabel);
        _toGo.Enabled = false;
    }

    // The window closes by itself, since the prize waits until it has gone.
    private void Finish()
    {
        ShowTime(TimeSpan.Zero);
        _end ??= Motions.Wait(TimeToRead, () => Close()).OwnedBy(this);
    }

    private void Show(GameEventProgress progress)
    {
        var steps = _game.Model.Steps;
        long total = steps.Sum(static step => step.Condition), mark = 0, each = _game.Model.ChipsForAttack;
        _toGo.Enabled = progress.MissingChips > 0 && each > 0;
        if (_toGo.Enabled)
        {
            _toGo.SetKey(Texts.EventWindowTitleAttack, (progress.MissingChips + each - 1) / each);
        }

        _way.Value = total > 0 ? (float)progress.CollectedChips / total : 0;
        _chips.Text = StringFormatHelper.ConvertValueToThousedFormat(progress.CollectedChips);
        _marks.DestroyChildren();
        foreach (var step in steps)
        {
            mark += step.Condition;
            var look = progress.CollectedChips >= mark ? Pictures.EventStepReached
                : step == progress.NextStep ? Pictures.EventStepNext
                : step == steps[^1] ? Pictures.EventStepMain : Pictures.EventStep;
            float at = WayLeft + (WayLength * mark / total);
            var pin = _marks.Add(new Picture(look) { Place = (at - 43, 216, 86, 100) });
            _marks.Add(new Label(StringFormatHelper.ConvertValueToThousedFormat(mark))
            {
                Font = MarkNumber, Place = (at - 50, 390, 100, 44),
            });
            if (progress.CollectedChips < mark && look != Pictures.EventStepMain
                && RewardHelper.GetFirst(step.RewardId, _eventsService) is { } prize)
            {
                pin.Add(new Picture(RewardItemView.PictureOf(prize.Type)) { Place = (18, 16, 50, 50) });
            }
        }
    }

    private async Task ShowRating()
    {
        var rows = await _rating;
        if (!Exists)
        {
            return;
        }

        float top = RowsTop;
        foreach (var row in rows)
        {
            top += row is { IsSelf: true, Place: not <= 5 } ? OwnRowGap : 0;
            Panel.Add(new TournamentRatingItemRenderer(row) { Place = (56, top, 848, 130) });
            top += RowStep;
        }

        Panel.Place = (60, PanelTop, PanelWidth, top + BelowRows);
    }
}
