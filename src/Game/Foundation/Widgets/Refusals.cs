using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>How a control says no.</summary>
public static class Refusals
{
    private const float Time = 0.35f;
    private const float Angle = 7;
    private const float Swings = 3;

    /// <summary>Shakes it like a head: what it stands for can't be had right now.</summary>
    public static void Refuse(this Node node) =>
        GameLoop.Current.Motions.To(0, 1, Time, share => node.Rotation = Angle * (1 - share) * MathF.Sin(share * Swings * MathF.Tau))
            .SetEase(Ease.Linear)
            .OwnedBy(node);
}
