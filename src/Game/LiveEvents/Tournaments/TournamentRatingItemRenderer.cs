using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A player's row in a tournament: the place, the chips, and what the place would pay.</summary>
internal sealed class TournamentRatingItemRenderer : Node
{
    /// <summary>There is room for two things. If there are more, they glide to and fro.</summary>
    private const int ShownGoods = 2;
    private const float GoodsStep = 140;
    private const float PassTime = 3;
    private const float EndTime = 1;

    private static readonly PictureId[] Medals = [Pictures.EventMedal1, Pictures.EventMedal2, Pictures.EventMedal3];

    private readonly Node _goods;
    private readonly float _way;

    public TournamentRatingItemRenderer(TournamentRatingItemData data)
    {
        var words = data.IsSelf ? Fonts.Counter : Fonts.Heading;
        (Width, Height) = (848, 130);
        _way = MathF.Max(0, data.Reward.Count - ShownGoods) * GoodsStep;
        _goods = new Node
        {
            Anchor = Anchor.Stretch,
            Children = [.. data.Reward.Index().SelectMany(item => GoodsOf(item.Item, item.Index, words))],
        };
        Children =
        [
            new Picture(data.IsSelf ? Pictures.EventRowOwn : data.Place == 1 ? Pictures.EventRowTop : Pictures.EventRow)
            {
                Anchor = Anchor.Stretch, Unit = 0.9f,
            },
            new Picture(data.Avatar ?? GuestProfileSettings.Unknown) { Place = (130, 8, 106, 106), IsRound = true },
            new Label(data.Name) { Font = words, FontSize = 40, Align = TextAlign.Left, Place = (252, data.Coins > 0 ? 8 : 34, 300, 56) },
            .. data.Place is { } place ? [PlaceOf(place)] : (Node[])[],
            .. data.Coins > 0 ? (Node[])
            [
                new Picture(Pictures.EventTournamentChip) { Place = (252, 64, 50, 50) },
                new Label(StringFormatHelper.ConvertValueToSuffixedFormat(data.Coins, 1_000_000, 1))
                {
                    Font = words, FontSize = 38, Color = data.IsSelf ? null : Inks.Sum,
                    Align = TextAlign.Left, Place = (310, 64, 240, 50),
                },
            ] : [],
            new Node { Place = (556, 0, 280, 130), Clips = true, Children = [_goods] },
        ];
    }

    protected override void Created()
    {
        if (_way > 0)
        {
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

    private static Node PlaceOf(int place) => place <= Medals.Length
        ? new Picture(Medals[place - 1]) { Place = (16, 8, 108, 108) }
        : new Picture(Pictures.EventPlace)
        {
            Place = (26, 16, 88, 88),
            Children = [new Label(place.ToString(CultureInfo.InvariantCulture)) { Font = Fonts.Counter, Place = (6, 12, 76, 62) }],
        };

    // A chest needs only its picture; anything else also has an amount.
    private static IEnumerable<Node> GoodsOf(RewardItem item, int number, FontStyle words)
    {
        bool isChest = item.ChestId is not null;
        float x = 2 + (number * GoodsStep);
        yield return new Picture(RewardItemView.PictureOf(item.Type)) { Place = isChest ? (x + 8, 8, 108, 108) : (x, 26, 72, 72) };
        if (!isChest)
        {
            yield return new Label(StringFormatHelper.ConvertValueToSuffixedFormat(item.Amount, 1000, 1))
            {
                Font = words, FontSize = 42, Align = TextAlign.Left, Place = (x + 72, 32, 66, 60),
            };
        }
    }
}
