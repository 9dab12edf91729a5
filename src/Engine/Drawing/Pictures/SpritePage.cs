using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>A page of an atlas; its texture is there once loaded.</summary>
public sealed class SpritePage
{
    internal SpritePage(int width, int height, IPagePixels? pixels) => (Width, Height, Pixels) = (width, height, pixels);

    public int Width { get; }

    public int Height { get; }

    public Texture2D? Texture { get; internal set; }

    /// <summary>Where its pixels are stored; null for a page that was made in memory.</summary>
    internal IPagePixels? Pixels { get; }

    /// <summary>Done when the texture is there; null while nobody wants it.</summary>
    internal TaskCompletionSource? Loading { get; set; }

    /// <summary>Pixels that were unpacked before anybody asked for them.</summary>
    internal uint[][]? Unpacked { get; set; }

    internal double LastUsed { get; set; }

    internal long Bytes => Width * Height * 4L * 4 / 3;

    // A fault shows again, and is told, when the page is wanted.
    internal void Unpack()
    {
        try
        {
            Unpacked = Pixels?.Read();
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException or AggregateException)
        {
            Unpacked = null;
        }
    }
}
