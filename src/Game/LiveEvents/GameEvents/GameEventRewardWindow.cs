/*
 * Shows one won prize growing to its resting place, with its amount, name and caption around it.
 * The constructor lays out the nodes, Created fills in what needs the injected texts, and Begin
 * starts the motions. When the prize has finished growing, ShowSum reveals the amount, starts the
 * endless breathing and lets a click close the window. Leave stops the breathing before the base
 * class takes the window away.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>The prize of a step, won with an event's chips. It shines until the player touches the screen.</summary>
public sealed class GameEventRewardWindow : PrizeWindow<GameEventRewardWindow>
{
    private const float ComeTime = 0.75f;
    private const float LightTime = 0.5f;
    private const float CaptionAfter = 0.6f;
    private const float CaptionTime = 0.75f;
    private const float CaptionFadeTime = 0.2f;
    private const float NameAfter = 0.5f;
    private const float TextAfter = 0.8f;
    private const float WordsTime = 1;
    private const float PartyTime = 0.9f;
    private const float PartyHeight = 1100;
    private const float BreathTime = 1.6f;
    private const float SumHeight = 230;
    /// <summary>
    /// A sum wider than this is scaled down to fit: one of 1175 becomes 0.8 of its size. A narrower
    /// one keeps its size, because the scale is capped at 1.
    /// </summary>
    private const float WidestSum = 940;

    // In the colours of the number above it, so that both are read as one.
    private static readonly FontStyle Words = new() { Size = 100, Color = new(0xFF, 0xE2, 0x5C), BottomColor = new(0xFF, 0xA8, 0x1E) };

    private readonly GameEventIconRecord _look;
    private readonly RewardItem _reward;
    /// <summary>
    /// Asked in Begin and not in the constructor, so the prize starts from where the point is at
    /// that moment, even if the window had to wait behind another one.
    /// </summary>
    private readonly Func<Vector2>? _origin;
    private readonly Node _light = new() { Place = (540, 900, 0, 0), Children = [Glory.Prize.CreateRays()] };
    private readonly Picture _party = new(Pictures.FxParty) { Place = (0, 0, 1080, 1080), Y = PartyHeight };
    private readonly Node _prize;
    private readonly GlyphNumber _sum = new(SumHeight) { Y = -315, Alpha = 0 };
    private readonly Node _caption;
    private readonly Label _name = new("") { Font = Words, Place = (70, 1384, 940, 124), Alpha = 0 };
    private readonly Label _text = new(Texts.EventRewardText)
    {
        Font = Fonts.SmallButton with { Color = new Color(0xFF, 0xE9, 0xD0) }, Place = (110, 1540, 860, 60), Alpha = 0,
    };

    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ITextTable _texts = null!;
    /// <summary>
    /// Null until ShowSum has run, so a window that leaves earlier has nothing to stop.
    /// </summary>
    private Motion? _breath;
    /// <summary>
    /// Set when the prize has stopped growing. Clicks before that are ignored, so a player who is
    /// still tapping at the reels doesn't close the window unseen.
    /// </summary>
    private bool _isThere;

    /// <param name="look">The event in which it was won.</param>
    /// <param name="reward">What the player gets.</param>
    /// <param name="origin">The point of the window from which the prize grows, if there is one.</param>
    public GameEventRewardWindow(GameEventIconRecord look, RewardItem reward, Func<Vector2>? origin = null)
        : base(Glory.Prize)
    {
        (_look, _reward, _origin) = (look, reward, origin);
        _prize = new Node
        {
            Y = 70,
            Children =
            [
                new Picture(Pictures.SymbolGlow) { Width = 800, Height = 800, Light = 1 },
                new Picture(GoodsPictures.LargeOf(reward)) { Width = 540, Height = 540 },
            ],
        };
        _caption = new Node
        {
            Place = (120, 150, 840, 403),
            Alpha = 0,
            Children =
            [
                new Picture(look.ChipIcon) { Place = (325, 0, 190, 190) },
                new Picture(Pictures.WindowRibbon) { Place = (0, 180, 840, 223), Unit = 1.308f },
                new Label(Texts.EventRewardTitle) { Font = Fonts.Title, FontSize = 92, Place = (168, 216, 504, 122) },
            ],
        };
        Children = [_light, _party, _prize, _sum, _caption, _name, _text];
    }

    /// <summary>
    /// Comes from the event's look, not from the class. GameEventsController compares it to find
    /// the open prize window of an event that is over and close it at once.
    /// </summary>
    public override string WindowId => _look.RewardWindowId;

    protected override bool HasChest => _reward.ChestId is not null;

    protected override void Created()
    {
        base.Created();
        // The table of texts is injected after construction, so the name can't be set in the
        // constructor.
        _name.SetKey(Texts.EventRewardNameLabel, new Cased(new Translated(_texts, _reward.GetResourceName()), isUpper: false));
        _sum.Text = StringFormatHelper.ConvertValueToSuffixedFormat(_reward.Amount, 1000, 2);
        // The text has to be set first, since the width measured here is that of the sum just
        // written.
        _sum.Scale = Math.Min(1, WidestSum / _sum.Width);
    }

    protected override void Begin()
    {
        _audio.PlaySound(Sounds.StepPrize);
        // The layout's own position is the goal. The origin is a point of the window and has to be
        // converted for the prize; without one, both ends are the same and the prize only grows on
        // the spot.
        var rest = _prize.Position;
        var from = _origin is { } origin ? _prize.PositionAt(origin()) : rest;
        // Growing and moving are joined and take equally long, so ShowSum runs once both are done,
        // after 0.75 seconds.
        Motions.Sequence()
            .Append(_prize.ScaleTo(1, ComeTime, from: 0.1f).SetEase(Ease.CubicOut))
            .Join(Motions.To(from, rest, ComeTime, place => _prize.Position = place).SetEase(Ease.CubicOut))
            .Call(ShowSum)
            .OwnedBy(this);
        _light.FadeTo(1, LightTime, from: 0).OwnedBy(this);
        // These motions run beside the sequence with delays of their own. The text is the last to
        // be fully visible, at 0.8 + 1 = 1.8 seconds, while a click already closes the window from
        // 0.75 seconds on.
        _caption.ScaleTo(1, CaptionTime, from: 0.01f).SetEase(Ease.BackOut).SetDelay(CaptionAfter).OwnedBy(this);
        _caption.FadeTo(1, CaptionFadeTime, from: 0).SetDelay(CaptionAfter).OwnedBy(this);
        _name.FadeTo(1, WordsTime, from: 0).SetDelay(NameAfter).OwnedBy(this);
        _text.FadeTo(1, WordsTime, from: 0).SetEase(Ease.Linear).SetDelay(TextAfter).OwnedBy(this);
        // Starts at 0.375 seconds, when the prize is halfway through its growth, and moves Y from
        // 1100 - 540 = 560 to -540. X stays as it is.
        Motions.To(PartyHeight, 0, PartyTime, height => _party.Position = _party.Position with { Y = height - 540 })
            .SetDelay(ComeTime / 2).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && _isThere)
        {
            Close();
        }
    }

    protected override Ease? ShrinksWith(Node thing) => thing == _prize || thing == _sum ? Ease.BackIn : null;

    protected override void Leave()
    {
        // The breathing has no end of its own and would go on writing the prize's scale while the
        // window leaves.
        _breath?.Kill();
        base.Leave();
    }

    private void ShowSum()
    {
        _isThere = true;
        _sum.Alpha = 1;
        _sum.Pop();
        // BreathTime covers a whole breath, so each direction takes half of it: 0.8 seconds up to
        // 1.04 and 0.8 seconds back to 1.
        _breath = _prize.ScaleTo(1.04f, BreathTime / 2, from: 1)
            .SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }
}
