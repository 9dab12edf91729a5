/*
 * Builds one row of the ranking from its data: background, face, name, medal, chips and goods. The
 * constructor lays everything out and works out how far the goods stick out of their clipped
 * window; Created then starts the endless glide only if they do. The own row and places beyond the
 * medals go through the same code and merely leave parts out.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A player's row in a tournament: a medal for the first three, the chips, and what the place would pay.</summary>
internal sealed class TournamentRatingItemRenderer : Node
{
    /// <summary>There is room for three things. If there are more, they glide to and fro.</summary>
    private const int ShownGoods = 3;
    /// <summary>
    /// Three steps make 312, which fits the clipping node's width of 316. Change the two together
    /// with ShownGoods.
    /// </summary>
    private const float GoodsStep = 104;
    private const float PassTime = 3;
    private const float EndTime = 1;

    /// <summary>
    /// In order of place, and its length decides how many places get a medal.
    /// </summary>
    private static readonly PictureId[] Medals = [Pictures.EventMedal1, Pictures.EventMedal2, Pictures.EventMedal3];

    private readonly Node _goods;
    /// <summary>
    /// How far the goods must move left to show the last one; zero when they all fit.
    /// </summary>
    private readonly float _way;

    public TournamentRatingItemRenderer(TournamentRatingItemData data)
    {
        var words = data.IsSelf ? Fonts.Counter : Fonts.Heading;
        (Width, Height) = (848, 130);
        // Five goods give (5 - 3) × 104 = 208. Fewer than three would give a negative way, so it
        // stops at 0.
        _way = MathF.Max(0, data.Reward.Count - ShownGoods) * GoodsStep;
        _goods = new Node
        {
            Anchor = Anchor.Stretch,
            Children = [.. data.Reward.Index().SelectMany(item => GoodsOf(item.Item, item.Index, words))],
        };
        // A null place fails both comparisons, so the own row gets no medal, and Value is read
        // only where a place exists. Places must start from 1, as the medal's index is one less.
        // With no chips the chip line is left out and the name moves down from 8 to 34 to fill the
        // height.
        Children =
        [
            new Picture(data.IsSelf ? Pictures.EventRowOwn : data.Place == 1 ? Pictures.EventRowTop : Pictures.EventRow)
            {
                Anchor = Anchor.Stretch, Unit = 0.9f,
            },
            new Picture(data.Avatar ?? GuestProfileSettings.Unknown) { Place = (130, 8, 106, 106), IsRound = true },
            new Label(data.Name) { Font = words, FontSize = 40, Align = TextAlign.Left, Place = (252, data.Coins > 0 ? 8 : 34, 262, 56) },
            .. data.Place <= Medals.Length ? [new Picture(Medals[data.Place.Value - 1]) { Place = (16, 8, 108, 108) }] : (Node[])[],
            .. data.Coins > 0 ? (Node[])
            [
                new Picture(Pictures.EventTournamentChip) { Place = (252, 64, 50, 50) },
                new Label($"{data.Coins}")
                {
                    Font = words, FontSize = 38, Color = data.IsSelf ? null : Inks.Sum,
                    Align = TextAlign.Left, Place = (310, 64, 200, 50),
                },
            ] : [],
            new Node { Place = (520, 0, 316, 130), Clips = true, Children = [_goods] },
        ];
    }

    protected override void Created()
    {
        if (_way > 0)
        {
            // One round takes 0.5 + 3 + 1 + 3 + 0.5 = 8 seconds. The two half waits meet where
            // rounds join, so the goods rest for a full second at either end.
            Motions.Sequence()
                .Wait(EndTime / 2)
                .Append(Motions.To(0, -_way, PassTime, x => _goods.X = x).SetEase(Ease.QuadInOut))
                .Wait(EndTime)
                .Append(Motions.To(-_way, 0, PassTime, x => _goods.X = x).SetEase(Ease.QuadInOut))
                .Wait(EndTime / 2)
                .SetLoops(-1)
                .OwnedBy(this);
        }
    }

    private static IEnumerable<Node> GoodsOf(RewardItem item, int number, FontStyle words) =>
    [
        new Picture(RewardItemView.PictureOf(item.Type)) { Place = (20 + (number * GoodsStep), 2, 64, 64) },
        new Label(RewardItemView.ShortTextOf(item.Amount))
        {
            Font = words, FontSize = 36, Place = (2 + (number * GoodsStep), 60, 100, 44),
        },
    ];
}
