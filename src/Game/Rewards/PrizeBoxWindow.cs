using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>A great box that lands in the light, bursts, and throws its goods into the air for the player to look at.</summary>
public abstract class PrizeBoxWindow<T> : SpotlightWindow<T>
{
    private const float LandTime = 0.6f;
    private const float ThrowTime = 0.5f;
    private const float ThrowsApart = 0.12f;
    private const float SumHeight = 124;
    private const float SumsTop = 0.47f;
    private const float PartyTime = 0.9f;
    private const float FriendsTime = 0.35f;
    private const float HopTime = 0.18f;
    private const float HopHeight = 56;

    /// <summary>Where the middles of one, two and three things are, and how large they are.</summary>
    private static readonly (Vector2 Middle, float Size)[][] Places =
    [
        [(new(540, 700), 380)],
        [(new(310, 740), 380), (new(770, 740), 380)],
        [(new(210, 790), 320), (new(540, 640), 360), (new(870, 790), 320)],
    ];

    private readonly Figure _box;
    private readonly PartyRain _party = new() { Place = (540, 600, 0, 0) };
    private readonly Picture[] _friends;
    private readonly Node[] _prizes;
    private readonly Func<Vector2>? _origin;
    [Inject] private readonly IAudioManager _audio = null!;
    private bool _isOpen;

    /// <param name="box">What the goods are thrown out of, a figure with the clips "idle" and "open".</param>
    /// <param name="title">What the ribbon says.</param>
    /// <param name="goods">What the box holds.</param>
    /// <param name="friends">Who looks on, to the left and to the right.</param>
    /// <param name="origin">The point of the window from which the box comes, if there is one.</param>
    protected PrizeBoxWindow(
        FigureId box, TextKey title, IEnumerable<RewardItem> goods, (PictureId Left, PictureId Right) friends, Func<Vector2>? origin = null)
        : base(Glory.Prize, lightHeight: 1060)
    {
        _origin = origin;
        _box = new Figure(box) { Place = (120, 940, 840, 840), Clip = "idle", Scale = 0 };
        _friends = [Friend(friends.Left, 160), Friend(friends.Right, 920)];
        RewardItem[] shown = [.. goods];
        _prizes = [.. shown.Zip(PrizeRows.Of(shown.Length, Places, top: 560, step: 330, largest: 250), PrizeOf)];
        Children =
        [
            _box,
            .. _friends,
            _party,
            new Picture(Pictures.WindowRibbon) { Place = (140, 196, 800, 213), Unit = 1.246f },
            new Label(title) { Font = Fonts.Title, FontSize = 86, Place = (300, 232, 480, 114) },
            .. _prizes,
        ];
    }

    protected override void Begin()
    {
        _box.Player.Heard += (what, _) =>
        {
            if (what == "open")
            {
                ThrowPrizes();
            }
        };
        var rest = _box.Position;
        var from = _origin is { } origin ? _box.PositionAt(origin()) : rest;
        Motions.Sequence()
            .Append(_box.ScaleTo(1, LandTime, from: 0.1f).SetEase(Ease.BackOut))
            .Join(Motions.To(from, rest, LandTime, place => _box.Position = place))
            .Call(() =>
            {
                _audio.PlaySound(Sounds.BoxBurst);
                _box.Player.Play("open");
            })
            .OwnedBy(this);
        foreach (var friend in _friends)
        {
            Pop(friend, FriendsTime).SetDelay(LandTime - FriendsTime).OwnedBy(friend);
        }
    }

    /// <summary>All goods are in the air.</summary>
    protected virtual void HasOpened()
    {
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && _isOpen)
        {
            Close();
        }
    }

    private static Picture Friend(PictureId picture, float foot) =>
        new(picture) { Anchor = Anchor.TopLeft, Pivot = new Vector2(0.5f, 0), Position = new Vector2(foot, -1672), Scale = 0 };

    private static Node PrizeOf(RewardItem item, (Vector2 Middle, float Size) place)
    {
        var (middle, size) = place;
        return new Node
        {
            Anchor = Anchor.TopLeft,
            Position = new Vector2(middle.X, -middle.Y),
            Scale = 0,
            Children =
            [
                new Picture(Pictures.SymbolGlow) { Width = size * 1.35f, Height = size * 1.35f, Light = 1 },
                new Picture(GoodsPictures.LargeOf(item)) { Width = size, Height = size },
                new GlyphNumber(SumHeight)
                {
                    Y = -((size * SumsTop) + (SumHeight / 2)),
                    Text = StringFormatHelper.ConvertValueToSuffixedFormat(item.Amount, 1000, 1),
                },
            ],
        };
    }

    private void ThrowPrizes()
    {
        _party.Fall(PartyTime);
        var mouth = _box.ToWindow(_box.PointAt("prizes"));
        var show = Motions.Sequence().OwnedBy(this);
        for (int i = 0; i < _prizes.Length; i++)
        {
            var prize = _prizes[i];
            var rest = prize.Position;
            show.Insert(
                i * ThrowsApart,
                Motions.To(prize.PositionAt(mouth), rest, ThrowTime, place => prize.Position = place).SetEase(Ease.QuadOut));
            show.Insert(i * ThrowsApart, prize.ScaleTo(1, ThrowTime, from: 0.1f).SetEase(Ease.BackOut));
        }

        foreach (var (i, friend) in _friends.Index())
        {
            float ground = friend.Y;
            show.Insert(
                i * ThrowsApart,
                Motions.To(ground, ground + HopHeight, HopTime, y => friend.Y = y).SetLoops(2, LoopKind.BackAndForth));
        }

        show.OnComplete(() =>
        {
            _isOpen = true;
            HasOpened();
        });
    }
}
