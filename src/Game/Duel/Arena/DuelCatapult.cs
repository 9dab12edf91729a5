/*
 * Throws one boulder per strike: Strike puts a new stone into the catapult, waits LoadTime, starts
 * the attack animation and, from its callback, sends the stone to the target. On landing the stone
 * is destroyed and hit is called.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Village.Catapult;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Rolls in, loads a boulder and throws it in a high arc.</summary>
public sealed class DuelCatapult : DuelUnit
{
    private const float LoadTime = 0.25f;
    private const float StoneSpeed = 26;

    private readonly CatapultView _catapult;

    public DuelCatapult(bool isFirst)
        : base(isFirst) =>
        Body.Add(_catapult = new CatapultView { Anchor = Anchor.Stretch, LooksRight = isFirst });

    protected override void StartMoving() => _catapult.StartMoving();

    protected override void StopMoving() => _catapult.StopMoving();

    protected override void Strike(Vector2 target, Action hit)
    {
        // The spin's sign follows the side the unit looks to, so that the boulders of both sides
        // turn as mirror images.
        var stone = _catapult.StoneRootInCatapult.Add(new CatapultStoneView { Width = 104, Height = 104, Lift = 0.62f, Spin = LooksRight ? -520 : 520 });
        Motions.Wait(LoadTime, () =>
        {
            _catapult.PlayAttackAnimation(() =>
            {
                Audio.PlaySound(Sounds.CatapultThrowingBall);
                stone.MoveTo(target, StoneSpeed, () =>
                {
                    // The stone is gone before hit runs, as the next strike brings its own.
                    stone.Destroy();
                    hit();
                });
            });
            _catapult.PlayAttackAnimationIncreaseSpeed();
        }).OwnedBy(this);
    }
}
