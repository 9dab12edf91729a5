using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Engine.Nodes;

/// <summary>Motions that many nodes make. The caller sets their owner with <c>OwnedBy</c>, as with all motions.</summary>
public static class NodeMotions
{
    extension(Node node)
    {
        /// <param name="alpha">The opacity at the end.</param>
        /// <param name="seconds">How long it takes.</param>
        /// <param name="from">The opacity at the beginning; if null, the present one.</param>
        public Tween FadeTo(float alpha, float seconds, float? from = null) =>
            GameLoop.Current.Motions.To(from ?? node.Alpha, alpha, seconds, now => node.Alpha = now);

        /// <param name="scale">The scale at the end.</param>
        /// <param name="seconds">How long it takes.</param>
        /// <param name="from">The scale at the beginning; if null, the present one.</param>
        public Tween ScaleTo(float scale, float seconds, float? from = null) =>
            GameLoop.Current.Motions.To(from ?? node.Scale, scale, seconds, now => node.Scale = now);
    }
}
