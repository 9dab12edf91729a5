using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>A page of an atlas; its texture is there once loaded.</summary>
public sealed class SpritePage
{
    private readonly bool _staysWhole;

    internal SpritePage(int width, int height, IPagePixels? pixels, bool staysWhole = true) =>
        (Width, Height, Pixels, _staysWhole) = (width, height, pixels, staysWhole);

    public int Width { get; }

    public int Height { get; }

    /// <summary>Null until it is loaded. In a small window, most textures have half the width and height of their page.</summary>
    public Texture2D? Texture { get; internal set; }

    /// <summary>Where the page gets its pixels from; null for the pattern that stands in for missing pictures.</summary>
    internal IPagePixels? Pixels { get; }

    /// <summary>Done when the texture is there or can't be read; null while nothing is being loaded.</summary>
    internal TaskCompletionSource? Loading { get; set; }

    /// <summary>Texels that were unpacked before anybody asked for them.</summary>
    internal PageTexels? Unpacked { get; set; }

    internal double LastUsed { get; set; }

    /// <summary>How often it could not be read.</summary>
    internal int Faults { get; set; }

    /// <summary>When to read it again after a fault.</summary>
    internal double RetryAt { get; set; }

    /// <summary>What the texture takes, with its smaller copies.</summary>
    internal long Bytes => Texture is { } texture ? BytesOf(texture.Width, texture.Height) : 0;

    internal static long BytesOf(int width, int height) => width * height * 4L * 4 / 3;

    /// <summary>How wide the texture is to be in a window of this size.</summary>
    internal int WidthIn(bool smallWindow) => smallWindow && !_staysWhole ? Width / 2 : Width;

    internal PageTexels? Read(bool forSmallWindow) => Pixels?.Read(forSmallWindow && !_staysWhole);

    // Faults aren't reported here: the page is read again when it is drawn, and the fault is logged then.
    internal void Unpack(bool forSmallWindow)
    {
        try
        {
            Unpacked = Read(forSmallWindow);
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException or AggregateException)
        {
            Unpacked = null;
        }
    }
}
