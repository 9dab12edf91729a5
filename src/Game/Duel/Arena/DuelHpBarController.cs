/*
 * Shows a castle's health as a red and a gold fill with a number, and raises Rested when a change
 * has come to its end. Both tweens are made once in Created, which must have run before Show or
 * ChangeHP. The main tween runs from 0 to 1 each time, and Move maps that onto _from and _to,
 * which ChangeHP sets before the replay.
 */
using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>How much of a castle still stands. A hit shrinks the red bar at once, and gold shows for a moment how much is lost.</summary>
public sealed class DuelHpBarController : Node
{
    private const float Unit = 0.84f;
    private const float Rim = 15;

    /// <summary>What the portrait covers of the bar's inside.</summary>
    private const float Covered = 43;

    private const float PauseBeforeFall = 0.5f;
    private const float WholeBarTime = 2;

    // Nobody would see a shorter way.
    private const float ShortestTime = 0.1f;
    private const float BumpTime = 0.25f;

    private readonly Picture _yellowBar;
    private readonly Picture _redBar;
    private readonly Label _number = new("") { Font = Fonts.Counter, FontSize = 40, Alphabet = Fonts.Digits, Anchor = Anchor.Stretch };
    private Tween _animateHpTween = null!;
    private Tween _bump = null!;
    private float _shown = 1;
    private float _from;
    private float _to;

    public DuelHpBarController(bool isFirst)
    {
        (_yellowBar, _redBar) = (NewFill(Pictures.BarFillGold, isFirst), NewFill(Pictures.BarFillRed, isFirst));
        Children = [new Picture(Pictures.BarFrame) { Anchor = Anchor.Stretch, Unit = Unit }, _yellowBar, _redBar, _number];
    }

    /// <summary>Raised when a change has been shown to its end.</summary>
    public event Action? Rested;

    public void Show(int hp)
    {
        _animateHpTween.Kill();
        // Fill is called here and not Rest, which would also raise Rested.
        Fill(Share(hp));
        Write(hp);
    }

    public void ChangeHP(int hp)
    {
        Write(hp);
        _bump.Replay();
        (_from, _to) = (_shown, Share(hp));
        float way = MathF.Abs(_to - _from);
        // Four points are a way of 0.04 and would take 0.08 s, so they are set at once. An
        // unchanged value ends here too: Rested is still raised, and 1 / way below can't divide by
        // zero.
        if (way * WholeBarTime <= ShortestTime)
        {
            _animateHpTween.Kill();
            Rest();
            return;
        }

        // From 100 to 70 the way is 0.3. At speed 1 / 0.3 the tween of 2 s takes 0.6 s, and a
        // delay of 0.5 / 0.3 lasts 0.5 s again.
        bool falls = _to < _from;
        if (falls)
        {
            _redBar.Fill = _to;
        }

        // A long way takes longer, the pause before it doesn't.
        _animateHpTween.SetSpeed(1 / way).SetDelay(falls ? PauseBeforeFall / way : 0).Replay();
    }

    protected override void Created()
    {
        _bump = _number.ScaleTo(1, BumpTime, from: 1.5f).OwnedBy(this).Prepare();
        _animateHpTween = Motions.To(0, 1, WholeBarTime, Move).SetEase(Ease.QuadInOut).OwnedBy(this).OnComplete(Rest).Prepare();
    }

    private void Move(float way)
    {
        _shown = MathHelper.Lerp(_from, _to, way);
        (_to < _from ? _yellowBar : _redBar).Fill = _shown;
    }

    private void Rest()
    {
        // Brings the fill that hasn't moved to the same share as the other, before listeners are
        // told.
        Fill(_to);
        Rested?.Invoke();
    }

    private void Fill(float share) => _shown = _redBar.Fill = _yellowBar.Fill = share;

    /// <summary>
    /// The negative sizes make the fill smaller than the bar: 2 * 15 + 43 = 73 narrower and 30
    /// lower. The shift of 21.5 puts all of the 43 on the portrait's side, which is the left for
    /// the first player and the right for the other.
    /// </summary>
    private static Picture NewFill(PictureId picture, bool isFirst) => new(picture)
    {
        Anchor = Anchor.Stretch, Width = -(2 * Rim) - Covered, Height = -2 * Rim, X = (isFirst ? Covered : -Covered) / 2,
        Unit = Unit, FillFrom = isFirst ? FillFrom.Left : FillFrom.Right,
    };

    private static float Share(int hp) => Math.Clamp(hp / 100f, 0, 1);

    private void Write(int hp)
    {
        _number.Text = Math.Max(0, hp).ToString(CultureInfo.InvariantCulture);
        _number.Color = hp <= CastleView.RuinedBelow ? new Color(0xFF, 0xB4, 0xA0) : Color.White;
    }
}
