/*
 * Checks that Clipping.TakeEdge leaves a rectangle alone when rounding has moved the solid part's
 * limit just past the edge.
 */
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Tests.Drawing;

public sealed class ClippingTests
{
    [Theory]
    [InlineData(1, 100, 100.00001f)]
    [InlineData(-1, 0, -0.00001f)]
    public void Shape_stays_whole_at_an_edge_that_is_solid_but_for_rounding(float outward, float end, float from)
    {
        Vertex[] shape = [Corner(0, 100), Corner(50, 100), Corner(50, 0), Corner(0, 0)];
        int corners = shape.Length;

        // 100.00001 lies beyond the end at 100, so nothing may fade and all four corners must
        // remain.
        int faded = Clipping.TakeEdge(shape, ref corners, outward, from, end, new Vertex[10]);

        Assert.Equal((0, shape.Length), (faded, corners));
    }

    private static Vertex Corner(float x, float y) => new() { Position = new Vector2(x, y), Color = Color.White };
}
