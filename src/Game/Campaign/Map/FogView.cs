/*
 * Keeps a grid of fog densities, one for each corner of the cells that cover the map, and draws
 * the cells in sight with these densities as alphas. Clear lowers them through Thin, either in one
 * go or step by step from a motion, and Paint reads whatever the grid holds at that moment. Thin
 * never raises a density, so a cleared place stays clear and overlapping places can be cleared in
 * any order.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>The fog over all that the player hasn't reached. Cities that open blow it away round them.</summary>
public sealed class FogView : Node
{
    private const float TileSize = 8 * CampaignMap.Unit;
    private const int CellsInTile = 12;
    private const float CellSize = TileSize / CellsInTile;
    private const float ClearRadius = 3.8f * CampaignMap.Unit;
    private const float MaskRadius = 4.9f * CampaignMap.Unit;
    private const float Bumps = 0.07f;
    private const float BlowTime = 1.2f;

    private readonly Camera _camera;
    private readonly Vector2 _corner;
    private readonly int _columns;
    private readonly int _rows;
    /// <summary>
    /// Row by row from the map's lower left corner, from 1 for full fog to 0 for none.
    /// </summary>
    private readonly float[] _density;
    [Inject] private readonly PictureStore _pictures = null!;

    public FogView(Camera camera, Vector2 size)
    {
        (_camera, Size, _corner) = (camera, size, -size / 2);
        (_columns, _rows) = ((int)MathF.Ceiling(size.X / CellSize), (int)MathF.Ceiling(size.Y / CellSize));
        // Cells share their corners, so there is one more of these than of cells each way: 12
        // cells in a row have 13.
        _density = new float[(_columns + 1) * (_rows + 1)];
        Array.Fill(_density, 1);
    }

    /// <summary>Takes the fog away round these places.</summary>
    public void Clear(IReadOnlyList<MapMask> places, bool atOnce)
    {
        if (atOnce)
        {
            Thin(places, 1);
        }
        else
        {
            Motions.To(0, 1, BlowTime, share => Thin(places, share)).OwnedBy(this);
        }
    }

    protected override void Paint(Canvas canvas)
    {
        var sprite = _pictures.Get(Pictures.CampaignFog);
        if (canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        var sight = _camera.Sight;
        int left = Cell(sight.Left - _corner.X, _columns), right = Cell(sight.Right - _corner.X, _columns);
        int bottom = Cell(sight.Bottom - _corner.Y, _rows), top = Cell(sight.Top - _corner.Y, _rows);
        for (int row = bottom; row <= top; row++)
        {
            for (int column = left; column <= right; column++)
            {
                PaintCell(canvas, texture, sprite.Uv, column, row);
            }
        }
    }

    /// <summary>
    /// Sight may reach over the map's edge, so the cell is clamped. It ends at count - 1 because
    /// PaintCell also reads the corners one further on.
    /// </summary>
    private static int Cell(float distance, int count) => Math.Clamp((int)(distance / CellSize), 0, count - 1);

    private void PaintCell(Canvas canvas, Microsoft.Xna.Framework.Graphics.Texture2D texture, Vector4 uv, int column, int row)
    {
        int lower = row * (_columns + 1) + column, upper = lower + _columns + 1;
        ReadOnlySpan<float> alphas = [_density[upper], _density[upper + 1], _density[lower + 1], _density[lower]];
        if (alphas is [<= 0, <= 0, <= 0, <= 0])
        {
            return;
        }

        float u = (uv.Z - uv.X) / CellsInTile, v = (uv.W - uv.Y) / CellsInTile;
        // The picture repeats after 12 cells. Rows count upwards but the picture runs downwards,
        // so row 0 takes its lowest strip, 11, row 11 takes strip 0, and row 12 starts again with
        // 11.
        int x = column % CellsInTile, y = CellsInTile - 1 - row % CellsInTile;
        var low = _corner + new Vector2(column, row) * CellSize;
        canvas.Veil(
            texture,
            new Bounds(low.X, low.Y, low.X + CellSize, low.Y + CellSize),
            new Vector4(uv.X + x * u, uv.Y + y * v, uv.X + (x + 1) * u, uv.Y + (y + 1) * v),
            alphas);
    }

    private void Thin(IReadOnlyList<MapMask> places, float growth)
    {
        foreach (var mask in places)
        {
            var center = mask.Position - _corner;
            // A bump pushes the rim out by up to 7%. Beyond this reach the density would come out
            // as 1 and change nothing, so those corners are skipped.
            float reach = MaskRadius * (1 + Bumps) * growth;
            for (int row = Math.Max(0, (int)((center.Y - reach) / CellSize)); row <= Math.Min(_rows, (center.Y + reach) / CellSize); row++)
            {
                for (int column = Math.Max(0, (int)((center.X - reach) / CellSize)); column <= Math.Min(_columns, (center.X + reach) / CellSize); column++)
                {
                    ref float density = ref _density[row * (_columns + 1) + column];
                    density = Math.Min(density, DensityAt(new Vector2(column, row) * CellSize - center, growth));
                }
            }
        }
    }

    // The rim is soft, and bumpy like a cloud's.
    private static float DensityAt(Vector2 fromCenter, float growth)
    {
        float bump = 1 + Bumps * MathF.Sin(7 * MathF.Atan2(fromCenter.Y, fromCenter.X));
        // Growth scales the whole shape by shrinking the distance. Fully grown and without a bump,
        // 3.8 units from the center give 0, 4.35 give 0.5 and 4.9 give 1; at half growth 1.9 units
        // already give 0. The least growth of 0.01 keeps the first step of a motion, where the
        // share is 0, from dividing by zero.
        return MathHelper.SmoothStep(0, 1, Math.Clamp((fromCenter.Length() / (bump * Math.Max(growth, 0.01f)) - ClearRadius) / (MaskRadius - ClearRadius), 0, 1));
    }
}
