using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Somebody who attacks the other castle: he comes, strikes once and leaves again.</summary>
public abstract class DuelUnit : Node
{
    private const float Outside = 420;
    private const float ComeTime = 0.42f;
    private const float LeaveTime = 0.35f;

    private static readonly ParticleStyle Dust = new(Pictures.FxPuff)
    {
        Life = (0.3f, 0.6f), Speed = (40, 130), Direction = (20, 160), Size = (36, 70), EndSize = 1.2f, FadeOut = 0.7f, Color = new Color(255, 255, 255, 170),
    };

    private readonly Emitter _dust = new(Dust) { Anchor = Anchor.At(0.5f, 0.08f), Width = 160, Height = 10 };
    private readonly bool _isFirst;
    private TaskCompletionSource? _hit;
    private Motion? _way;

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

    protected bool LooksRight => _isFirst;

    /// <summary>How many hops it takes to come.</summary>
    protected virtual int Hops => 0;

    private float Away => _isFirst ? -Outside : Outside;

    /// <summary>Ends when the target is struck.</summary>
    /// <param name="target">A point of the window.</param>
    public async Task Attack(Vector2 target)
    {
        Enabled = true;
        _dust.Stream(26, ComeTime);
        await Go(Away, 0, ComeTime, Ease.QuadOut);
        var hit = _hit = new TaskCompletionSource();
        Strike(target, () => hit.TrySetResult());
        await hit.Task;
        Leave().Forget();
    }

    // Nobody waits for a blow that will never come.
    protected override void Destroyed() => _hit?.TrySetResult();

    protected abstract void Strike(Vector2 target, Action hit);

    protected virtual void StartMoving()
    {
    }

    protected virtual void StopMoving()
    {
    }

    private async Task Leave()
    {
        await Motions.Wait(0.7f, static () => { }).OwnedBy(this);
        _dust.Stream(20, LeaveTime);
        await Go(0, Away, LeaveTime, Ease.QuadIn);
        Enabled = false;
    }

    private async Task Go(float from, float to, float seconds, Ease ease)
    {
        StartMoving();
        _way?.Kill();
        _way = Motions.To(0, 1, seconds, share =>
        {
            Body.X = MathHelper.Lerp(from, to, share);
            Body.Y = MathF.Abs(MathF.Sin(share * MathF.PI * Hops)) * 46;
        }).SetEase(ease).OwnedBy(this);
        await _way;
        StopMoving();
    }
}
