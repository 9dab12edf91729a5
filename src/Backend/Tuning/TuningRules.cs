using System.Text.Json;

namespace HoardQuest.Backend.Tuning;

/// <summary>What must hold between the tuning files, or players would meet a village, prize or card that isn't there.</summary>
internal static class TuningRules
{
    /// <summary>Gives a sentence for every broken rule, naming the file and the entry.</summary>
    public static IEnumerable<string> Check(IReadOnlyDictionary<string, JsonElement> files)
    {
        TuningSet tuning = new(files);
        Func<TuningSet, IEnumerable<string>>[] rules =
        [
            VillageRules.EveryVillageIsCovered, VillageRules.RowsAreComplete, VillageRules.CitiesLeadOn,
            IdRules.AreUnique, IdRules.Exist,
            AmountRules.MakeSense, AmountRules.AreThere, AmountRules.FindRoom, AmountRules.CountInTheirUnits,
            EventRules.LastAsLongAsTheyShow, EventRules.HaveAnEffect,
            ChanceRules.AddUp, ChanceRules.ChestsFindTheirCards,
            PromiseRules.AreKept,
            ShopRules.ChestsAreToldApart, ShopRules.DiscountsAreTrue,
        ];
        return rules.SelectMany(rule => Complaints(rule, tuning)).Distinct();
    }

    // An entry of the wrong shape ends its rule; the others still have their say.
    private static List<string> Complaints(Func<TuningSet, IEnumerable<string>> rule, TuningSet tuning)
    {
        List<string> complaints = [];
        try
        {
            complaints.AddRange(rule(tuning));
        }
        catch (TuningException error)
        {
            complaints.Add(error.Message);
        }

        return complaints;
    }
}

/// <summary>The files under check, by name.</summary>
internal sealed class TuningSet(IReadOnlyDictionary<string, JsonElement> files)
{
    public IEnumerable<TuningEntry> Files => files.Keys.Select(name => this[name]);

    public TuningEntry this[string name] => new(name + ".json", files[name]);
}
