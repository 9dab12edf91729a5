using System.Text.RegularExpressions;

namespace HoardQuest.AssetBuilder.Texts;

/// <summary>How many letters fit where a text stands. Its key tells the place; the README beside the texts tells the sizes.</summary>
public static partial class TextRules
{
    private static readonly Dictionary<string, int> Room = new()
    {
        ["button"] = 12,
        ["wide button"] = 19,
        ["title"] = 13,
        ["caption"] = 12,
        ["bubble"] = 16,
        ["label"] = 26,
        ["name"] = 20,
        ["hint"] = 52,
        ["text"] = 110,
    };

    // The last word of a key names its place, and whatever is none of these words is a button. These keys are older than that rule.
    private static readonly (string Place, Regex Keys)[] Older =
    [
        Keys("wide button", @"login\.start|duel\.start\.find|ads\.skip|common\.share"),
        Keys("bubble", @"campaign\.click\.enemy\.\d"),
        Keys("hint", @"loader\.hint\.\d"),
        Keys("name", @"pet\.name\.\w+|village\.name\.\d+|card\.\w+|collection\.\w+\.title|common\.resource_type\.\w+"),
        Keys("title", @"slot\.(attak|raid|siege|duel)|duel\.turn\.\w+"),
        Keys("label", @"slot\.(bet|enemy_winfactor|all_wins|full|spin_in|plus_spins)|wheel\.timer|empty\.text\..+"
            + @"|calendar\.(day|timer|tap_\w+)|event\.window\..+|screen\.pets\.message_\w+"
            + @"|collection\.(lock|rewards\.(coins|energy|food|xp)|window\.completed\.reward\..+)"),
        Keys("text",
            @"attack\.(village_won1|blocked1?)|campaign\.(riot|(attack|upgrade)\.message)|collection\.(\w+\.description|rewards\.rewards)"
            + @"|window\.collection\.rewards\.set_completed|rateus\.message\.\w+|screen\.pets\.(unlock_\w+|description\.label\.\w+)"),
    ];

    public static string PlaceOf(string key)
    {
        if (Older.FirstOrDefault(older => older.Keys.IsMatch(key)).Place is { } place)
        {
            return place;
        }

        string last = key[(key.LastIndexOf('.') + 1)..];
        return Room.ContainsKey(last) ? last : "button";
    }

    public static int RoomAt(string place) => Room[place];

    /// <summary>Letters on the screen, with five for a parameter.</summary>
    public static int Letters(string text) => Parameter().Replace(Tag().Replace(text, ""), "00000").EnumerateRunes().Count();

    /// <summary>Parameters and tags, each as often as it occurs.</summary>
    public static string Marks(string text) =>
        string.Join(' ', Mark().Matches(text).Select(match => match.Value).Order(StringComparer.Ordinal));

    private static (string, Regex) Keys(string place, string pattern) =>
        (place, new Regex($"^(?:{pattern})$", RegexOptions.CultureInvariant));

    [GeneratedRegex(@"\{\d+\}")]
    private static partial Regex Parameter();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();

    [GeneratedRegex(@"\{\d+\}|</?\w+[^>]*>")]
    private static partial Regex Mark();
}
