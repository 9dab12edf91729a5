using System.Numerics;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;
using Vector2 = Microsoft.Xna.Framework.Vector2;
using Vector4 = Microsoft.Xna.Framework.Vector4;

namespace HoardQuest.Engine.Drawing;

/// <summary>Collects what the nodes paint, in units of the window, and brings it to the screen.</summary>
public sealed class Canvas : IDisposable
{
    private readonly Composition _composition;
    private Matrix3x2 _view = Matrix3x2.Identity;
    private Matrix3x2 _transform;
    private Bounds _sight;
    private Bounds _clip = Bounds.Everything;
    private Bounds _solid = Bounds.Everything;
    private float _alpha;
    private bool _mustClip;

    public Canvas(GraphicsDevice device, PictureStore pictures)
    {
        _composition = new Composition(device);
        Pictures = pictures;
        White = new Texture2D(device, 1, 1);
        White.SetData(0, null, [uint.MaxValue], 0, 1);
    }

    public PictureStore Pictures { get; }

    public Texture2D White { get; }

    /// <summary>How many calls the last picture took.</summary>
    public int DrawCalls => _composition.DrawCalls;

    /// <summary>Pixels for each unit of the window.</summary>
    public float PixelScale => _composition.PixelScale;

    /// <summary>How much larger or smaller than usual the present node shows its text, rounded to a few steps.</summary>
    public float TextScale
    {
        get
        {
            float scale = MathF.Sqrt(MathF.Abs(_transform.M11 * _transform.M22 - _transform.M12 * _transform.M21));
            return scale is > 0.6f and < 1.3f || scale == 0 ? 1 : MathF.Pow(2, MathF.Round(MathF.Log2(scale) * 2) / 2);
        }
    }

    internal bool IsMirroring { get; private set; }

    /// <summary>Draws the stage into the present render target, as large as fits, with the rest left black.</summary>
    public void Draw(Stage stage)
    {
        _composition.Begin();
        Pictures.Begin(_composition.PixelScale);
        stage.Draw(this);
        _composition.Send();
    }

    /// <summary>Paints a texture, or a part of it, into a rectangle of the present node. A light of 1 adds to what lies below.</summary>
    public void Quad(Texture2D texture, in Bounds area, in Vector4 uv, Color color, float light = 0)
    {
        var shade = Shade(color, light);
        Quad(texture, area, uv, shade, shade);
    }

    /// <summary>Paints a texture, or a part of it, with one colour at the top that runs into another at the bottom.</summary>
    public void Gradient(Texture2D texture, in Bounds area, in Vector4 uv, Color top, Color bottom) =>
        Quad(texture, area, uv, Shade(top, 0), Shade(bottom, 0));

    /// <summary>
    /// Paints a rectangle with an alpha for each corner, from 0 to 1: upper left, upper right, lower right, lower left.
    /// </summary>
    public void Veil(Texture2D texture, in Bounds area, in Vector4 uv, ReadOnlySpan<float> alphas)
    {
        Span<Vertex> corners = stackalloc Vertex[4];
        Fill(corners, area, uv, Color.White, Color.White);
        for (int i = 0; i < corners.Length; i++)
        {
            corners[i].Color = Shade(new Color(Color.White, alphas[i]), 0);
        }

        if (_mustClip)
        {
            AddClipped(texture, corners);
        }
        else
        {
            AddFan(texture, corners);
        }
    }

    /// <summary>Paints a convex shape. Each corner has its own place in the texture.</summary>
    public void Shape(Texture2D texture, ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> uvs, Color color, float light = 0)
    {
        Span<Vertex> shape = stackalloc Vertex[corners.Length];
        var shade = Shade(color, light);
        for (int i = 0; i < corners.Length; i++)
        {
            shape[i] = new Vertex { Position = _transform.Map(corners[i]), Color = shade, Uv = uvs[i] };
        }

        if (_mustClip)
        {
            AddClipped(texture, shape);
        }
        else
        {
            AddFan(texture, shape);
        }
    }

    /// <summary>Paints an upright part of a texture between four corners: upper left, upper right, lower right, lower left.</summary>
    public void Part(Texture2D texture, ReadOnlySpan<Vector2> corners, in Vector4 uv, Color color, float light = 0) =>
        Shape(
            texture,
            corners,
            [new Vector2(uv.X, uv.Y), new Vector2(uv.Z, uv.Y), new Vector2(uv.Z, uv.W), new Vector2(uv.X, uv.W)],
            color,
            light);

    /// <summary>Paints a picture in this width, centred on a point of the present node and turned anticlockwise, in degrees.</summary>
    public void Turned(Sprite sprite, Vector2 center, float width, float rotation, Color color, float light = 0)
    {
        if (Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        float scale = width / sprite.Size.X;
        var (sin, cos) = MathF.SinCos(rotation * (MathF.PI / 180));
        var x = new Vector2(cos, sin) * scale;
        var y = new Vector2(-sin, cos) * scale;
        var trim = sprite.Trim;
        Vector2 left = x * (trim.Left - sprite.Size.X / 2) + center, right = x * (trim.Right - sprite.Size.X / 2) + center;
        Vector2 top = y * (sprite.Size.Y / 2 - trim.Top), bottom = y * (sprite.Size.Y / 2 - trim.Bottom);
        Part(texture, [left + top, right + top, right + bottom, left + bottom], sprite.Uv, color, light);
    }

    public void Dispose()
    {
        _composition.Dispose();
        White.Dispose();
    }

    internal void Look(in Matrix3x2 view, in Bounds sight) =>
        (_view, _sight, _clip, _solid, IsMirroring) = (view, sight, Bounds.Everything, Bounds.Everything, false);

    internal bool Sees(in Bounds bounds) => _sight.Meets(bounds);

    internal void Enter(in Matrix3x2 matrix, in Bounds bounds, float alpha)
    {
        _transform = matrix * _view;
        var area = bounds.Transform(_view);
        _composition.Sheet.GoTo(CoveredArea.From(area, Stage.Width, Stage.Height));
        _alpha = alpha;
        _mustClip = _clip != Bounds.Everything && !_solid.Contains(area);
    }

    /// <summary>
    /// Cuts what follows to a rectangle of the root, until <see cref="Unclip"/> is called with the result. Above and below the solid part,
    /// things fade towards the rectangle's edge.
    /// </summary>
    internal (Bounds Sight, Bounds Clip, Bounds Solid) Clip(in Bounds root, in Bounds solid)
    {
        var before = (_sight, _clip, _solid);
        _sight = _sight.Within(root);
        _clip = _clip.Within(root.Transform(_view));
        _solid = _solid.Within(solid.Transform(_view));
        return before;
    }

    internal void Unclip((Bounds Sight, Bounds Clip, Bounds Solid) before) => (_sight, _clip, _solid) = before;

    /// <summary>Paints what follows as one picture, until <see cref="EndGroup"/> is called with the result.</summary>
    internal Sheet BeginGroup() => _composition.BeginGroup();

    /// <summary>Lays the group, whose nodes all lie within these bounds of the root, onto what was painted before it.</summary>
    internal void EndGroup(Sheet below, in Bounds root, float alpha)
    {
        var group = _composition.EndGroup(below);
        var area = root.Transform(_view).Within(new Bounds(0, 0, Stage.Width, Stage.Height));
        if (area.IsEmpty)
        {
            return;
        }

        (_transform, _alpha, _mustClip) = (Matrix3x2.Identity, alpha, false);
        _composition.Sheet.GoTo(CoveredArea.From(area, Stage.Width, Stage.Height));
        var uv = new Vector4(
            area.Left / Stage.Width, 1 - area.Top / Stage.Height, area.Right / Stage.Width, 1 - area.Bottom / Stage.Height);
        Quad(group, area, uv, Color.White);
    }

    /// <summary>Draws a node once more, with its root seen through another matrix.</summary>
    internal void Mirror(Node source, in Matrix3x2 rootToRoot)
    {
        float alpha = _alpha;
        var (view, sight, wasMirroring) = (_view, _sight, IsMirroring);
        (_view, _sight, IsMirroring) = (rootToRoot * view, Bounds.Everything, true);
        source.Draw(this, alpha);
        (_view, _sight, IsMirroring) = (view, sight, wasMirroring);
    }

    private void Quad(Texture2D texture, in Bounds area, in Vector4 uv, Color top, Color bottom)
    {
        if (_mustClip)
        {
            Span<Vertex> corners = stackalloc Vertex[4];
            Fill(corners, area, uv, top, bottom);
            AddClipped(texture, corners);
            return;
        }

        Fill(_composition.Sheet.NextQuad(texture), area, uv, top, bottom);
    }

    private void Fill(Span<Vertex> quad, in Bounds area, in Vector4 uv, Color top, Color bottom)
    {
        ref readonly var m = ref _transform;
        float leftX = area.Left * m.M11 + m.M31, leftY = area.Left * m.M12 + m.M32;
        float rightX = area.Right * m.M11 + m.M31, rightY = area.Right * m.M12 + m.M32;
        float topX = area.Top * m.M21, topY = area.Top * m.M22, bottomX = area.Bottom * m.M21, bottomY = area.Bottom * m.M22;
        quad[3] = new Vertex { Position = new Vector2(leftX + bottomX, leftY + bottomY), Color = bottom, Uv = new Vector2(uv.X, uv.W) };
        quad[0] = new Vertex { Position = new Vector2(leftX + topX, leftY + topY), Color = top, Uv = new Vector2(uv.X, uv.Y) };
        quad[1] = new Vertex { Position = new Vector2(rightX + topX, rightY + topY), Color = top, Uv = new Vector2(uv.Z, uv.Y) };
        quad[2] = new Vertex { Position = new Vector2(rightX + bottomX, rightY + bottomY), Color = bottom, Uv = new Vector2(uv.Z, uv.W) };
    }

    private void AddClipped(Texture2D texture, ReadOnlySpan<Vertex> shape)
    {
        Span<Vertex> cut = stackalloc Vertex[shape.Length + 6], edge = stackalloc Vertex[shape.Length + 6];
        int count = Clipping.Cut(shape, _clip, cut);
        AddFan(texture, edge[..Clipping.TakeEdge(cut, ref count, 1, _solid.Top, _clip.Top, edge)]);
        AddFan(texture, edge[..Clipping.TakeEdge(cut, ref count, -1, _solid.Bottom, _clip.Bottom, edge)]);
        AddFan(texture, cut[..count]);
    }

    private void AddFan(Texture2D texture, ReadOnlySpan<Vertex> shape)
    {
        for (int i = 1; i + 1 < shape.Length; i += 2)
        {
            var quad = _composition.Sheet.NextQuad(texture);
            (quad[0], quad[1], quad[2], quad[3]) = (shape[0], shape[i], shape[i + 1], shape[Math.Min(i + 2, shape.Length - 1)]);
        }
    }

    private Color Shade(Color color, float light)
    {
        float alpha = color.A * _alpha / 255;
        return new Color((byte)(color.R * alpha), (byte)(color.G * alpha), (byte)(color.B * alpha), (byte)(255 * alpha * (1 - light)));
    }
}
