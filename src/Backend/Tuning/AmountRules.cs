using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>No prize takes anything away, no price pays, and something lies between a least and a most.</summary>
internal static class AmountRules
{
    // Rivals also live in villages before the player's.
    private const string VillageOffset = "villageOffset";

    public static IEnumerable<string> MakeSense(TuningSet tuning) => tuning.Files.SelectMany(Check);

    private static IEnumerable<string> Check(TuningEntry entry) => entry.Value.ValueKind switch
    {
        JsonValueKind.Number when entry.Fraction < 0 && !entry.Place.EndsWith(VillageOffset, StringComparison.Ordinal) => [$"{entry} is below 0."],
        JsonValueKind.Array => entry.Items.SelectMany(Check),
        JsonValueKind.Object => [.. entry.Members.Values.SelectMany(Check), .. CheckRanges(entry.Members)],
        _ => [],
    };

    private static IEnumerable<string> CheckRanges(IReadOnlyDictionary<string, TuningEntry> members) =>
        from least in members
        where least.Key.EndsWith("min", StringComparison.OrdinalIgnoreCase)
        let most = members.GetValueOrDefault(least.Key.EndsWith("Min", StringComparison.Ordinal) ? $"{least.Key[..^3]}Max" : $"{least.Key[..^3]}max")
        where most is not null && least.Value.Fraction > most.Fraction
        select $"{least.Value} is more than {most}.";
}
