/*
 * Animates a panel that is built once, stays disabled until Show, and can be shown again after
 * Hide. Show resets the moving parts and plays one sequence: the panel rises, the sack falls onto
 * its upper edge, then the sack springs into shape while the glow fades in. Subclasses add their
 * own buttons to the row that already holds the close button.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Says how a visit has ended, and leads home: a panel rises from below, and a sack drops on its edge as it arrives.</summary>
public abstract class VisitEndPanel : Node
{
    private const float RiseTime = 0.3f;
    private const float DropTime = 0.16f;
    private const float SquashTime = 0.22f;
    private const float SackDrop = 420;
    private const float SackFoot = -58;
    private const float SackSize = 240;
    private const float Foot = -1892;
    private const float PanelHeight = 484;
    /// <summary>
    /// Y counts upwards and refers to the panel's middle, so half the height is added to its lower
    /// edge: -1892 + 242 = -1650.
    /// </summary>
    private const float Risen = Foot + (PanelHeight / 2);
    private const float Hidden = -2400;

    private readonly Node _panel;
    private readonly Picture _sack = new(Pictures.ShopCoins3)
    {
        Size = new Vector2(SackSize), Anchor = Anchor.Top, Pivot = new Vector2(0.5f, 0),
    };

    private readonly Picture _glow = new(Pictures.SymbolGlow) { Place = (210, -260, 420, 420) };
    private Motion? _show;

    protected VisitEndPanel()
    {
        Anchor = Anchor.Stretch;
        Enabled = false;
        _panel = new Node
        {
            Place = (120, -Foot - PanelHeight, 840, PanelHeight),
            TakesTouch = true,
            Children =
            [
                _glow,
                new Picture(Pictures.WindowPanel) { Anchor = Anchor.Stretch },
                _sack,
                Text,
                WaysOn,
            ],
        };
        WaysOn.Add(CloseButton);
        Children = [_panel];
    }

    /// <summary>Its outline lets sums in bright colours be read on paper.</summary>
    public Label Text { get; } = new("") { Font = Fonts.SmallButton, FontSize = 48, Wraps = true, Place = (52, 78, 736, 200) };

    public Button CloseButton { get; } = new(Buttons.Green.Large() with { Unit = 0.9f }, Texts.CommonNext)
    {
        Size = new Vector2(400, 116),
    };

    /// <summary>The buttons, side by side.</summary>
    protected Row WaysOn { get; } = new() { Spacing = 30, Anchor = Anchor.Bottom, Y = 130 };

    public void Show()
    {
        (Enabled, _panel.Y, _sack.Alpha, _glow.Alpha) = (true, Hidden, 0, 0);
        // An earlier run must end first, or two sequences would move the same nodes against each
        // other.
        _show?.Kill();
        // The drop starts at 0.3 - 0.16 = 0.14 seconds and so lands just as the panel arrives at
        // 0.3. Squash and glow then run together until 0.52.
        _show = Motions.Sequence()
            .Append(Motions.To(Hidden, Risen, RiseTime, y => _panel.Y = y))
            .Insert(RiseTime - DropTime, Motions.To(1, 0, DropTime, Drop).SetEase(Ease.QuadIn))
            .Append(Motions.To(new Vector2(1.1f, 0.9f), Vector2.One, SquashTime, size => _sack.Stretching = size).SetEase(Ease.BackOut))
            .Join(_glow.FadeTo(0.5f, SquashTime, from: 0))
            .OwnedBy(this);
    }

    public void Hide()
    {
        // Stops the sequence too, so it does not go on moving a hidden panel.
        _show?.Kill();
        Enabled = false;
    }

    /// <summary>
    /// Takes the height left to fall, from 1 to 0: the sack's Y goes from -58 + 420 = 362 down to
    /// -58, a little below the panel's edge. The first call also makes the sack visible, which Show
    /// has made transparent for the time before its fall.
    /// </summary>
    private void Drop(float height)
    {
        _sack.Alpha = 1;
        _sack.Y = SackFoot + (height * SackDrop);
    }
}
