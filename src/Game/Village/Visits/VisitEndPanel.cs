using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Visits;

/// <summary>
/// Says how a visit has ended, and leads home: a panel rises from below, a sack drops on its edge as it arrives, the sum
/// is counted, and a headline praises it.
/// </summary>
public abstract class VisitEndPanel : Node
{
    private const float RiseTime = 0.3f;
    private const float DropTime = 0.16f;
    private const float SquashTime = 0.22f;
    private const float SackDrop = 420;
    private const float SackFoot = -58;
    private const float Foot = -1892;
    private const float PanelHeight = 484;
    private const float Risen = Foot + (PanelHeight / 2);
    private const float Hidden = -2400;
    private const float WidestSum = 720;

    private static readonly string[] Honours = ["star-1", "star-2", "star-3", "star-4", "star-5", "branches", "glow", "sparks"];

    private readonly Node _panel;
    private readonly Picture _sack = new(Pictures.ShopCoins3)
    {
        Size = new Vector2(240, 240), Anchor = Anchor.Top, Pivot = new Vector2(0.5f, 0),
    };

    private readonly Picture _glow = new(Pictures.SymbolGlow) { Place = (210, -260, 420, 420) };
    private readonly GlyphNumber _sum = new(122);
    private readonly GlyphNumber _extra = new(61);
    private readonly Row _sums;
    private readonly Node _headline = new() { Place = (90, 164, 900, 324), Touchable = false };
    private Motion? _show;

    protected VisitEndPanel()
    {
        Anchor = Anchor.Stretch;
        Enabled = false;
        _sums = new Row { Spacing = 20, Across = 0.9f, Anchor = Anchor.Top, Y = -122, Children = [_sum, _extra] };
        _panel = new Node
        {
            Place = (120, -Foot - PanelHeight, 840, PanelHeight),
            TakesTouch = true,
            Children =
            [
                _glow,
                new Picture(Pictures.WindowPanel) { Anchor = Anchor.Stretch },
                _sack,
                _sums,
                Text,
                Buttons,
            ],
        };
        Buttons.Add(CloseButton);
        Children = [_headline, _panel];
    }

    public Label Text { get; } = new("") { Font = Fonts.Heading, FontSize = 38, Wraps = true, Place = (70, 188, 700, 84) };

    public Button CloseButton { get; } = new(Foundation.Look.Buttons.Green.Large() with { Unit = 0.9f }, Texts.CommonNext)
    {
        Size = new Vector2(400, 116),
    };

    /// <summary>The buttons, side by side.</summary>
    protected Row Buttons { get; } = new() { Spacing = 30, Anchor = Anchor.Bottom, Y = 130 };

    /// <summary>Tells how it went.</summary>
    /// <param name="title">What the headline says.</param>
    /// <param name="isTriumph">Whether the headline gets stars and branches, because everything went well.</param>
    /// <param name="coins">The sum, which is counted up.</param>
    /// <param name="extra">What came on top of it.</param>
    public void Show(TextKey title, bool isTriumph, long coins, long extra = 0)
    {
        (Enabled, _panel.Y, _sack.Alpha, _glow.Alpha) = (true, Hidden, 0, 0);
        _headline.DestroyChildren();
        Write(_sum, 0);
        _sum.Visible = false;
        _extra.Enabled = extra > 0;
        Write(_extra, extra);
        _extra.Alpha = 0;
        _sums.Scale = 1;
        _show?.Kill();
        _show = Motions.Sequence()
            .Insert(0.1f, Motions.To(Hidden, Risen, RiseTime, y => _panel.Y = y).SetEase(Ease.BackOut))
            .Insert(0.4f - DropTime, Motions.To(1, 0, DropTime, Drop).SetEase(Ease.QuadIn))
            .Insert(
                0.4f,
                Motions.To(new Vector2(1.1f, 0.9f), Vector2.One, SquashTime, size => _sack.Stretching = size).SetEase(Ease.BackOut))
            .Insert(0.4f, _glow.FadeTo(0.5f, SquashTime, from: 0))
            .InsertCall(0.35f, () => _headline.Add(new Headline(Figures.RaidTriumph, title, fontSize: 90, width: 604)
            {
                Anchor = Anchor.Stretch, Without = isTriumph ? [] : Honours,
            }))
            .InsertCall(0.4f, () => _sum.Visible = true)
            .Insert(0.35f, Motions.Count(0, coins, sum => Write(_sum, sum)))
            .Insert(0.95f, _extra.FadeTo(1, 0.15f, from: 0))
            .Insert(0.95f, Motions.To(1.12f, 1, 0.25f, scale => Buttons.Scale = scale))
            .OwnedBy(this);
    }

    public void Hide()
    {
        _show?.Kill();
        _headline.DestroyChildren();
        Enabled = false;
    }

    private void Drop(float height)
    {
        _sack.Alpha = 1;
        _sack.Y = SackFoot + (height * SackDrop);
    }

    // Long sums keep clear of the frame.
    private void Write(GlyphNumber number, long coins)
    {
        number.Text = "+" + StringFormatHelper.ConvertValueToThousedFormat(coins);
        _sums.Scale = Math.Min(1, WidestSum / Math.Max(1, _sums.Width));
    }
}
