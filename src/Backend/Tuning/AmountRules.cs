using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>No amount is below 0, no minimum is above its maximum, and each has a size that the game can use.</summary>
internal static class AmountRules
{
    // May be below 0: rivals also live in earlier villages than the player's.
    private const string VillageOffset = "villageOffset";

    public static IEnumerable<string> MakeSense(TuningSet tuning) => tuning.Files.SelectMany(Check);

    /// <summary>
    /// Calls divide by some amounts and draw from some lists. With a 0 or an empty list, they fail for everybody, or a prize never comes.
    /// </summary>
    public static IEnumerable<string> AreThere(TuningSet tuning)
    {
        var server = tuning["server"];
        TuningEntry[] amounts =
        [
            tuning["init"]["maxEnergy"],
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

    /// <summary>The game has room for three shields and three pits only. A village's fourth pit is the racoon's.</summary>
    public static IEnumerable<string> FindRoom(TuningSet tuning)
    {
        var server = tuning["server"];
        (TuningEntry Amount, int Most)[] limits = [(server["spin"]["shieldCap"], 3), (server["raid"]["digs"], 3)];
        return limits.Where(static limit => limit.Amount.Number > limit.Most)
            .Select(static limit => $"{limit.Amount} is {limit.Amount.Number}, but the game has room for {limit.Most}.");
    }

    /// <summary>A chance is a part of 1, not of 100, and a duel counts milliseconds, not seconds.</summary>
    public static IEnumerable<string> CountInTheirUnits(TuningSet tuning)
    {
        var (server, duel) = (tuning["server"], tuning["duel"]);
        TuningEntry[] features = [server["spin"], server["attack"], server["raid"]], times = [duel["roundTime"], duel["sessionTime"]];
        var chances = features.SelectMany(static feature => feature.Members.Values)
            .Where(static amount => amount.Place.Contains("Chance", StringComparison.Ordinal));
        return
        [
            .. chances.Where(static chance => chance.Fraction > 1).Select(static chance => $"{chance} is more than 1, which is always."),
            .. times.Where(static time => time.Number < 1000).Select(static time => $"{time} is less than 1000 milliseconds."),
        ];
    }

    private static IEnumerable<string> Check(TuningEntry entry) => entry.Value.ValueKind switch
    {
        JsonValueKind.Number when entry.Fraction < 0 && !entry.Place.EndsWith(VillageOffset, StringComparison.Ordinal) =>
            [$"{entry} is below 0."],
        JsonValueKind.Null => [$"{entry} is empty."],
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
