using System.Drawing;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>Finds places for rectangles on a page: each goes as high up as the skyline of those before it allows.</summary>
public sealed class Packer(int width, int height)
{
    private readonly List<(int X, int Y, int Width)> _skyline = [(0, 0, width)];

    /// <summary>How much of the page's height is taken.</summary>
    public int Used { get; private set; }

    public bool TryPlace(int w, int h, out Point place)
    {
        var best = (Bottom: int.MaxValue, Index: -1, Y: 0);
        for (int i = 0; i < _skyline.Count; i++)
        {
            if (Rest(i, w) is { } y && y + h <= height && y + h < best.Bottom)
            {
                best = (y + h, i, y);
            }
        }

        if (best.Index < 0)
        {
            place = default;
            return false;
        }

        place = new Point(_skyline[best.Index].X, best.Y);
        Raise(best.Index, w, best.Bottom);
        Used = Math.Max(Used, best.Bottom);
        return true;
    }

    /// <summary>Where something of this width comes to rest when its left edge stands on a segment; null if it sticks out.</summary>
    private int? Rest(int index, int w)
    {
        if (_skyline[index].X + w > width)
        {
            return null;
        }

        int y = 0;
        for (int left = w; left > 0; index++)
        {
            y = Math.Max(y, _skyline[index].Y);
            left -= _skyline[index].Width;
        }

        return y;
    }

    private void Raise(int index, int w, int bottom)
    {
        int x = _skyline[index].X, end = x + w;
        _skyline.Insert(index, (x, bottom, w));
        while (index + 1 < _skyline.Count && _skyline[index + 1].X < end)
        {
            var next = _skyline[index + 1];
            _skyline.RemoveAt(index + 1);
            if (next.X + next.Width > end)
            {
                _skyline.Insert(index + 1, (end, next.Y, next.X + next.Width - end));
            }
        }
    }
}
