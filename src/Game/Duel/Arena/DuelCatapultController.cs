/*
 * Throws one and the same boulder in every strike, through a chain of callbacks. Strike stores the
 * target and replays the loading tween, whose end calls Throw; the attack animation then calls
 * Release, and the end of the stone's flight calls Land, which reports the hit. The target is read
 * only in Release, so it has to stay unchanged until then.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Rolls in empty, loads a boulder and throws it in a high arc.</summary>
public sealed class DuelCatapultController : DuelUnit
{
    private const float LoadTime = 0.85f;
    private const float StoneSpeed = 26;

    private readonly CatapultView _catapult;
    private readonly CatapultStoneView _stone;
    private Tween _loading = null!;
    private Vector2 _target;
    private Action _release = null!;
    private Action _land = null!;

    public DuelCatapultController(bool isFirst)
        : base(isFirst)
    {
        Body.Add(_catapult = new CatapultView { Anchor = Anchor.Stretch, LooksRight = isFirst });
        _catapult.StoneRootInCatapult.Add(_stone = new CatapultStoneView
        {
            Width = 104, Height = 104, Lift = 0.62f, Spin = isFirst ? -520 : 520,
        });
    }

    protected override void Created()
    {
        base.Created();
        (_release, _land) = (Release, Land);
        // Runs StoneSize from 0 to 1 over LoadTime and then throws. It is only prepared here;
        // Strike plays it.
        _loading = Motions.To(0, 1, LoadTime, size => _catapult.StoneSize = size).OwnedBy(this).OnComplete(Throw).Prepare();
        // Keeps the catapult empty until the first loading makes the size grow.
        _catapult.StoneSize = 0;
    }

    protected override void StartMoving() => _catapult.StartMoving();

    protected override void StopMoving() => _catapult.StopMoving();

    protected override void Strike(Vector2 target)
    {
        _target = target;
        _stone.Load();
        _loading.Replay();
    }

    private void Throw()
    {
        _catapult.PlayAttackAnimation(_release);
        _catapult.PlayAttackAnimationIncreaseSpeed();
    }

    private void Release()
    {
        Audio.PlaySound(Sounds.CatapultThrowingBall);
        _catapult.StoneSize = 0;
        _stone.MoveTo(_target, StoneSpeed, _land);
    }

    private void Land()
    {
        // The stone is loaded again before the hit is reported, so it is ready when the next
        // strike is ordered.
        _stone.Load();
        Hit();
    }
}
