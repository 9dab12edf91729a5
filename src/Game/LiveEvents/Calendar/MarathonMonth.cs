/*
 * Draws the calendar's long row of presents above a progress bar. Show sets the bar and builds the
 * nodes of all gifts anew through GiftOf; a press on a marker calls Tell, which puts up a tooltip
 * that folds out, waits and destroys itself. Markers, numbers, tooltips and PointOf share PlaceOf,
 * so they stay in line with each other. The tooltip is a child of this node and not of _gifts, so
 * Show doesn't remove it.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>The month as a bar of thirty days, with the great presents standing on it. A click on a present shows what it holds.</summary>
internal sealed class MarathonMonth : Node
{
    private const int Days = 30;
    private const float FirstDay = 30;
    private const float Length = 776;
    private const float TurnTime = 0.455f;
    private const float FadeTime = 0.105f;
    private const float TimeToRead = 1.5f;
    private const float FoldedAngle = 75;
    private const float FoldedSize = 0.5f;
    private const float NodTime = 0.7f;
    private const float NodSize = 1.12f;
    private const float TooltipWidth = 220;

    /// <summary>From the tip of the last tooltip to its right side. With the tip in the middle, it would stick out of the sheet.</summary>
    private const float TipToEnd = 65;

    private readonly Bar _bar = new(
        Pictures.CalendarMonth, Pictures.CalendarMonthFill, new Picture(Pictures.BarMarker) { Width = 84, Height = 96, Y = 6 })
    {
        Anchor = Anchor.Stretch,
    };

    private readonly Node _gifts = new() { Anchor = Anchor.Stretch };
    /// <summary>
    /// Still set when its tooltip has gone, so Tell also checks that the tooltip exists.
    /// </summary>
    private CollectableMarathonReward? _told;
    private Node? _tooltip;

    public MarathonMonth() => Children = [_bar, _gifts];

    /// <summary>Shows how far the player is, and which gifts are taken.</summary>
    public void Show(IMarathonService calendar)
    {
        // The cast keeps this from being a division of whole numbers, which would give 0 until day
        // 30. A progress of 15 gives 0.5.
        _bar.Value = (float)calendar.LongMarathonProgress / Days;
        var gifts = calendar.LongRewards.Values.OrderBy(static gift => gift.Day).ToArray();
        // The earliest gift not yet claimed, thanks to the sorting above; null if all are claimed,
        // and then no marker nods.
        var next = Array.Find(gifts, static gift => gift.State != MarathonRewardState.Claimed);
        _gifts.DestroyChildren();
        // With no gifts the lambda doesn't run, so gifts[^1] can't fail on an empty array.
        _gifts.Children = [.. gifts.SelectMany(gift => GiftOf(gift, isNext: gift == next, isLast: gift == gifts[^1]))];
    }

    /// <summary>Where a gift stands in the window.</summary>
    public Vector2 PointOf(CollectableMarathonReward gift) =>
        ToWindow(new Vector2(Rectangle.Left + PlaceOf(gift), Rectangle.Top + 32));

    /// <summary>
    /// Days count from 0: day 0 stands at 30, day 15 at 30 + 776 * 15 / 30 = 418.
    /// </summary>
    private static float PlaceOf(CollectableMarathonReward gift) => FirstDay + (Length * gift.Day / Days);

    private IEnumerable<Node> GiftOf(CollectableMarathonReward gift, bool isNext, bool isLast)
    {
        float x = PlaceOf(gift), size = isLast ? 118 : 96;
        var look = gift.State == MarathonRewardState.Claimed ? Pictures.CalendarMarkerReached
            : isLast ? Pictures.CalendarMarkerMain
            : Pictures.CalendarMarker;
        if (gift.State == MarathonRewardState.Rewarded)
        {
            yield return new Picture(Pictures.SymbolGlow) { Place = (x - 110, -142, 220, 220) };
        }

        // The top is 16 - size, so that the small and the large markers both end at 16 and stand
        // on one line.
        Button marker = new(new ButtonStyle(look, look, look).Heard())
        {
            Place = (x - (size / 2), 16 - size, size, size), Pressed = () => Tell(gift, isLast),
        };
        if (isNext)
        {
            // It invites a press, which tells what it holds.
            marker.ScaleTo(NodSize, NodTime).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(marker);
        }

        yield return marker;
        if (gift.State != MarathonRewardState.Claimed)
        {
            yield return new Label(FormattableString.Invariant($"{gift.Number}"))
            {
                Font = Fonts.Heading, FontSize = 38, Place = (x - 50, 90, 100, 56),
            };
        }
    }

    private void Tell(CollectableMarathonReward gift, bool isLast)
    {
        // A second press on the same gift lets its tooltip run on instead of starting it afresh.
        if (_tooltip is { Exists: true } && _told == gift)
        {
            return;
        }

        _tooltip?.Destroy();
        _told = gift;
        // Each item takes a row of 74, so two items make 52 + 148 = 200. The top is placed at -72
        // - height, which keeps the lower edge at -72 however many rows there are.
        float height = 52 + (74 * gift.Goods.Count), tip = PlaceOf(gift);
        // The distance from the tooltip's left side to its tip: 220 - 65 = 155 for the last gift,
        // 110 for the others.
        var (look, left) = isLast
            ? (Pictures.CalendarTooltipEnd, TooltipWidth - TipToEnd)
            : (Pictures.CalendarTooltip, TooltipWidth / 2);
        var tooltip = _tooltip = Add(new Picture(look)
        {
            Place = (tip - left, -72 - height, TooltipWidth, height),
            Unit = 0.9f,
            Alpha = 0,
            Children =
            [
                .. gift.Goods.SelectMany(static (item, i) => new Node[]
                {
                    new Picture(RewardItemView.PictureOf(item.Type)) { Place = (17, 12 + (74 * i), 72, 72) },
                    new Label(RewardItemView.ShortTextOf(item.Amount))
                    {
                        Font = Fonts.Heading, Align = TextAlign.Left, Place = (92, 16 + (74 * i), 106, 64),
                    },
                }),
            ],
        });
        (tooltip.Pivot, tooltip.Position) = (new Vector2(left / TooltipWidth, 0), new Vector2(tip, tooltip.Y - (height / 2)));
        // The pivot lies at the tip, 110 / 220 = 0.5 or 155 / 220 = 0.7 of the width, so the
        // tooltip turns about its gift. The fade out is inserted at 2 * 0.455 + 1.5 - 0.105 =
        // 2.305 seconds, to end together with the folding at 2.41.
        Motions.Sequence()
            .Append(Turn(FoldedAngle, 0, FoldedSize, 1).SetEase(Ease.BackOut))
            .Join(tooltip.FadeTo(1, FadeTime, from: 0))
            .Wait(TimeToRead)
            .Append(Turn(0, FoldedAngle, 1, FoldedSize).SetEase(Ease.BackIn))
            .Insert((2 * TurnTime) + TimeToRead - FadeTime, tooltip.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(tooltip)
            .OnComplete(tooltip.Destroy);

        // One share drives both angle and size, so they keep step under one ease. Lerp doesn't
        // clamp, so the Back eases can swing a little past the end values.
        Tween Turn(float fromAngle, float toAngle, float fromSize, float toSize) => Motions.To(0, 1, TurnTime, share =>
            (tooltip.Rotation, tooltip.Scale) =
                (MathHelper.Lerp(fromAngle, toAngle, share), MathHelper.Lerp(fromSize, toSize, share)));
    }
}
