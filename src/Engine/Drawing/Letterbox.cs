using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>The part of a window that the game fills.</summary>
public static class Letterbox
{
    public static Viewport Fit(int width, int height)
    {
        float scale = Math.Min(width / Stage.Width, height / Stage.Height);
        int w = Math.Max(1, (int)MathF.Round(Stage.Width * scale)), h = Math.Max(1, (int)MathF.Round(Stage.Height * scale));
        return new Viewport((width - w) / 2, (height - h) / 2, w, h);
    }

    /// <summary>From pixels of the window, y downward, to the game's units.</summary>
    public static Vector2 ToUnits(Vector2 pixel, int width, int height)
    {
        var view = Fit(width, height);
        return new Vector2((pixel.X - view.X) / view.Width * Stage.Width, (1 - (pixel.Y - view.Y) / view.Height) * Stage.Height);
    }
}
