using System.Drawing;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>
/// Finds places for rectangles on a page: each goes as high up as those before it allow, also into the gaps between them.
/// </summary>
public sealed class Packer(int width, int height)
{
    /// <summary>All that is free, as the largest rectangles that fit into it; they overlap.</summary>
    private Rectangle[] _free = [new(0, 0, width, height)];

    /// <summary>How much of the page's height is taken.</summary>
    public int Used { get; private set; }

    /// <summary>Finds places for all of them, or takes none.</summary>
    public bool TryPlace(IReadOnlyList<Size> sizes, out Point[] corners)
    {
        var (free, used) = (_free, Used);
        corners = new Point[sizes.Count];
        for (int i = 0; i < sizes.Count; i++)
        {
            if (FindRoom(sizes[i]) is not { } corner)
            {
                (_free, Used) = (free, used);
                return false;
            }

            corners[i] = corner;
            Take(new Rectangle(corner, sizes[i]));
        }

        return true;
    }

    private Point? FindRoom(Size size)
    {
        Point? best = null;
        foreach (var free in _free)
        {
            if (free.Width >= size.Width && free.Height >= size.Height
                && (best is not { } other || (free.Y, free.X).CompareTo((other.Y, other.X)) < 0))
            {
                best = free.Location;
            }
        }

        return best;
    }

    private void Take(Rectangle taken)
    {
        var untouched = Array.FindAll(_free, free => !free.IntersectsWith(taken));
        Rectangle[] cut = [.. _free.Where(taken.IntersectsWith).SelectMany(free => Around(free, taken)).Distinct()];
        _free = [.. untouched, .. cut.Where(part => !untouched.Concat(cut).Any(other => other != part && other.Contains(part)))];
        Used = Math.Max(Used, taken.Bottom);
    }

    /// <summary>What is left of a free rectangle on each side of one that is taken.</summary>
    private static IEnumerable<Rectangle> Around(Rectangle free, Rectangle taken) =>
        new[]
        {
            Rectangle.FromLTRB(free.Left, free.Top, free.Right, taken.Top),
            Rectangle.FromLTRB(free.Left, taken.Bottom, free.Right, free.Bottom),
            Rectangle.FromLTRB(free.Left, free.Top, taken.Left, free.Bottom),
            Rectangle.FromLTRB(taken.Right, free.Top, free.Right, free.Bottom),
        }.Where(static part => part is { Width: > 0, Height: > 0 });
}
