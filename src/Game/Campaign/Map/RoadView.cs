using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>A road that appears from its beginning on, as far as somebody has come.</summary>
public sealed class RoadView(RoadLine line, IReadOnlyList<MapRaft> rafts) : Node
{
    private const float TextureLength = 1.6f * CampaignMap.Unit;
    private const float HalfWidth = 0.45f * CampaignMap.Unit;
    private const float Piece = TextureLength / 8;

    private readonly Bounds _area = new Bounds(
        line.Points.Min(static point => point.X),
        line.Points.Min(static point => point.Y),
        line.Points.Max(static point => point.X),
        line.Points.Max(static point => point.Y)).Grow(HalfWidth);

    [Inject] private readonly PictureStore _pictures = null!;

    /// <summary>How much of the way is drawn.</summary>
    public float Shown
    {
        get;
        set
        {
            field = value;
            BoundsChanged();
        }
    }

    protected override Bounds PaintBounds => Shown > 0 ? _area : Bounds.Nothing;

    protected override void Paint(Canvas canvas)
    {
        Sprite land = _pictures.Get(Pictures.CampaignRoad), water = _pictures.Get(Pictures.CampaignRoadWater);
        int piece = 0;
        for (float from = 0; from < Shown; from += Piece, piece++)
        {
            float middle = from + Piece / 2;
            bool isAfloat = rafts.Any(raft => middle > raft.Span.X && middle < raft.Span.Y);
            PaintPiece(canvas, isAfloat ? water : land, from, Math.Min(from + Piece, Shown), from - piece % 8 * Piece);
        }
    }

    // The pictures' empty edges are cut off, so only what is left of them is laid on the way.
    private void PaintPiece(Canvas canvas, Sprite sprite, float from, float to, float textureStart)
    {
        float pixel = sprite.Size.X / TextureLength;
        float left = Math.Max((from - textureStart) * pixel, sprite.Trim.Left), right = Math.Min((to - textureStart) * pixel, sprite.Trim.Right);
        if (left >= right || canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        float start = textureStart + left / pixel, end = textureStart + right / pixel;
        float top = (0.5f - sprite.Trim.Top / sprite.Size.Y) * 2 * HalfWidth, bottom = (0.5f - sprite.Trim.Bottom / sprite.Size.Y) * 2 * HalfWidth;
        Vector2 startSide = Side(start), endSide = Side(end), startPoint = line.PointAt(start), endPoint = line.PointAt(end);
        var uv = sprite.Uv;
        float u = (uv.Z - uv.X) / sprite.Trim.Width;
        canvas.Part(
            texture,
            [startPoint + startSide * top, endPoint + endSide * top, endPoint + endSide * bottom, startPoint + startSide * bottom],
            new Vector4(uv.X + (left - sprite.Trim.Left) * u, uv.Y, uv.X + (right - sprite.Trim.Left) * u, uv.W),
            Color.White);
    }

    private Vector2 Side(float way)
    {
        var direction = line.DirectionAt(way);
        return new Vector2(-direction.Y, direction.X);
    }
}
