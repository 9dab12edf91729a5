using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Rewards;

/// <summary>
/// A great box that lands in the light, hops until it bursts, and throws its goods into the air for the player to look at.
/// </summary>
public abstract class PrizeBoxWindow<T> : PrizeWindow<T>
{
    // The box flies out of an icon, or it appears where it stays.
    private const float FlightTime = 0.75f;
    private const float LightAfterStart = 0.5f;
    private const float Pause = 0.5f;
    private const float GrowTime = 0.65f;
    private const float AppearTime = 0.25f;

    private const float LightTime = 1.25f;
    private const float LightScale = 1.5f;
    private const float LightSize = 1900 / LightScale;
    private const float LightTurns = 150;
    private const float TitleAfter = 0.6f;
    private const float TitleTime = 0.75f;
    private const float TitleFadeTime = 0.2f;
    private const float WordsAfter = 0.8f;
    private const float WordsTime = 1;

    // From the start of the clip until the lid flies off.
    private const float LidTime = 0.44f;
    private const float ThrowTime = 0.75f;
    private const float ThrowGrowTime = 0.65f;
    private const float SumHeight = 124;
    private const float SumsTop = 0.47f;
    private const float PartyTime = 0.9f;
    private const float FriendsTime = 0.35f;
    private const float FriendsFeet = -1672;
    private const float HopTime = 0.18f;
    private const float HopHeight = 56;

    // The last hops are so much faster than the first.
    private const float LastHops = 2;
    private const float NudgeTime = 0.25f;
    private const int NudgeSparks = 14;
    private const int BurstSparks = 60;
    private const float FountainSparks = 70;

    private static readonly ParticleStyle Glitter = new(Pictures.FxSpark, Pictures.FxMoteGold)
    {
        Speed = (700, 1500),
        Direction = (62, 118),
        Gravity = new Vector2(0, -1500),
        Life = (0.7f, 1.3f),
        Size = (50, 120),
        Spin = (-120, 120),
        Light = 0.6f,
    };

    private readonly Figure _box;
    private readonly Node _light;
    private readonly Node _title;
    private readonly Label _words;
    private readonly Emitter _sparks = new(Glitter) { Place = (400, 1330, 280, 60) };
    private readonly PartyRain _party = new() { Place = (540, 600, 0, 0) };
    private readonly Picture[] _friends;
    private readonly Node[] _prizes;
    private readonly Func<Vector2>? _origin;
    [Inject] private readonly IAudioManager _audio = null!;

    // Makes the hops faster. The box has landed when this is there.
    private Motion? _hurry;

    /// <param name="box">What the goods are thrown out of, a figure with the clips "idle" and "open".</param>
    /// <param name="title">What the ribbon says.</param>
    /// <param name="words">What is told besides.</param>
    /// <param name="goods">What the box holds.</param>
    /// <param name="friends">Who looks on, to the left and to the right.</param>
    /// <param name="badge">What stands above the ribbon, if anything does.</param>
    /// <param name="origin">The point of the window from which the box comes, if there is one.</param>
    protected PrizeBoxWindow(
        FigureId box,
        TextKey title,
        Label words,
        IEnumerable<RewardItem> goods,
        (PictureId Left, PictureId Right) friends,
        PictureId? badge = null,
        Func<Vector2>? origin = null)
        : base(Glory.Prize)
    {
        (_words, _origin) = (words, origin);
        _light = new Node { Place = (540, 1060, 0, 0), Scale = 0, Children = [CreateRays()] };
        _box = new Figure(box) { Place = (120, 940, 840, 840), Clip = "idle", Scale = 0 };
        _friends = [Friend(friends.Left, 160), Friend(friends.Right, 920)];
        _title = new Node
        {
            Place = (140, 196, 800, 213),
            Children =
            [
                .. badge is { } picture ? [new Picture(picture) { Place = (305, -172, 190, 190) }] : (Node[])[],
                new Picture(Pictures.WindowRibbon) { Anchor = Anchor.Stretch, Unit = 1.246f },
                new Label(title) { Font = Fonts.Title, FontSize = 86, Place = (160, 36, 480, 114) },
            ],
        };
        RewardItem[] shown = [.. goods];
        _prizes = [.. shown.Zip(PrizeRows.Of(shown.Length), PrizeOf)];
        Children = [_light, _box, _sparks, .. _friends, _party, _title, _words, .. _prizes];
    }

    /// <summary>Seconds from the box's landing until it bursts.</summary>
    /// <param name="goods">How many things it holds.</param>
    protected abstract float BurstsAfter(int goods);

    /// <inheritdoc/>
    protected override bool IsOpenAtOnce => false;

    /// <summary>Seconds from the burst until the first thing comes out, and from each to the next.</summary>
    protected abstract (float First, float Apart) Throws { get; }

    protected override void Begin()
    {
        _title.Alpha = _words.Alpha = 0;
        float landing = _origin is null ? Appear() : FlyOut(_origin());
        float burst = landing + BurstsAfter(_prizes.Length);
        foreach (var friend in _friends)
        {
            friend.ScaleTo(1, FriendsTime, from: 0).SetEase(Ease.BackOut).SetDelay(landing - FriendsTime).OwnedBy(friend);
        }

        var show = Motions.Sequence()
            .InsertCall(landing, () => Hop(burst - LidTime - landing))
            .InsertCall(burst - LidTime, () =>
            {
                _hurry?.Kill();
                _audio.PlaySound(Sounds.BoxBurst);
                _box.Player.Play("open");
            })
            .InsertCall(burst, () =>
            {
                _party.Fall(PartyTime);
                _sparks.Burst(BurstSparks);
                _sparks.Stream(FountainSparks, Throws.First + ((_prizes.Length - 1) * Throws.Apart));
                Cheer();
            });
        foreach (var (i, prize) in _prizes.Index())
        {
            show.InsertCall(burst + Throws.First + (i * Throws.Apart), () => Throw(prize));
        }

        show.InsertCall(burst + Throws.First + ((_prizes.Length - 1) * Throws.Apart) + ThrowTime, () =>
        {
            ActivatableState = ActivatableState.Active;
            HasOpened();
        });
        show.OwnedBy(this);
    }

    /// <summary>Moves a thing on its way out of the box, besides the flight itself.</summary>
    protected virtual void Turn(Node prize)
    {
    }

    /// <summary>All goods are in the air.</summary>
    protected virtual void HasOpened()
    {
    }

    protected override Ease? ShrinksWith(Node thing) =>
        thing == _title ? Ease.QuadOut : thing == _box || _prizes.Contains(thing) ? Ease.BackIn : null;

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && this.IsActive)
        {
            Close();
        }
        else if (touch.IsClick && _hurry is not null)
        {
            Nudge();
        }
    }

    private static Spinner CreateRays() => new(Pictures.FxRaysWhite)
    {
        Width = LightSize, Height = LightSize, DegreesPerSecond = LightTurns, Color = Glory.Prize.Light, Light = 1,
    };

    private static Picture Friend(PictureId picture, float foot) =>
        new(picture) { Anchor = Anchor.TopLeft, Pivot = new Vector2(0.5f, 0), Position = new Vector2(foot, FriendsFeet), Scale = 0 };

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
                    Text = RewardItemView.ShortTextOf(item.Amount),
                },
            ],
        };
    }

    // Both return the seconds until the box has landed.
    private float FlyOut(Vector2 origin)
    {
        var rest = _box.Position;
        Motions.To(_box.PositionAt(origin), rest, FlightTime, place => _box.Position = place).OwnedBy(this);
        _box.ScaleTo(1, FlightTime, from: 0.1f).OwnedBy(this);
        Shine(LightAfterStart);
        return FlightTime;
    }

    private float Appear()
    {
        _box.ScaleTo(1, GrowTime, from: 0).SetEase(Ease.BackOut).SetDelay(Pause).OwnedBy(this);
        _box.FadeTo(1, AppearTime, from: 0).SetEase(Ease.Linear).SetDelay(Pause).OwnedBy(this);
        Shine(0);
        return Pause + GrowTime;
    }

    private void Shine(float after)
    {
        _light.ScaleTo(LightScale, LightTime, from: 0).SetEase(Ease.BackOut).SetDelay(after).OwnedBy(this);
        _title.ScaleTo(1, TitleTime, from: 0.01f).SetEase(Ease.BackOut).SetDelay(after + TitleAfter).OwnedBy(this);
        _title.FadeTo(1, TitleFadeTime, from: 0).SetDelay(after + TitleAfter).OwnedBy(this);
        _words.FadeTo(1, WordsTime, from: 0).SetEase(Ease.Linear).SetDelay(after + WordsAfter).OwnedBy(this);
    }

    // Faster and faster, until it bursts.
    private void Hop(float seconds)
    {
        _box.Player.Heard += (what, _) =>
        {
            if (what == "land")
            {
                _audio.PlaySound(Sounds.BoxHop);
            }
        };
        _box.Player.Play("hop");
        _hurry = Motions.To(1, LastHops, seconds, speed => _box.Player.SetSpeed(speed)).SetEase(Ease.QuadIn).OwnedBy(this);
    }

    // A press can't open the box any sooner, but it isn't ignored either.
    private void Nudge()
    {
        _audio.PlaySound(Sounds.BoxHop);
        _sparks.Burst(NudgeSparks);
        Motions.To(0, 1, NudgeTime, share => _box.Scale = 1 + (0.08f * MathF.Sin(share * MathF.PI))).OwnedBy(_box);
    }

    private void Cheer()
    {
        foreach (var friend in _friends)
        {
            Motions.To(FriendsFeet, FriendsFeet + HopHeight, HopTime, y => friend.Y = y).SetLoops(2, LoopKind.BackAndForth).OwnedBy(this);
        }
    }

    private void Throw(Node prize)
    {
        var rest = prize.Position;
        Motions.To(prize.PositionAt(_box.ToWindow(_box.PointAt("prizes"))), rest, ThrowTime, place => prize.Position = place).OwnedBy(this);
        prize.ScaleTo(1, ThrowGrowTime, from: 0.25f).SetEase(Ease.Linear).OwnedBy(this);
        Turn(prize);
        Cheer();
    }
}
