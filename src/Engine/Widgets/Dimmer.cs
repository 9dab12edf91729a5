using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Widgets;

/// <summary>Dims its whole area but for one clear hole, drawn from a picture that has the opening in its middle.</summary>
public class Dimmer(PictureId frame) : Picture(frame)
{
    private const float Outside = 12;
    private const float Inside = 20;

    // The edges of the picture's parts, from one side to the other.
    private static readonly float[] Edges = [2, 48, 80, 176, 208, 254];

    /// <summary>The clear part, seen from the pivot; without one everything is dim. Touches on it reach what lies below.</summary>
    public Bounds? Hole { get; set; }

    /// <summary>Whether the hole is round, as for a round button, and no rectangle.</summary>
    public bool IsHoleRound { get; set; }

    protected override bool Covers(Vector2 point) => base.Covers(point) && !(Hole is { } hole && hole.Contains(point));

    protected override void Paint(Canvas canvas)
    {
        if (Sprite is not { } sprite || canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        // The picture's own edge is soft and round; it keeps its size while the opening and what lies round it stretch.
        var area = Rectangle;
        float unit = IsHoleRound && Hole is { } round ? Math.Min(round.Width, round.Height) / 2 / Inside : Unit;
        float outside = Outside * unit;
        var hole = Hole ?? new Bounds(area.Right + outside, area.Top + outside, area.Right + outside, area.Top + outside);
        float inside = Math.Min(Inside * unit, Math.Min(hole.Width, hole.Height) / 2);
        ReadOnlySpan<float> xs =
            [area.Left, hole.Left - outside, hole.Left + inside, hole.Right - inside, hole.Right + outside, area.Right];
        ReadOnlySpan<float> ys =
            [area.Top, hole.Top + outside, hole.Top - inside, hole.Bottom + inside, hole.Bottom - outside, area.Bottom];
        var uv = sprite.Uv;
        float u = (uv.Z - uv.X) / sprite.Size.X, v = (uv.W - uv.Y) / sprite.Size.Y;
        for (int row = 0; row < 5; row++)
        {
            for (int column = 0; column < 5; column++)
            {
                var place = new Bounds(xs[column], ys[row + 1], xs[column + 1], ys[row]).Within(area);
                if (!place.IsEmpty && (row != 2 || column != 2))
                {
                    canvas.Quad(
                        texture,
                        place,
                        new Vector4(
                            uv.X + Edges[column] * u, uv.Y + Edges[row] * v,
                            uv.X + Edges[column + 1] * u, uv.Y + Edges[row + 1] * v),
                        Color);
                }
            }
        }
    }
}
