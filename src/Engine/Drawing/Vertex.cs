/*
 * Describes one corner of a textured quad, in memory and to the graphics card, for the batches
 * that Sheet draws.
 */
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal struct Vertex : IVertexType
{
    /// <summary>
    /// The offsets follow the fields' order and sizes: 8 bytes of Position and 4 of Color put Uv at
    /// 12. Change both together, or the card reads the wrong bytes.
    /// </summary>
    public static readonly VertexDeclaration Declaration = new(
        new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0),
        new VertexElement(8, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(12, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0));

    public Vector2 Position;
    public Color Color;
    public Vector2 Uv;

    readonly VertexDeclaration IVertexType.VertexDeclaration => Declaration;
}
