/*
 * Draws a castle's health as a gold and a red fill with a number. Show sets everything at once;
 * ChangeHP writes the number immediately and moves the fills over time. _shown holds the share
 * that the moving fill has reached, so a change that comes in the middle of another goes on from
 * there.
 */
using System.Globalization;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>How much of a castle still stands. A hit is seen at once in red, and gold shows for a moment how much it took.</summary>
public sealed class DuelHpBar : Node
{
    private const float Unit = 0.84f;
    private const float PauseBeforeFall = 0.5f;
    private const float WholeBarTime = 1.6f;
    private const float BumpTime = 0.25f;

    private readonly Picture _yellowBar = NewFill(Pictures.BarFillGold);
    private readonly Picture _redBar = NewFill(Pictures.BarFillRed);
    private readonly Label _number = new("") { Font = Fonts.Counter, FontSize = 40, Anchor = Anchor.Stretch };
    private Motion? _animateHpTween;
    private Motion? _bump;
    private float _shown = 1;

    public DuelHpBar(bool isFirst)
    {
        _redBar.FillFrom = _yellowBar.FillFrom = isFirst ? FillFrom.Left : FillFrom.Right;
        Children = [new Picture(Pictures.BarFrame) { Anchor = Anchor.Stretch, Unit = Unit }, _yellowBar, _redBar, _number];
    }

    public void Show(int hp)
    {
        // A tween that still runs would overwrite the fills set below.
        _animateHpTween?.Kill();
        _shown = Share(hp);
        (_redBar.Fill, _yellowBar.Fill) = (_shown, _shown);
        Write(hp);
    }

    public void ChangeHP(int hp)
    {
        _animateHpTween?.Kill();
        // From 100 to 70 the share goes from 1 to 0.7: red jumps to 0.7, and after 0.5 s gold
        // follows in 1.6 * 0.3 = 0.48 s.
        float from = _shown, to = Share(hp);
        bool falls = to < from;
        Write(hp);
        _bump?.Kill();
        _bump = _number.ScaleTo(1, BumpTime, from: 1.5f).OwnedBy(this);
        if (falls)
        {
            _redBar.Fill = to;
        }

        // On a gain only red moves, and gold stays behind until the end sets both to the same
        // share.
        _animateHpTween = Motions.To(from, to, WholeBarTime * MathF.Abs(to - from), share =>
        {
            _shown = share;
            (falls ? _yellowBar : _redBar).Fill = share;
        }).SetEase(Ease.QuadInOut).SetDelay(falls ? PauseBeforeFall : 0).OwnedBy(this).OnComplete(() => (_redBar.Fill, _yellowBar.Fill) = (to, to));
    }

    private static Picture NewFill(Engine.Drawing.PictureId picture) =>
        new(picture) { Anchor = Anchor.Stretch, Width = -30, Height = -30, Unit = Unit };

    /// <summary>
    /// Health outside 0 to 100 is cut off: 120 gives 1, and -5 gives 0.
    /// </summary>
    private static float Share(int hp) => Math.Clamp(hp / 100f, 0, 1);

    private void Write(int hp)
    {
        _number.Text = Math.Max(0, hp).ToString(CultureInfo.InvariantCulture);
        _number.Color = hp <= CastleView.RuinedBelow ? new Color(0xFF, 0xB4, 0xA0) : Color.White;
    }
}
