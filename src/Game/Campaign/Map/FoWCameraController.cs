using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>
/// The fog over all that the player hasn't reached. It is thinner above cities and half-way between them,
/// and a city that opens blows it away.
/// </summary>
public sealed class FoWCameraController : Node
{
    private const float TileSize = 20.48f * CampaignMap.Unit;
    private const int CellsInTile = 32;
    private const float CellSize = TileSize / CellsInTile;
    private const int CellsBeyond = 5;
    private const float Bumps = 0.07f;
    private const float PuffGap = 2 * CampaignMap.Unit;
    private const float PuffSize = 6 * CampaignMap.Unit;
    private const float PuffSway = 0.14f * CampaignMap.Unit;

    // Clouds are nearer to the eye than the land, so they pass by faster.
    private const float PuffHeight = 0.03f;

    // Above a city the fog is thinner: this share of it is left within the first radius, and all of it beyond the second.
    private const float Thinnest = 0.45f;
    private const float ThinRadius = 1.5f * CampaignMap.Unit;
    private const float ThickRadius = 5.4f * CampaignMap.Unit;

    // Half-way from one city to the next the land peeps out.
    private const float Gap = 0.22f;
    private const float GapRadius = 0.5f * CampaignMap.Unit;
    private const float GapRim = 4.4f * CampaignMap.Unit;

    private const float LightWidth = 11 * CampaignMap.Unit;
    private const float LightStrength = 0.75f;

    /// <summary>Seconds in which fog gives way.</summary>
    public const float BlowTime = 1;

    /// <summary>How far the map can be pulled over its upper and lower edge. Above lies fog, and below the land runs on.</summary>
    public const float Beyond = CellsBeyond * CellSize;

    private static readonly Color Light = new(0xFF, 0xE2, 0xA8);
    private static readonly Vector2 Nearby = new(1.1f * CampaignMap.Unit, 0);
    private static readonly Vector2 Across = new(0, 1.1f * CampaignMap.Unit);

    private readonly Camera _camera;
    private readonly Vector2 _corner;
    private readonly float _clearRadius;
    private readonly float _maskRadius;
    private readonly int _columns;
    private readonly int _rows;
    private readonly float[] _density;
    private readonly float[] _thickness;
    private readonly Vector2[] _cities;
    [Inject] private readonly PictureStore _pictures = null!;

    // How much fog still lies over the open cities, too, from 1 to 0.
    private float _cover = 1;

    public FoWCameraController(Camera camera, CampaignMap map)
    {
        (_camera, Size, _corner) = (camera, map.Size, (-map.Size / 2) - new Vector2(0, Beyond));
        (_clearRadius, _maskRadius) = (map.MaskRadius.X, map.MaskRadius.Y);
        (_columns, _rows) = ((int)MathF.Ceiling(map.Size.X / CellSize), (int)MathF.Ceiling(map.Size.Y / CellSize) + (2 * CellsBeyond));
        _density = new float[(_columns + 1) * (_rows + 1)];
        _thickness = new float[_density.Length];
        Array.Fill(_density, 1);
        Array.Fill(_thickness, 1);
        _cities = [.. map.Cities.Select(city => city.Position + map.Geometry.Offset)];
        foreach (var city in _cities)
        {
            Thin(_thickness, city, ThinRadius, ThickRadius, Thinnest);
        }

        foreach (var (city, next) in _cities.Zip(_cities.Skip(1)))
        {
            Thin(_thickness, (city + next) / 2, GapRadius, GapRim, Gap);
        }
    }

    /// <summary>Keeps these places free of fog from <see cref="StartAppear"/> on.</summary>
    public void Clear(IReadOnlyList<MapMask> places) => Open(places, 1);

    /// <summary>Blows the fog away round these places.</summary>
    public void Blow(IReadOnlyList<MapMask> places) => Motions.To(0, 1, BlowTime, share => Open(places, share)).OwnedBy(this);

    /// <summary>Blows the fog away that lies over all open places when the map comes into sight.</summary>
    public void StartAppear() => Motions.To(1, 0, BlowTime, cover => _cover = cover).OwnedBy(this);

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

        PaintLights(canvas);
        PaintRim(canvas, sight);
    }

    // Lanterns shine through the fog from cities that aren't open yet.
    private void PaintLights(Canvas canvas)
    {
        var light = _pictures.Get(Pictures.CampaignGlimmer);
        foreach (var city in _cities)
        {
            if (DensityIn(city) is > 0 and var density)
            {
                canvas.Turned(light, city, LightWidth, 0, new Color(Light, LightStrength * density), 0.5f);
            }
        }
    }

    // Clouds lie where the fog ends, the lower ones in front of the upper, and sway a little.
    private void PaintRim(Canvas canvas, Bounds sight)
    {
        ReadOnlySpan<Sprite> clouds = [_pictures.Get(Pictures.CampaignFogRim1), _pictures.Get(Pictures.CampaignFogRim2)];
        double time = GameLoop.Current.GameTime.GetTimestamp() / (double)GameLoop.Current.GameTime.TimestampFrequency;
        for (int row = (int)MathF.Ceiling((sight.Top + PuffSize) / PuffGap); row >= (sight.Bottom - PuffSize) / PuffGap; row--)
        {
            for (int column = (int)MathF.Floor((sight.Left - PuffSize) / PuffGap); column <= (sight.Right + PuffSize) / PuffGap; column++)
            {
                float chance = Chance(column, row);
                var place = new Vector2(column + (row & 1) / 2f + (chance - 0.5f) * 0.5f, row + Chance(row, column) * 0.5f) * PuffGap;
                float density = (DensityIn(place)
                    + DensityIn(place - Nearby) + DensityIn(place + Nearby)
                    + DensityIn(place - Across) + DensityIn(place + Across)) / 5;
                float share = Math.Clamp(1.5f - Math.Abs(density - 0.72f) * 5, 0, 1);
                if (share > 0)
                {
                    place += (place - _camera.Position) * PuffHeight;
                    place.X += PuffSway * (float)Math.Sin(time * 0.4 + chance * 40);
                    canvas.Turned(
                        clouds[chance > 0.5f ? 1 : 0],
                        place,
                        PuffSize * (0.55f + 0.45f * chance) * (0.5f + 0.5f * share),
                        0,
                        new Color(Color.White, share * (1 - _cover)));
                }
            }
        }
    }

    private static float Chance(int column, int row)
    {
        uint mixed = (uint)(column * 374761393 + row * 668265263);
        mixed = (mixed ^ (mixed >> 13)) * 1274126177;
        return ((mixed ^ (mixed >> 16)) & 0xFFFF) / 65535f;
    }

    private float DensityIn(Vector2 place)
    {
        var cell = (place - _corner) / CellSize;
        int column = Math.Clamp((int)MathF.Round(cell.X), 0, _columns), row = Math.Clamp((int)MathF.Round(cell.Y), 0, _rows);
        return _density[row * (_columns + 1) + column];
    }

    private static int Cell(float distance, int count) => Math.Clamp((int)(distance / CellSize), 0, count - 1);

    private void PaintCell(Canvas canvas, Microsoft.Xna.Framework.Graphics.Texture2D texture, Vector4 uv, int column, int row)
    {
        int lower = row * (_columns + 1) + column, upper = lower + _columns + 1;
        ReadOnlySpan<float> alphas = [AlphaAt(upper), AlphaAt(upper + 1), AlphaAt(lower + 1), AlphaAt(lower)];
        if (alphas is [<= 0, <= 0, <= 0, <= 0])
        {
            return;
        }

        float u = (uv.Z - uv.X) / CellsInTile, v = (uv.W - uv.Y) / CellsInTile;
        int x = column % CellsInTile, y = CellsInTile - 1 - row % CellsInTile;
        var low = _corner + new Vector2(column, row) * CellSize;
        canvas.Veil(
            texture,
            new Bounds(low.X, low.Y, low.X + CellSize, low.Y + CellSize),
            new Vector4(uv.X + x * u, uv.Y + y * v, uv.X + (x + 1) * u, uv.Y + (y + 1) * v),
            alphas);
    }

    private float AlphaAt(int corner) => MathHelper.Lerp(_density[corner], 1, _cover) * _thickness[corner];

    private void Open(IReadOnlyList<MapMask> places, float growth)
    {
        growth = Math.Max(growth, 0.01f);
        foreach (var mask in places)
        {
            Thin(_density, mask.Position, _clearRadius * growth, _maskRadius * growth, 0);
        }
    }

    // Within the near radius only the least is left; beyond the far one the fog stays as it was.
    // Below the map it is as thick as at the map's lower edge.
    private void Thin(float[] fog, Vector2 place, float near, float far, float least)
    {
        var center = place - _corner;
        float reach = far * (1 + Bumps);
        int lowest = (int)((center.Y - reach) / CellSize);
        for (int row = lowest > CellsBeyond ? lowest : 0; row <= Math.Min(_rows, (center.Y + reach) / CellSize); row++)
        {
            for (int column = Math.Max(0, (int)((center.X - reach) / CellSize));
                column <= Math.Min(_columns, (center.X + reach) / CellSize);
                column++)
            {
                ref float left = ref fog[row * (_columns + 1) + column];
                if (left > least)
                {
                    float share = MathHelper.Lerp(
                        least, 1, ShareAt(new Vector2(column, Math.Max(row, CellsBeyond)) * CellSize - center, near, far));
                    left = Math.Min(left, Math.Max(share, DensityAtEdge(row)));
                }
            }
        }
    }

    // The map ends in clouds at the top; at its foot the land runs on.
    private float DensityAtEdge(int row) => Math.Clamp((CellsBeyond + 3 - (_rows - row)) / 2f, 0, 1);

    // The rim is soft, and bumpy like a cloud's.
    private static float ShareAt(Vector2 fromCenter, float near, float far)
    {
        float bump = 1 + Bumps * MathF.Sin(7 * MathF.Atan2(fromCenter.Y, fromCenter.X));
        return MathHelper.SmoothStep(0, 1, Math.Clamp((fromCenter.Length() / bump - near) / (far - near), 0, 1));
    }
}
