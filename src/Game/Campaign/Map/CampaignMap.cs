using System.Text.Json;
using System.Text.Json.Serialization;
using HoardQuest.Engine.Drawing;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>
/// The map as it was drawn: where its cities, roads and borders are. A <see cref="Vector2"/> is in units of the world,
/// a single length in units of the map.
/// </summary>
public sealed record CampaignMap(
    Vector2 Size,
    Vector2 Home,
    MapGeometry Geometry,
    MapCamera Camera,
    Vector2 MaskRadius,
    MapRoadLook Road,
    IReadOnlyList<MapCloud> Clouds,
    IReadOnlyList<CityPlace> Cities,
    IReadOnlyList<MapRoad> Waypoints,
    IReadOnlyList<CitiesByQuad> Quads,
    IReadOnlyList<MapRaft> Rafts,
    IReadOnlyList<MapWater> Water,
    IReadOnlyList<MapBorder> BordersToAdd,
    IReadOnlyList<BorderDataStruct> Borders)
{
    /// <summary>World units in one unit of the map, which is about the width of a road.</summary>
    public const float Unit = 64;

    public Bounds Bounds => Bounds.FromSize(Size, new Vector2(0.5f, 0.5f));

    public bool IsWater(Vector2 place) =>
        Water.Any(water => IsWithin(water.Outline, place) && !(water.Islands ?? []).Any(island => IsWithin(island, place)));

    public static CampaignMap Load()
    {
        using var file = typeof(CampaignMap).Assembly.GetManifestResourceStream("campaign-map.json")!;
        return JsonSerializer.Deserialize(file, CampaignMapJson.Default.CampaignMap)!;
    }

    // A place is within if a line from it to the right crosses the outline an odd number of times.
    private static bool IsWithin(IReadOnlyList<Vector2> outline, Vector2 place)
    {
        bool isWithin = false;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            Vector2 a = outline[i], b = outline[before];
            isWithin ^= a.Y > place.Y != b.Y > place.Y && place.X < (b.X - a.X) * (place.Y - a.Y) / (b.Y - a.Y) + a.X;
        }

        return isWithin;
    }
}

/// <summary>
/// How cities take up room: the offset from a city's place to its picture, the picture's side, and the ring round it in which rivals drive.
/// </summary>
public sealed record MapGeometry(Vector2 Offset, float CitySize, float CityRadius, float RadiusOverCity);

/// <summary>How the map is looked at: from where at the first visit, how near and how far, and how a glide comes to its end.</summary>
public sealed record MapCamera(
    Vector2 Position,
    float MinCameraSize,
    float MaxCameraSize,
    float LeftBorder,
    float TopBorder,
    float RightBorder,
    float BottomBorder,
    bool FitInScreen,
    float FollowTime,
    bool LockAutoScrollingToNearestSector,
    IReadOnlyList<IReadOnlyList<float>> Curve);

/// <summary>How a road is paved, and how fast its paving runs below a catapult that drives on it.</summary>
public sealed record MapRoadLook(float TextureLength, float Width, float Speed);

/// <summary>A cloud that swings round a point of the window, at the end of a long arm. Its lengths are in units of the window.</summary>
public sealed record MapCloud(string Picture, IReadOnlyList<float> Pivot, float Reach, bool IsRevers, float AbsAngle, float TimeAnimation);

/// <summary>A city, with its neighbours and the places round which the fog clears when it opens.</summary>
public sealed record CityPlace(
    int CityID, string NameKey, Vector2 Position, float CatapultRadius, IReadOnlyList<int> NearbyCities, IReadOnlyList<MapMask> Masks);

public sealed record MapMask(Vector2 Position);

/// <summary>The road to a city: it bends from its start through the key points.</summary>
public sealed record MapRoad(
    int CityID, Vector2 Position, IReadOnlyList<WaypointKeypoint> Keypoints, float PathLength, float CatapultPathLength);

public sealed record WaypointKeypoint(Vector2 Position, Vector2 AdditionalPoint, int Quality);

/// <summary>A square of the map, with good places for its chest, the best first.</summary>
public sealed record CitiesByQuad(int QuadID, IReadOnlyList<int> CityID, IReadOnlyList<Vector2> FreeSpots);

/// <summary>From where to where a road leads over water.</summary>
public sealed record MapRaft(int CityID, Vector2 Span);

/// <summary>The shore of a sea or river, and those of its islands.</summary>
public sealed record MapWater(IReadOnlyList<Vector2> Outline, IReadOnlyList<IReadOnlyList<Vector2>>? Islands);

/// <summary>A piece of border; sprite 1 is a buoy.</summary>
public sealed record MapBorder(Vector2 Position, float Turn, int Sprite);

/// <summary>The numbers of the pieces round a city.</summary>
public sealed record BorderDataStruct(int Id, IReadOnlyList<int> Borders);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, Converters = [typeof(MapPointReader)])]
[JsonSerializable(typeof(CampaignMap))]
internal sealed partial class CampaignMapJson : JsonSerializerContext;

/// <summary>Reads [x, y] in units of the map as units of the world, and skips a third number.</summary>
internal sealed class MapPointReader : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        reader.Read();
        float x = reader.GetSingle();
        reader.Read();
        float y = reader.GetSingle();
        while (reader.TokenType != JsonTokenType.EndArray)
        {
            reader.Read();
        }

        return new Vector2(x, y) * CampaignMap.Unit;
    }

    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
        throw new NotSupportedException("The map is only read.");
}
