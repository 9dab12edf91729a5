/*
 * Lays a repeating picture along a line, cut into short straight pieces so that it follows the
 * bends. Paint walks from the beginning to Shown and picks land or water for each stretch,
 * PaintStretch splits it where the picture begins anew, and PaintPiece turns what is left into a
 * four-cornered part. Update only moves the scroll, which shifts the land picture against the
 * line.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A road that appears from its beginning on, as far as the catapult has come.</summary>
public sealed class RoadView(RoadLine line, IReadOnlyList<MapRaft> rafts, MapRoadLook look) : Node
{
    private const int PiecesOfTexture = 8;

    private readonly float _textureLength = look.TextureLength * CampaignMap.Unit;
    private readonly float _halfWidth = look.Width / 2 * CampaignMap.Unit;
    /// <summary>
    /// The points lie in the middle of the road, so half its width is added all round.
    /// </summary>
    private readonly Bounds _area = new Bounds(
        line.Points.Min(static point => point.X),
        line.Points.Min(static point => point.Y),
        line.Points.Max(static point => point.X),
        line.Points.Max(static point => point.Y)).Grow(look.Width / 2 * CampaignMap.Unit);

    [Inject] private readonly PictureStore _pictures = null!;
    private float _scroll;

    /// <summary>How much of the way is drawn.</summary>
    public float Shown
    {
        get;
        set
        {
            field = value;
            // PaintBounds depends on whether anything is shown.
            BoundsChanged();
        }
    }

    /// <summary>Whether a catapult drives on the road. The paving then runs below its wheels.</summary>
    public bool IsDrivenOn { get; set; }

    protected override Bounds PaintBounds => Shown > 0 ? _area : Bounds.Nothing;

    protected override void Update()
    {
        if (IsDrivenOn)
        {
            // The extra texture length keeps the remainder from going below zero when the speed is
            // negative, as long as one step is shorter than the texture.
            _scroll = (_scroll + _textureLength + (look.Speed * CampaignMap.Unit * GameLoop.Current.Delta)) % _textureLength;
        }
    }

    protected override void Paint(Canvas canvas)
    {
        Sprite land = _pictures.Get(Pictures.CampaignRoad), water = _pictures.Get(Pictures.CampaignRoadWater);
        float length = _textureLength / PiecesOfTexture;
        for (float from = 0; from < Shown; from += length)
        {
            float middle = from + (length / 2), to = Math.Min(from + length, Shown);
            // The middle decides for the whole stretch, so a change to water falls on a border
            // between stretches. Water gets no scroll and lies still below a driving catapult.
            if (rafts.Any(raft => middle > raft.Span.X && middle < raft.Span.Y))
            {
                PaintStretch(canvas, water, from, to, 0);
            }
            else
            {
                PaintStretch(canvas, land, from, to, _scroll);
            }
        }
    }

    // The picture repeats along the way, and may begin anew within the stretch.
    private void PaintStretch(Canvas canvas, Sprite sprite, float from, float to, float scroll)
    {
        // The start is where the repetition that holds the stretch's beginning starts, and may lie
        // before the road. With a texture length of 80 and a scroll of 15, a stretch from 60 to 70
        // has its start at -15 and its seam at 65, so it is painted as 60 to 65 and 65 to 70.
        // Without a seam in the stretch the second piece is empty, and PaintPiece drops it.
        float start = (MathF.Floor((from + scroll) / _textureLength) * _textureLength) - scroll, seam = start + _textureLength;
        PaintPiece(canvas, sprite, from, Math.Min(to, seam), start);
        PaintPiece(canvas, sprite, seam, to, seam);
    }

    // The pictures' empty edges are cut off, so only what is left of them is laid on the way.
    private void PaintPiece(Canvas canvas, Sprite sprite, float from, float to, float textureStart)
    {
        float pixel = sprite.Size.X / _textureLength;
        // Both ends are now in pixels of the untrimmed picture, and are turned back into ways once
        // the empty edges are off.
        float left = Math.Max((from - textureStart) * pixel, sprite.Trim.Left),
            right = Math.Min((to - textureStart) * pixel, sprite.Trim.Right);
        if (left >= right || canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        float start = textureStart + left / pixel, end = textureStart + right / pixel;
        // Distances from the middle line: an untrimmed picture reaches from plus to minus half the
        // width.
        float top = (0.5f - sprite.Trim.Top / sprite.Size.Y) * 2 * _halfWidth,
            bottom = (0.5f - sprite.Trim.Bottom / sprite.Size.Y) * 2 * _halfWidth;
        Vector2 startSide = Side(start), endSide = Side(end), startPoint = line.PointAt(start), endPoint = line.PointAt(end);
        var uv = sprite.Uv;
        // The uv covers only the trimmed part, so pixels are counted from its left edge.
        float u = (uv.Z - uv.X) / sprite.Trim.Width;
        canvas.Part(
            texture,
            [startPoint + startSide * top, endPoint + endSide * top, endPoint + endSide * bottom, startPoint + startSide * bottom],
            new Vector4(uv.X + (left - sprite.Trim.Left) * u, uv.Y, uv.X + (right - sprite.Trim.Left) * u, uv.W),
            Color.White);
    }

    /// <summary>
    /// A quarter turn to the left of the direction: a road along (1, 0) has its side at (0, 1).
    /// </summary>
    private Vector2 Side(float way)
    {
        var direction = line.DirectionAt(way);
        return new Vector2(-direction.Y, direction.X);
    }
}
