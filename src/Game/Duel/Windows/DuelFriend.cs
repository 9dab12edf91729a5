using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Jumps for joy as soon as the winner has the crown.</summary>
/// <param name="picture">Who it is.</param>
/// <param name="number">The place in the row of friends: each jumps when the one before comes down.</param>
internal sealed class DuelFriend(PictureId picture, int number) : Picture(picture)
{
    private const float HopTime = 0.18f;
    private const float HopHeight = 44;
    private const int Hops = 3;

    protected override void Created()
    {
        base.Created();
        Motions.To(Y, Y + HopHeight, HopTime, y => Y = y)
            .SetLoops(2 * Hops, LoopKind.BackAndForth).SetDelay(DuelCrown.LandsAfter + (number * HopTime)).OwnedBy(this);
    }
}
