using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>A rectangle of one colour, or of two that run into each other.</summary>
public class ColorRect(Color color) : Node
{
    private static readonly Vector4 Whole = new(0, 0, 1, 1);

    public Color Color { get; set; } = color;

    public Color? BottomColor { get; set; }

    protected override void Paint(Canvas canvas) => canvas.Gradient(canvas.White, Rectangle, Whole, Color, BottomColor ?? Color);
}
