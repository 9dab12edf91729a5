/*
 * Draws one day of the week from its reward and plays its stamping. Show rebuilds all children
 * from the reward, so it can be called again whenever the state changes. Raise must follow Show,
 * since Show destroys the glow that Raise inserts. Claim drops a stamp on the leaf, then calls
 * Show with a claimed copy of the reward and brings the leaf back to normal size.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Calendar;

/// <summary>A leaf of the calendar's week. The last one is twice as wide, for its great present.</summary>
/// <param name="isGreat">Whether it is the last one.</param>
internal sealed class MarathonWindowShortDay(bool isGreat) : Node
{
    /// <summary>
    /// PlaceOf sets leaves 209 apart, which leaves a gap of 13: day 0 ends at 264.5 and day 1
    /// begins at 277.5.
    /// </summary>
    private const float LeafWidth = 196;
    private const float LeafHeight = 248;
    private const float GreatWidth = 430;
    private const float Unit = 0.817f;
    private const float RaisedTo = 1.16f;
    private const float GreatRaisedTo = 1.05f;
    private const float GlowTurns = 20;
    private const float StampTime = 0.28f;
    private const float SettleTime = 0.2f;

    private static readonly FontStyle Number = Fonts.Caption with { Size = 32 };
    private static readonly FontStyle TodaysNumber = Number with { Color = new Color(0x7A, 0x34, 0x10) };
    private static readonly FontStyle Amount = Fonts.Heading with { Size = 40 };
    private static readonly FontStyle GreatNumber = Fonts.CaptionOnPicture with { Size = 40 };
    private static readonly FontStyle GreatAmount = Fonts.Sum with { Size = 48 };
    private static readonly FontStyle TodaysAmount = Fonts.Sum with { Size = 41 };

    [Inject] private readonly IAudioManager _audio = null!;
    /// <summary>
    /// Null until the first Show; until then the day isn't waiting, has no goods, and Claim does
    /// nothing.
    /// </summary>
    private CollectableMarathonReward? _reward;

    /// <summary>Whether the day's present waits for the player.</summary>
    public bool IsWaiting => _reward is { State: MarathonRewardState.Rewarded };

    public IReadOnlyList<RewardItem> Present => _reward?.Goods ?? [];

    /// <summary>Where the leaf of a day lies on the panel: four above, three below.</summary>
    public static Place PlaceOf(int day) => day switch
    {
        6 => (474, 718, GreatWidth, LeafHeight),
        > 3 => (68.5f + ((day - 4) * 209), 718, LeafWidth, LeafHeight),
        _ => (68.5f + (day * 209), 462, LeafWidth, LeafHeight),
    };

    public void Show(CollectableMarathonReward reward)
    {
        // Must be set before the children are built, because their pictures and fonts depend on
        // IsWaiting, which reads it.
        _reward = reward;
        // Being taken decides the picture first, then being great, then waiting. A great day that
        // waits therefore keeps its great picture.
        bool isTaken = reward.State == MarathonRewardState.Claimed;
        DestroyChildren();
        Children =
        [
            new Picture(
                isTaken ? Pictures.CalendarDayCollected
                : isGreat ? Pictures.CalendarDayGreat
                : IsWaiting ? Pictures.CalendarDayToday
                : Pictures.CalendarDayNext)
            {
                Anchor = Anchor.Stretch, Unit = Unit,
            },
            new Label(Texts.CalendarDay, reward.Number)
            {
                Font = isGreat ? GreatNumber : IsWaiting ? TodaysNumber : Number, Place = (20, 24, Width - 40, 44),
            },
            .. isGreat && reward.Goods.Count > 1 ? GreatGoods(reward.Goods, isTaken) : Goods(reward.Goods.Take(1), isTaken),
        ];
        if (isTaken)
        {
            Add(Stamp());
        }
    }

    /// <summary>Comes forward and begins to shine.</summary>
    public void Raise()
    {
        MoveToTop();
        // Index 0 puts the glow beneath the leaf's own children. It is 190 wider than the leaf:
        // 386 for a common one, 620 for the great one.
        Insert(0, new Spinner(Pictures.SymbolGlow) { Width = Width + 190, Height = Width + 190, DegreesPerSecond = GlowTurns });
        // Show doesn't reset this scale; the leaf stays enlarged until Claim settles it.
        Scale = isGreat ? GreatRaisedTo : RaisedTo;
    }

    /// <summary>The day is stamped; done when it lies among the others again.</summary>
    public async Task Claim()
    {
        if (_reward is not { } reward)
        {
            return;
        }

        // This stamp serves only the motion: it shrinks from three times its size while fading in,
        // and the sound follows when it lands. Show then destroys it and adds a resting one.
        var stamp = Add(Stamp());
        await Motions.Sequence()
            .Append(stamp.ScaleTo(1, StampTime, from: 3).SetEase(Ease.QuadIn))
            .Join(stamp.FadeTo(1, StampTime, from: 0))
            .Call(() => _audio.PlaySound(Sounds.CalendarStamp))
            .OwnedBy(this);
        if (Exists)
        {
            // The copy keeps the goods and leaves the service's reward untouched. From here
            // IsWaiting is false, so the day can't be taken for a waiting one again.
            Show(reward with { State = MarathonRewardState.Claimed });
            await this.ScaleTo(1, SettleTime).OwnedBy(this);
        }
    }

    private static Label AmountOf(RewardItem item, FontStyle font, Place place, TextAlign align = TextAlign.Center) =>
        new(RewardItemView.ShortTextOf(item.Amount)) { Font = font, Align = align, Place = place };

    // It lies on the present and leaves the amount free.
    private static Picture Stamp() => new(Pictures.CalendarCollected) { Place = (116, 120, 66, 66) };

    /// <summary>
    /// The picture is centred by the leaf's width: it starts at 40 on a leaf 196 wide and at 157 on
    /// the great one.
    /// </summary>
    private IEnumerable<Node> Goods(IEnumerable<RewardItem> goods, bool isTaken) => goods.SelectMany(item => new Node[]
    {
        new Picture(GoodsPictures.Of(item)) { Place = ((Width / 2) - 58, 69, 116, 116), Alpha = isTaken ? 0.5f : 1 },
        AmountOf(item, IsWaiting ? TodaysAmount : Amount, (16, 182, Width - 32, 52)),
    });

    /// <summary>
    /// There is room for two rows, at 74 and 152; further goods aren't drawn, though Present still
    /// returns them.
    /// </summary>
    private IEnumerable<Node> GreatGoods(IReadOnlyList<RewardItem> goods, bool isTaken) =>
    [
        new Picture(Pictures.CalendarPrize) { Place = (2, 42, 204, 204), Alpha = isTaken ? 0.5f : 1 },
        .. goods.Take(2).SelectMany((item, i) => new Node[]
        {
            new Picture(RewardItemView.PictureOf(item.Type)) { Place = (196, 74 + (i * 78), 74, 74), Alpha = isTaken ? 0.5f : 1 },
            AmountOf(item, GreatAmount, (280, 75 + (i * 78), 128, 72), TextAlign.Left),
        }),
    ];
}
