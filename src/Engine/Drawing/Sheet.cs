using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>
/// What is painted on one surface, drawn in few calls: a quad joins an earlier batch with its texture when nothing painted
/// in between lies under it.
/// </summary>
internal sealed class Sheet : IDisposable
{
    private const int BatchesToSearch = 12;

    private static readonly short[] Indices = MakeIndices();

    private readonly List<Batch> _batches = [];
    private Batch? _current;
    private CoveredArea _area;

    /// <summary>How many calls it takes to draw.</summary>
    public int Batches { get; private set; }

    /// <summary>The surface of a group; null for the picture itself.</summary>
    public RenderTarget2D? Target { get; private set; }

    public void Clear() => (Batches, _current) = (0, null);

    /// <summary>Gives the sheet a surface of this size, unless it has one already.</summary>
    public void Fit(GraphicsDevice device, int width, int height)
    {
        if (Target is { } target && target.Width == width && target.Height == height)
        {
            return;
        }

        Target?.Dispose();
        Target = new RenderTarget2D(device, width, height, mipMap: false, SurfaceFormat.Color, DepthFormat.None);
    }

    /// <summary>What follows lies in this part of the window.</summary>
    public void GoTo(in CoveredArea area) => (_area, _current) = (area, null);

    public Span<Vertex> NextQuad(Texture2D texture)
    {
        if (_current is not { } current || current.Texture != texture || current.Quads >= Batch.MostQuads)
        {
            current = FindBatch(texture) ?? StartBatch(texture);
            current.Cover(_area);
            _current = current;
        }

        return current.NextQuad();
    }

    public void Send(GraphicsDevice device)
    {
        for (int i = 0; i < Batches; i++)
        {
            var batch = _batches[i];
            device.Textures[0] = batch.Texture;
            device.DrawUserIndexedPrimitives(
                PrimitiveType.TriangleList, batch.Vertices, 0, batch.Quads * 4, Indices, 0, batch.Quads * 2, Vertex.Declaration);
        }
    }

    public void Dispose() => Target?.Dispose();

    private static short[] MakeIndices()
    {
        short[] indices = new short[Batch.MostQuads * 6];
        for (int quad = 0, i = 0; quad < Batch.MostQuads; quad++)
        {
            foreach (int corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
            {
                indices[i++] = (short)(quad * 4 + corner);
            }
        }

        return indices;
    }

    private Batch? FindBatch(Texture2D texture)
    {
        for (int i = Batches - 1; i >= 0 && i >= Batches - BatchesToSearch; i--)
        {
            var batch = _batches[i];
            if (batch.Texture == texture && batch.Quads < Batch.MostQuads)
            {
                return batch;
            }

            if (batch.Covers(_area))
            {
                return null;
            }
        }

        return null;
    }

    private Batch StartBatch(Texture2D texture)
    {
        if (Batches == _batches.Count)
        {
            _batches.Add(new Batch());
        }

        var batch = _batches[Batches++];
        batch.Start(texture);
        return batch;
    }
}
