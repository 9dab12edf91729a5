using HoardQuest.Engine.Drawing;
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
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>The prize of a step, won with an event's chips. It shines until the player touches the screen.</summary>
public sealed class GameEventRewardWindow : SpotlightWindow<GameEventRewardWindow>
{
    private const float GrowTime = 0.6f;
    private const float WordsTime = 0.3f;
    private const float PartyTime = 0.9f;
    private const float PartyHeight = 1100;
    private const float BreathTime = 1.6f;
    private const float SumHeight = 230;
    private const float WidestSum = 940;

    private static readonly FontStyle Words = new() { Size = 66, BottomColor = new Color(0xFF, 0xE9, 0xB0) };

    private readonly RewardItem _reward;
    private readonly Func<Vector2>? _origin;
    private readonly Picture _party = new(Pictures.FxParty) { Place = (0, 0, 1080, 1080), Y = PartyHeight };
    private readonly Node _prize;
    private readonly GlyphNumber _sum = new(SumHeight) { Y = -315, Alpha = 0 };
    private readonly Node _words;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ITextTable _texts = null!;
    private readonly Label _name = new("") { Font = Words, Place = (70, 1432, 940, 88) };
    private bool _isThere;

    /// <param name="chip">What it was won with.</param>
    /// <param name="reward">What the player gets.</param>
    /// <param name="origin">The point of the window from which the prize grows, if there is one.</param>
    public GameEventRewardWindow(PictureId chip, RewardItem reward, Func<Vector2>? origin = null)
        : base(Glory.Prize, lightHeight: 900)
    {
        (_reward, _origin) = (reward, origin);
        _prize = new Node
        {
            Y = 70,
            Children =
            [
                new Picture(Pictures.SymbolGlow) { Width = 800, Height = 800, Light = 1 },
                new Picture(GoodsPictures.LargeOf(reward)) { Width = 540, Height = 540 },
            ],
        };
        _words = new Node
        {
            Anchor = Anchor.Stretch,
            Alpha = 0,
            Children =
            [
                new Picture(chip) { Place = (445, 150, 190, 190) },
                new Picture(Pictures.WindowRibbon) { Place = (120, 330, 840, 223), Unit = 1.308f },
                new Label(Texts.EventRewardTitle) { Font = Fonts.Title, FontSize = 92, Place = (288, 366, 504, 122) },
                _name,
                new Label(Texts.EventRewardText)
                {
                    Font = Fonts.SmallButton with { Color = new Color(0xFF, 0xE9, 0xD0) }, Place = (110, 1540, 860, 60),
                },
            ],
        };
        Children = [_party, _prize, _sum, _words];
    }

    protected override void Created()
    {
        base.Created();
        _name.SetKey(Texts.EventRewardNameLabel, new Cased(new Translated(_texts, _reward.GetResourceName()), isUpper: true));
        _sum.Text = StringFormatHelper.ConvertValueToSuffixedFormat(_reward.Amount, 1000, 2);
        _sum.Scale = Math.Min(1, WidestSum / _sum.Width);
    }

    protected override void Begin()
    {
        _audio.PlaySound(Sounds.StepPrize);
        var rest = _prize.Position;
        var from = _origin is { } origin ? _prize.PositionAt(origin()) : rest;
        Motions.Sequence()
            .Append(_prize.ScaleTo(1, GrowTime, from: 0.1f).SetEase(Ease.BackOut))
            .Join(Motions.To(from, rest, GrowTime, place => _prize.Position = place))
            .Call(ShowSum)
            .Append(_words.FadeTo(1, WordsTime, from: 0))
            .OwnedBy(this);
        Motions.To(PartyHeight, 0, PartyTime, height => _party.Position = _party.Position with { Y = height - 540 })
            .SetDelay(GrowTime / 2).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && _isThere)
        {
            Close();
        }
    }

    private void ShowSum()
    {
        _isThere = true;
        _sum.Alpha = 1;
        _sum.Pop();
        _prize.ScaleTo(1.04f, BreathTime / 2, from: 1).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }
}
