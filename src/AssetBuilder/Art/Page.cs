using System.Drawing;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>One texture of an atlas, with the pictures that lie on it.</summary>
public sealed class Page(int width, int height)
{
    // The game also keeps smaller copies of each page, and draws small icons from those. Down to an eighth of the size,
    // neighbours don't bleed into each other: cells lie on a grid of eight texels and have a margin of eight.
    private const int Grid = 8;

    public int Width { get; } = width;
    public int Height { get; } = height;
    public uint[] Texels { get; } = new uint[width * height];

    /// <summary>Lays pictures out on as few and as small pages as possible.</summary>
    /// <param name="kin">Groups of similar pictures. A group lies on one page, because similar pictures pack better together.</param>
    /// <param name="largest">The longest side of a page.</param>
    /// <param name="places">The page and the corner of each picture.</param>
    public static List<Page> Arrange(IEnumerable<Raster[]> kin, int largest, out Dictionary<Raster, (int Page, Point At)> places)
    {
        places = new Dictionary<Raster, (int, Point)>(ReferenceEqualityComparer.Instance);
        Raster[][] waiting =
        [
            .. kin.OrderByDescending(static alike => alike.Max(static raster => raster.Height))
                .ThenByDescending(static alike => alike.Max(static raster => raster.Width)),
        ];
        var pages = new List<Page>();
        while (waiting.Length > 0)
        {
            var best = Widths(largest)
                .Select(width => Attempt.Make(waiting, width, largest))
                .MinBy(static attempt =>
                    (attempt.Left.Sum(static alike => alike.Sum(static raster => raster.Texels.Length)), attempt.Area))!;
            if (best.Places.Count == 0)
            {
                throw new FormatException($"a picture is larger than a page of {largest}");
            }

            var page = new Page(best.Width, best.Height);
            foreach (var (raster, at) in best.Places)
            {
                places[raster] = (pages.Count, at);
                page.Put(raster, at);
            }

            pages.Add(page);
            waiting = [.. best.Left];
        }

        return pages;
    }

    private static IEnumerable<int> Widths(int largest)
    {
        for (int width = Math.Min(256, largest); width < largest; width += width / 2 / Grid * Grid)
        {
            yield return width;
        }

        yield return largest;
    }

    // The edge is drawn on into the gutter, so that filtering at the border never meets the neighbour.
    private void Put(Raster raster, Point at)
    {
        for (int y = -Grid; y < raster.Height + Grid; y++)
        {
            var source = raster.Texels.AsSpan(Math.Clamp(y, 0, raster.Height - 1) * raster.Width, raster.Width);
            var target = Texels.AsSpan((at.Y + y) * Width + at.X - Grid, raster.Width + 2 * Grid);
            target[..Grid].Fill(source[0]);
            source.CopyTo(target[Grid..]);
            target[^Grid..].Fill(source[^1]);
        }
    }

    private sealed record Attempt(int Width, int Height, List<(Raster Raster, Point At)> Places, List<Raster[]> Left)
    {
        public long Area => (long)Width * Height;

        public static Attempt Make(Raster[][] waiting, int width, int largest)
        {
            var packer = new Packer(width, largest);
            var (places, left) = (new List<(Raster, Point)>(), new List<Raster[]>());
            foreach (var alike in waiting)
            {
                if (packer.TryPlace(
                    Array.ConvertAll(alike, static raster => new Size(Cell(raster.Width), Cell(raster.Height))), out var corners))
                {
                    places.AddRange(alike.Zip(corners, static (raster, corner) => (raster, new Point(corner.X + Grid, corner.Y + Grid))));
                }
                else
                {
                    left.Add(alike);
                }
            }

            return new Attempt(width, packer.Used, places, left);
        }

        private static int Cell(int length) => (length + 2 * Grid + Grid - 1) / Grid * Grid;
    }
}
