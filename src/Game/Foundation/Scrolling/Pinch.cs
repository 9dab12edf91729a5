using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Scrolling;

/// <summary>Two fingers: how far they were apart when they came down, and how far the camera was zoomed in then.</summary>
internal sealed record Pinch(Vector2 StartZoomFingerSize, float StartZoomPercent)
{
    /// <summary>How far the camera is zoomed in with the fingers apart as they are now, from 0 to 1.</summary>
    public float PercentAt(Vector2 apart)
    {
        float x = Math.Abs(apart.X) - Math.Abs(StartZoomFingerSize.X), y = Math.Abs(apart.Y) - Math.Abs(StartZoomFingerSize.Y);
        return Math.Clamp(StartZoomPercent + (Math.Abs(x) > Math.Abs(y) ? x / Stage.Width : y / Stage.Height), 0, 1);
    }
}
