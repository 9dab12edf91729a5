/*
 * Gathers the corners of quads for one texture and remembers roughly where they lie. Start empties
 * the batch for a texture, NextQuad hands out room for four corners, and Cover marks cells of a
 * coarse grid that Covers can later test. The array of vertices is kept and reused.
 */
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>Quads that share a texture and go to the graphics card together.</summary>
internal sealed class Batch
{
    public const int MostQuads = 16000;

    private readonly ushort[] _covered = new ushort[CoveredArea.Rows];

    public Texture2D Texture { get; private set; } = null!;

    public Vertex[] Vertices { get; private set; } = new Vertex[256];

    public int Quads { get; private set; }

    public void Start(Texture2D texture)
    {
        Texture = texture;
        Quads = 0;
        Array.Clear(_covered);
    }

    /// <summary>
    /// Room for 64 quads at first; the 65th doubles the array. Fill the span before asking for
    /// another, as growing leaves older spans on the old array. Its corners may hold old values.
    /// </summary>
    public Span<Vertex> NextQuad()
    {
        int at = Quads++ * 4;
        if (at + 4 > Vertices.Length)
        {
            var larger = new Vertex[Vertices.Length * 2];
            Vertices.CopyTo(larger, 0);
            Vertices = larger;
        }

        return Vertices.AsSpan(at, 4);
    }

    public void Cover(in CoveredArea area)
    {
        for (int row = area.FirstRow; row <= area.LastRow; row++)
        {
            _covered[row] |= area.Columns;
        }
    }

    /// <summary>
    /// True means that a cell is shared, not that the shapes really touch.
    /// </summary>
    public bool Covers(in CoveredArea area)
    {
        for (int row = area.FirstRow; row <= area.LastRow; row++)
        {
            if ((_covered[row] & area.Columns) != 0)
            {
                return true;
            }
        }

        return false;
    }
}

/// <summary>Roughly where something lies in the window: a run of rows and a set of columns of a coarse grid.</summary>
internal readonly record struct CoveredArea(int FirstRow, int LastRow, ushort Columns)
{
    public const int Rows = 32;

    private const int ColumnCount = 16;

    /// <summary>
    /// Places outside the window count towards the edge cells. Columns 2 to 4 give 32 - 4 = 28, the
    /// bits 2, 3 and 4.
    /// </summary>
    public static CoveredArea From(in Bounds window, float width, float height)
    {
        int left = Cell(window.Left / width, ColumnCount), right = Cell(window.Right / width, ColumnCount);
        return new CoveredArea(
            Cell(window.Bottom / height, Rows),
            Cell(window.Top / height, Rows),
            (ushort)((1 << (right + 1)) - (1 << left)));
    }

    private static int Cell(float share, int count) => (int)Math.Clamp(share * count, 0, count - 1);
}
