using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>A unit that attacks the other castle: it comes, strikes once and leaves again.</summary>
public abstract class DuelUnit : Node
{
    private const float Outside = 420;
    private const float ComeTime = 0.42f;
    private const float LeaveTime = 0.35f;
    private const float RestTime = 0.7f;

    // The duel goes on after so many seconds, even if the target wasn't struck.
    private const float LongestAttack = 10;

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.3f, 0.6f), Speed = (40, 130), Direction = (20, 160),
        Size = (36, 70), EndSize = 1.2f, FadeOut = 0.7f, Color = new Color(255, 255, 255, 170),
    };

    private readonly Emitter _dust = new(Dust) { Anchor = Anchor.At(0.5f, 0.08f), Width = 160, Height = 10 };
    private readonly bool _isFirst;
    private Tween _coming = null!;
    private Tween _attack = null!;
    private Sequence _leaving = null!;
    private Vector2 _target;

    protected DuelUnit(bool isFirst)
    {
        _isFirst = isFirst;
        Place = isFirst ? (60, 884, 290, 290) : (730, 884, 290, 290);
        Enabled = false;
        Children = [_dust, Body];
    }

    [Inject]
    protected IAudioManager Audio { get; private set; } = null!;

    /// <summary>What hops and runs; the unit itself stays in its place.</summary>
    protected Node Body { get; } = new() { Anchor = Anchor.Stretch, Pivot = new Vector2(0.5f, 0) };

    /// <summary>How many hops it takes to come.</summary>
    protected virtual int Hops => 0;

    /// <summary>Ends when the target is struck.</summary>
    /// <param name="target">A point of the window.</param>
    public Motion Attack(Vector2 target)
    {
        _target = target;
        _leaving.Kill();
        Enabled = true;
        SetOut(ComeTime);
        _coming.Replay();
        return _attack.Replay();
    }

    protected override void Created()
    {
        _coming = Motions.To(1, 0, ComeTime, Stand).OwnedBy(this).OnComplete(() =>
        {
            StopMoving();
            Strike(_target);
        }).Prepare();
        _attack = Motions.Wait(LongestAttack).OwnedBy(this).Prepare();
        _leaving = Motions.Sequence()
            .Wait(RestTime)
            .Call(() => SetOut(LeaveTime))
            .Append(Motions.To(0, 1, LeaveTime, Stand).SetEase(Ease.QuadIn))
            .OwnedBy(this).OnComplete(() =>
            {
                StopMoving();
                Enabled = false;
            }).Prepare();
    }

    /// <summary>Attacks the target, and calls <see cref="Hit"/> when it is struck.</summary>
    protected abstract void Strike(Vector2 target);

    /// <summary>Called when the target is struck: the attack ends, and the unit leaves.</summary>
    protected void Hit()
    {
        _attack.Kill();
        _leaving.Replay();
    }

    protected virtual void StartMoving()
    {
    }

    protected virtual void StopMoving()
    {
    }

    private void SetOut(float seconds)
    {
        _dust.Stream(24, seconds);
        StartMoving();
    }

    private void Stand(float away)
    {
        Body.X = away * (_isFirst ? -Outside : Outside);
        Body.Y = MathF.Abs(MathF.Sin(away * MathF.PI * Hops)) * 46;
    }
}
