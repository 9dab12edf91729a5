using System.Numerics;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Widgets;

/// <summary>Draws another node once more, live, in this one's rectangle. The source may be hidden or out of view meanwhile.</summary>
public class Mirror(Node source) : TouchArea
{
    public Node Source => source;

    protected override Vector2 ContentSize => source.Size;

    // What the source shows, such as its light, may reach far beyond its rectangle.
    protected override Bounds PaintBounds => Rectangle.Grow(Math.Max(Width, Height));

    protected override void Paint(Canvas canvas)
    {
        if (!source.Exists || !Matrix3x2.Invert(source.Matrix, out var fromSource))
        {
            return;
        }

        var (from, to) = (source.Rectangle, Rectangle);
        float x = to.Width / Math.Max(1, from.Width), y = to.Height / Math.Max(1, from.Height);
        var fit = new Matrix3x2(x, 0, 0, y, to.Left - from.Left * x, to.Bottom - from.Bottom * y);
        canvas.Mirror(source, fromSource * fit * Matrix);
    }
}
