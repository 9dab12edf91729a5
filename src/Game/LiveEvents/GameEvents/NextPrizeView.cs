/*
 * Draws a GameEventProgress as a filled bar with a chip count, the next prize and, if asked for, a
 * mark at each intermediate step. Show may be called again with any progress; it overwrites the
 * parts and builds the marks anew.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>What an event's window shows of the player's way to the next prize.</summary>
internal sealed class NextPrizeView : Node
{
    private const float BarLeft = 130;
    private const float BarWidth = 600;

    private readonly Bar _bar = new(Pictures.EventStrip, Pictures.EventStripFill, unit: 1.2f, inset: 16)
    {
        Place = (BarLeft, 24, BarWidth, 96),
    };

    private readonly Node _marks = new() { Anchor = Anchor.Stretch };
    private readonly Label _chips = new("") { Font = Fonts.Counter, FontSize = 48, Place = (260, 40, 360, 64) };
    private readonly Picture _prize = new(Pictures.IconCoin) { Place = (696, 6, 124, 124) };
    private readonly Label _amount = new("") { Font = Fonts.Counter, FontSize = 54, Align = TextAlign.Left, Place = (814, 34, 100, 76) };
    private readonly Picture _won = new(Pictures.CalendarCollected) { Place = (754, 86, 54, 54) };
    private readonly bool _hasMarks;
    [Inject] private readonly IEventsService _eventsService = null!;

    /// <param name="chip">What is collected.</param>
    /// <param name="hasMarks">Whether a mark stands at each step on the way to the end of the bar.</param>
    public NextPrizeView(PictureId chip, bool hasMarks = false)
    {
        _hasMarks = hasMarks;
        Children = [_bar, _marks, _chips, new Picture(chip) { Place = (52, 0, 144, 144) }, _prize, _won, _amount];
    }

    public void Show(GameEventProgress progress)
    {
        _bar.Value = progress.Share;
        _chips.Text = progress.ToString();
        // Without a prize the icon and the amount are hidden and keep their old content, which the
        // next prize overwrites.
        var prize = RewardHelper.GetFirst(progress.NextStep?.RewardId, _eventsService);
        (_prize.Enabled, _amount.Enabled, _won.Enabled) = (prize is not null, prize is not null, progress.IsComplete);
        if (prize is { } item)
        {
            _prize.Id = RewardItemView.PictureOf(item.Type);
            _amount.Text = RewardItemView.ShortTextOf(item.Amount);
        }

        if (_hasMarks)
        {
            ShowMarks(progress);
        }
    }

    private void ShowMarks(GameEventProgress progress)
    {
        _marks.DestroyChildren();
        long reached = 0;
        // The last step has no mark, since it ends at the end of the bar, where the prize stands.
        foreach (var step in progress.CurrentSteps.SkipLast(1))
        {
            // Conditions count per step, so they are summed up to get a place on the bar. With a
            // Total of 60 and conditions 10 and 20, the sums are 10 and 30, and the marks lie at
            // 130 + 100 - 30 = 200 and 130 + 300 - 30 = 400. The 30 is half the mark's width and
            // centres it.
            reached += step.Condition;
            _marks.Add(new Picture(progress.CoinsForCurrentSteps >= reached ? Pictures.EventStepReached : Pictures.EventStep)
            {
                Place = (BarLeft + (BarWidth * reached / progress.Total) - 30, 2, 60, 70),
            });
        }
    }
}
