using System.IO.Enumeration;
using System.Text.Json;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>What atlases.json says: which folders share an atlas, and what single pictures need beyond their drawing.</summary>
public sealed class AtlasPlan
{
    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public const string FileName = "atlases.json";
    private const int UsualPageSize = 2048;

    /// <summary>
    /// Folders, and single pictures of other folders, by the name of their atlas; names may hold a star.
    /// A folder that none of them names is an atlas of its own.
    /// </summary>
    public Dictionary<string, string[]> Atlases { get; init; } = [];

    /// <summary>
    /// The longest side of a page, where it isn't the usual one: large atlases load faster and more smoothly in several pages.
    /// </summary>
    public Dictionary<string, int> PageSizes { get; init; } = [];

    /// <summary>
    /// Atlases that the game loads at full size even in a small window: their pictures are shown larger than drawn, or stored small.
    /// </summary>
    public string[] Whole { get; init; } = [];

    /// <summary>Nine-slice margins by picture: left, top, right, bottom.</summary>
    public Dictionary<string, float[]> Margins { get; init; } = [];

    /// <summary>Texels for each pixel, where it isn't one: more for what is shown larger than drawn, fewer for soft light.</summary>
    public Dictionary<string, float> Scales { get; init; } = [];

    /// <summary>
    /// How many shades red, green, blue and opacity have in a picture, where it isn't 256: fewer take less room,
    /// and between ink lines nobody sees it.
    /// </summary>
    public Dictionary<string, int> Shades { get; init; } = [];

    /// <summary>Pictures that also get a copy smeared up and down, with the length of the smear in pixels.</summary>
    public Dictionary<string, float> Blurred { get; init; } = [];

    /// <summary>Pictures whose upper outline the game knows, to put things on them or clear of them.</summary>
    public string[] Skylines { get; init; } = [];

    public static AtlasPlan Read(string artFolder)
    {
        string file = Path.Combine(artFolder, FileName);
        if (!File.Exists(file))
        {
            return new AtlasPlan();
        }

        try
        {
            return JsonSerializer.Deserialize<AtlasPlan>(File.ReadAllText(file), Format) ?? new AtlasPlan();
        }
        catch (JsonException slip)
        {
            throw new AssetException(file, slip);
        }
    }

    public string AtlasOf(string picture)
    {
        string folder = picture.Split('/')[0];
        return AtlasWith(picture) ?? AtlasWith(folder) ?? folder;
    }

    public bool HasSkyline(string picture) => Array.Exists(Skylines, name => Matches(name, picture));

    public int PageSizeOf(string atlas) => Find(PageSizes, atlas) is > 0 and var size ? size : UsualPageSize;

    /// <summary>
    /// What a table says of a picture; its names may hold a star, and a picture's own name counts more than one with a star.
    /// </summary>
    public static T? Find<T>(Dictionary<string, T> table, string picture) =>
        table.TryGetValue(picture, out var exact)
            ? exact
            : table.FirstOrDefault(entry => Matches(entry.Key, picture)).Value;

    /// <summary>Finds entries for pictures and folders that don't exist, and wrong margins, scales and shades.</summary>
    public IEnumerable<AssetException> Check(string artFolder, IReadOnlyCollection<string> pictures)
    {
        string file = Path.Combine(artFolder, FileName);
        string text = File.Exists(file) ? File.ReadAllText(file) : "";
        AssetException Fault(string name, string problem) => new(file, AssetException.LineOf(text, $"\"{name}\""), problem);

        foreach (string name in Margins.Keys.Concat(Scales.Keys).Concat(Shades.Keys).Concat(Blurred.Keys).Concat(Skylines))
        {
            if (!pictures.Any(picture => Matches(name, picture)))
            {
                yield return Fault(name, $"there is no picture '{name}'");
            }
        }

        foreach (string member in Atlases.Values.SelectMany(members => members))
        {
            if (!pictures.Any(picture => Matches(member, picture)) && !Directory.Exists(Path.Combine(artFolder, member)))
            {
                yield return Fault(member, $"there is no folder and no picture '{member}'");
            }
        }

        foreach (string atlas in Whole.Where(atlas => pictures.All(picture => AtlasOf(picture) != atlas)))
        {
            yield return Fault(atlas, $"there is no atlas '{atlas}'");
        }

        foreach (var (name, _) in Margins.Where(entry => entry.Value.Length != 4))
        {
            yield return Fault(name, "margins are four numbers: left, top, right, bottom");
        }

        foreach (var (name, _) in Scales.Where(entry => entry.Value is not (0.5f or 1 or 1.25f or 1.5f or 2)))
        {
            yield return Fault(name, "a scale is 0.5, 1, 1.25, 1.5 or 2");
        }

        foreach (var (name, _) in Shades.Where(entry => entry.Value is not (>= 2 and <= 256)))
        {
            yield return Fault(name, "there are 2 to 256 shades");
        }
    }

    private static bool Matches(string name, string picture) => FileSystemName.MatchesSimpleExpression(name, picture, ignoreCase: false);

    private string? AtlasWith(string member) =>
        Atlases.FirstOrDefault(atlas => Array.Exists(atlas.Value, name => Matches(name, member))).Key;
}
