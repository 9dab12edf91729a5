using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Scrolling;

/// <summary>The part of the world that a camera may show.</summary>
public sealed record ScrollArea(Bounds Bounds)
{
    /// <summary>What a camera of this size sees; its size is half the height of its view.</summary>
    public static Vector2 ViewOf(float cameraSize) => new(cameraSize * 2 * Stage.Width / Stage.Height, cameraSize * 2);

    /// <summary>The camera's size, or a smaller one if it would see more than the area.</summary>
    public float Fit(float cameraSize)
    {
        var view = ViewOf(cameraSize);
        if (Bounds.Width >= view.X && Bounds.Height >= view.Y)
        {
            return cameraSize;
        }

        bool isWidthShorter = view.X - Bounds.Width > view.Y - Bounds.Height;
        return (isWidthShorter ? Bounds.Width * view.Y / view.X : Bounds.Height) / 2;
    }

    /// <summary>
    /// The nearest place at which a camera with this view shows nothing outside. One that sees more than there is stays in the middle.
    /// </summary>
    public Vector2 Fit(Vector2 position, Vector2 view, out bool boundsReached)
    {
        float x = Fit(position.X, view.X, Bounds.Left, Bounds.Right, out bool reachedX);
        float y = Fit(position.Y, view.Y, Bounds.Bottom, Bounds.Top, out bool reachedY);
        boundsReached = reachedX || reachedY;
        return new Vector2(x, y);
    }

    private static float Fit(float position, float view, float from, float to, out bool boundsReached)
    {
        float half = view / 2;
        boundsReached = to - from >= view && (position - half < from || position + half > to);
        return to - from < view ? (from + to) / 2 : Math.Clamp(position, from + half, Math.Max(from + half, to - half));
    }
}
