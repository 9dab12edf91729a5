using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>The crown that falls onto the winner's head.</summary>
internal sealed class DuelCrown : Picture
{
    /// <summary>Seconds after which it sits, and all can cheer.</summary>
    public const float LandsAfter = 1.58f;

    private const float FallTime = 0.35f;
    private const float FallHeight = 60;

    public DuelCrown()
        : base(Pictures.DuelCrown) => Alpha = 0;

    protected override void Created()
    {
        base.Created();
        float head = Y;
        Motions.To(1, 0, FallTime, share => (Alpha, Y, Rotation) = (1, head + (FallHeight * share), 8 * share))
            .SetEase(Ease.BounceOut).SetDelay(LandsAfter - FallTime).OwnedBy(this);
    }
}
