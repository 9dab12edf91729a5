using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>The picture that stands in for a missing one. It is meant to hurt the eye.</summary>
internal static class Checker
{
    public const int Side = 128;
    private const int Field = 16;

    public static Texture2D Create(GraphicsDevice device)
    {
        uint[] texels = new uint[Side * Side];
        for (int i = 0; i < texels.Length; i++)
        {
            texels[i] = (i % Side / Field + i / Side / Field) % 2 == 0 ? Color.Magenta.PackedValue : Color.Black.PackedValue;
        }

        var texture = new Texture2D(device, Side, Side);
        texture.SetData(0, null, texels, 0, texels.Length);
        return texture;
    }
}
