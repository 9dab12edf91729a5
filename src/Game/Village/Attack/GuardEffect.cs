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
    private const int Splinters = 36;

    private static readonly ParticleStyle SplinterStyle = new(
        Pictures.FxConfetti1, Pictures.FxConfetti2, Pictures.FxConfetti3, Pictures.FxConfetti4, Pictures.FxConfetti5, Pictures.FxConfetti6)
    {
        Life = (0.6f, 1.1f), Speed = (400, 1100), Size = (44, 84), EndSize = 0.6f,
        Spin = (-400, 400), Gravity = new Vector2(0, -1500), Drag = 0.8f,
    };

    private readonly ColorRect _background = new(Inks.Dim) { Anchor = Anchor.Stretch, Alpha = 0 };
    private readonly Figure _shield = new(Figures.BattleGuard) { Place = (140, 460, 800, 864), Enabled = false };
    private readonly Emitter _splinters = new(SplinterStyle) { Size = new Vector2(420, 420) };

    /// <summary>Plays it all and then calls back.</summary>
    public void Play(Action ended)
    {
        if (Children.Count == 0)
        {
            Anchor = Anchor.Stretch;
            Children = [_background, _shield, _splinters];
        }

        Motions.Sequence()
            .Append(_background.FadeTo(1, FadeTime, from: 0))
            .Call(Raise)
            .Wait(StayTime)
            .Call(Break)
            .Append(_background.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this)
            .OnComplete(ended);
    }

    private void Raise()
    {
        audioManager.PlaySound(Sounds.CatapultHitWallBall);
        _shield.Enabled = true;
        int halo = _shield.Player.Part("halo");
        _shield.ScaleTo(1, GrowTime, from: 0.5f).SetEase(Ease.BackOut).OwnedBy(this);
        Motions.To(0, 1, StayTime + CrackTime, time =>
        {
            _shield.Alpha = Math.Min(1, time * 8);
            _shield.Player.Set(halo, Engine.Drawing.FigureProperty.Turn, time * HaloSpeed);
        }).SetEase(Ease.Linear).OwnedBy(this);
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
