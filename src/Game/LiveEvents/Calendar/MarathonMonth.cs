using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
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
    private const float LastGift = 780;
    private const float PopTime = 0.3f;
    private const float TooltipWidth = 220;

    /// <summary>From the tip of the last tooltip to its right side. With the tip in the middle, it would stick out of the sheet.</summary>
    private const float TipToEnd = 65;

    private readonly Bar _bar = new(
        Pictures.CalendarMonth, Pictures.CalendarMonthFill, new Picture(Pictures.BarMarker) { Width = 84, Height = 96, Y = 6 })
    {
        Anchor = Anchor.Stretch,
    };

    private readonly Node _gifts = new() { Anchor = Anchor.Stretch };
    private Node? _tooltip;

    public MarathonMonth() => Children = [_bar, _gifts];

    /// <summary>Shows how far the player is, and what the next gift holds.</summary>
    public void Show(IMarathonService calendar)
    {
        _bar.Value = (float)calendar.LongMarathonProgress / Days;
        var gifts = calendar.LongRewards.Values.OrderBy(static gift => gift.Day).ToArray();
        _gifts.DestroyChildren();
        _gifts.Children = [.. gifts.SelectMany(gift => GiftOf(gift, isLast: gift == gifts[^1]))];
        _tooltip?.Destroy();
        if (gifts.FirstOrDefault(static gift => gift.State != MarathonRewardState.Claimed) is { } next)
        {
            Tell(next);
        }
    }

    /// <summary>Where a gift stands in the window.</summary>
    public Vector2 PointOf(CollectableMarathonReward gift) =>
        ToWindow(new Vector2(Rectangle.Left + PlaceOf(gift), Rectangle.Top + 32));

    private static float PlaceOf(CollectableMarathonReward gift) => Math.Min(FirstDay + (Length * gift.Number / Days), LastGift);

    private IEnumerable<Node> GiftOf(CollectableMarathonReward gift, bool isLast)
    {
        float x = PlaceOf(gift), size = isLast ? 118 : 96;
        var look = gift.State == MarathonRewardState.Claimed ? Pictures.CalendarMarkerReached
            : isLast ? Pictures.CalendarMarkerMain
            : Pictures.CalendarMarker;
        if (gift.State == MarathonRewardState.Rewarded)
        {
            yield return new Picture(Pictures.SymbolGlow) { Place = (x - 110, -142, 220, 220) };
        }

        yield return new Button(new ButtonStyle(look, look, look).Heard())
        {
            Place = (x - (size / 2), 16 - size, size, size), Pressed = () => Tell(gift),
        };
        yield return new Label(FormattableString.Invariant($"{gift.Number}"))
        {
            Font = Fonts.Heading, FontSize = 38, Place = (x - 50, 94, 100, 60),
        };
    }

    private void Tell(CollectableMarathonReward gift)
    {
        _tooltip?.Destroy();
        float height = 52 + (74 * gift.Goods.Count), tip = PlaceOf(gift);
        var (look, left) = tip < LastGift
            ? (Pictures.CalendarTooltip, TooltipWidth / 2)
            : (Pictures.CalendarTooltipEnd, TooltipWidth - TipToEnd);
        var tooltip = _tooltip = Add(new Picture(look)
        {
            Place = (tip - left, -72 - height, TooltipWidth, height),
            Unit = 0.9f,
            Scale = 0,
            Children =
            [
                .. gift.Goods.SelectMany(static (item, i) => new Node[]
                {
                    new Picture(RewardItemView.PictureOf(item.Type)) { Place = (17, 12 + (74 * i), 72, 72) },
                    new Label(StringFormatHelper.ConvertValueToSuffixedFormat(item.Amount, 10_000, 1))
                    {
                        Font = Fonts.Heading, Align = TextAlign.Left, Place = (92, 16 + (74 * i), 106, 64),
                    },
                }),
            ],
        });
        (tooltip.Pivot, tooltip.Position) = (new Vector2(left / TooltipWidth, 0), new Vector2(tip, tooltip.Y - (height / 2)));
        tooltip.ScaleTo(1, PopTime, from: 0.2f).SetEase(Ease.BackOut).OwnedBy(tooltip);
    }
}
