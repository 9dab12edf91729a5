/*
 * Packs letters into one square texture: TryAdd reserves a place, converts the ink and uploads it
 * at once, or returns false with the texture untouched.
 */
using FontStashSharp;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Text;

/// <summary>A texture that fills up with letters.</summary>
internal sealed class GlyphPage(GraphicsDevice device, int side) : IDisposable
{
    /// <summary>
    /// Left unwritten on all four sides, so that smooth sampling at a letter's edge doesn't pick up
    /// its neighbour.
    /// </summary>
    private const int Gap = 1;

    private readonly FontAtlas _places = new(side, side, 256, null);

    public Texture2D Texture { get; } = new(device, side, side);

    /// <summary>Copies a letter's ink to a free place; false if none is left.</summary>
    public bool TryAdd(byte[] ink, int width, int height, out Rectangle place)
    {
        int x = 0, y = 0;
        place = default;
        if (!_places.AddRect(width + 2 * Gap, height + 2 * Gap, ref x, ref y))
        {
            return false;
        }

        place = new Rectangle(x + Gap, y + Gap, width, height);
        uint[] pixels = new uint[ink.Length];
        for (int i = 0; i < ink.Length; i++)
        {
            // Coverage goes into all four channels, 0x80 becoming 0x80808080: white with
            // premultiplied alpha, ready to be tinted.
            pixels[i] = ink[i] * 0x01010101u;
        }

        Texture.SetData(0, place, pixels, 0, pixels.Length);
        return true;
    }

    public void Dispose() => Texture.Dispose();
}
