using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Attack;

/// <summary>A shield the size of the village rises, stops a stone, and breaks.</summary>
public sealed class GuardEffect(IAudioManager audioManager) : Node
{
    private const float FadeTime = 0.3f;
    private const float StayTime = 1;
    private const float GrowTime = 0.35f;
    private const float CrackTime = 0.12f;
    private const float HaloSpeed = 24;
    private const float ReleaseTime = 0.14f;
    private const float FlightTime = 0.42f;
    private const float FallTime = 0.5f;
    private const float FlashTime = 0.12f;
    private const float JoltTime = 0.35f;
    private const float Arc = 260;
    private const float Near = 2.2f;
    private const int Splinters = 36;

    private static readonly ParticleStyle SplinterStyle = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Life = (0.6f, 1.1f), Speed = (400, 1100), Size = (44, 84), EndSize = 0.6f,
        Spin = (-400, 400), Gravity = new Vector2(0, -1500), Drag = 0.8f,
    };

    // A little below the middle of the shield.
    private static readonly Vector2 Blow = new(60, 20);

    private readonly ColorRect _background = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Figure _shield = new(Figures.BattleGuard) { Place = (140, 460, 800, 864), Enabled = false };
    private readonly Emitter _splinters = new(SplinterStyle) { Size = new Vector2(420, 420) };
    private readonly Picture _flash = new(Pictures.FxHit) { Size = new Vector2(420), Position = Blow, Alpha = 0 };
    private readonly Picture _stone = new(Pictures.BattleStone) { Size = new Vector2(76), Enabled = false };

    /// <summary>Plays it all and then calls back.</summary>
    /// <param name="basket">Where the stone comes from.</param>
    /// <param name="ended">Called when the shield is gone.</param>
    public void Play(Node basket, Action ended)
    {
        if (Children.Count == 0)
        {
            Anchor = Anchor.Stretch;
            Children = [_background, _shield, _splinters, _flash, _stone];
        }

        Motions.Sequence()
            .Append(_background.FadeTo(1, FadeTime, from: 0))
            .Call(Raise)
            .Wait(StayTime)
            .Call(Break)
            .Append(_background.FadeTo(0, FadeTime, from: 1))
            .InsertCall(ReleaseTime, () => Throw(FromWindow(basket.ToWindow(default))))
            .OwnedBy(this)
            .OnComplete(ended);
    }

    private void Raise()
    {
        _shield.Enabled = true;
        int halo = _shield.Player.Part("halo");
        _shield.ScaleTo(1, GrowTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this);
        Motions.To(0, 1, StayTime + CrackTime, time =>
        {
            _shield.Alpha = Math.Min(1, time * 8);
            _shield.Player.Set(halo, Engine.Drawing.FigureProperty.Turn, time * HaloSpeed);
        }).SetEase(Ease.Linear).OwnedBy(this);
    }

    private void Throw(Vector2 from)
    {
        (_stone.Enabled, _stone.Alpha) = (true, 1);
        Motions.Sequence()
            .Append(Motions.To(0, 1, FlightTime, way =>
            {
                _stone.Position = Vector2.Lerp(from, Blow, way) + new Vector2(0, Arc * 4 * way * (1 - way));
                _stone.Scale = 1 + ((Near - 1) * way);
            }).SetEase(Ease.Linear))
            .Call(Clang)
            .Append(Motions.To(0, 1, FallTime, way =>
                _stone.Position = Blow + new Vector2(240 * way, (160 * way) - (1100 * way * way))).SetEase(Ease.Linear))
            .Insert(0, Motions.To(0, 420, FlightTime + FallTime, turn => _stone.Rotation = turn).SetEase(Ease.Linear))
            .Insert(FlightTime + (FallTime / 2), _stone.FadeTo(0, FallTime / 2, from: 1))
            .OwnedBy(this)
            .OnComplete(() => _stone.Enabled = false);
    }

    private void Clang()
    {
        audioManager.PlaySound(Sounds.CatapultHitWallBall);
        Motions.Sequence()
            .Append(Motions.To(0.7f, 1.15f, FlashTime, scale => (_flash.Scale, _flash.Alpha) = (scale, 1)))
            .Append(_flash.FadeTo(0, FlashTime, from: 1))
            .OwnedBy(this);
        Motions.To(new Vector2(0.88f, 0.94f), Vector2.One, JoltTime, size => _shield.Stretching = size).SetEase(Ease.BackOut).OwnedBy(this);
    }

    private void Break()
    {
        _splinters.Burst(Splinters);
        Motions.Sequence()
            .Append(_shield.ScaleTo(1.25f, CrackTime, from: 1))
            .Append(_shield.FadeTo(0, CrackTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() => _shield.Enabled = false);
    }
}
