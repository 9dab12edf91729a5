using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.Player.Hud;

/// <summary>How the counters draw the eye to what has changed.</summary>
internal static class CounterMotions
{
    private const float Grown = 1.2f;
    private const float Time = 0.2f;

    public static void Pop(this Node node, float from = Grown) =>
        GameLoop.Current.Motions.To(from, 1, Time, scale => node.Scale = scale).OwnedBy(node);
}
