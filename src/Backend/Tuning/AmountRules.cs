using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>No prize takes anything away, no price pays, and something lies between a least and a most.</summary>
internal static class AmountRules
{
    // Rivals also live in villages before the player's.
    private const string VillageOffset = "villageOffset";

    public static IEnumerable<string> MakeSense(TuningSet tuning) => tuning.Files.SelectMany(Check);

    /// <summary>
    /// Calls count by some amounts and draw from some lists. Where one holds nothing, they fail for everybody, or a prize never comes.
    /// </summary>
    public static IEnumerable<string> AreThere(TuningSet tuning)
    {
        var server = tuning["server"];
        TuningEntry[] amounts =
        [
            server["energy"]["stepMilliseconds"],
            server["calendar"]["dayHours"],
            server["spin"]["roundCoinsTo"],
            server["spin"]["siegeConsolationEnergy"],
            server["pets"]["awakeHours"],
            tuning["campaign"]["coinsInterval"],
            tuning["campaign"]["resistanceInterval"],
            .. tuning["events"]["gameEvents"].Items
                .SelectMany(static entry => entry["Steps"].Items)
                .Select(static step => step["Condition"]),
        ];
        TuningEntry[] lists =
        [
            server["bots"],
            server["raid"]["chests"],
            server["pets"]["levels"],
            server["campaign"]["mapChests"],
            server["store"]["notEnoughCoins"],
            tuning["duel"]["Rewards"],
        ];
        return
        [
            .. amounts.Where(static amount => amount.Number == 0).Select(static amount => $"{amount} must be more than 0."),
            .. lists.Where(static list => list.Items.Count == 0).Select(static list => $"{list} is empty."),
        ];
    }

    /// <summary>The game has places for so many only: of the four pits of a village, one is the racoon's.</summary>
    public static IEnumerable<string> FindRoom(TuningSet tuning)
    {
        var server = tuning["server"];
        (TuningEntry Amount, int Most)[] limits = [(server["spin"]["shieldCap"], 3), (server["raid"]["digs"], 3)];
        return limits.Where(static limit => limit.Amount.Number > limit.Most)
            .Select(static limit => $"{limit.Amount} is {limit.Amount.Number}, but the game has room for {limit.Most}.");
    }

    private static IEnumerable<string> Check(TuningEntry entry) => entry.Value.ValueKind switch
    {
        JsonValueKind.Number when entry.Fraction < 0 && !entry.Place.EndsWith(VillageOffset, StringComparison.Ordinal) =>
            [$"{entry} is below 0."],
        JsonValueKind.Array => entry.Items.SelectMany(Check),
        JsonValueKind.Object => [.. entry.Members.Values.SelectMany(Check), .. CheckRanges(entry.Members)],
        _ => [],
    };

    private static IEnumerable<string> CheckRanges(IReadOnlyDictionary<string, TuningEntry> members) =>
        from least in members
        where least.Key.EndsWith("min", StringComparison.OrdinalIgnoreCase)
        let most = members.GetValueOrDefault(
            least.Key.EndsWith("Min", StringComparison.Ordinal) ? $"{least.Key[..^3]}Max" : $"{least.Key[..^3]}max")
        where most is not null && least.Value.Fraction > most.Fraction
        select $"{least.Value} is more than {most}.";
}
