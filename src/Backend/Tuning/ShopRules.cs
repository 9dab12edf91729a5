namespace HoardQuest.Backend.Tuning;

/// <summary>Whoever buys something gets it.</summary>
internal static class ShopRules
{
    private static readonly string[] Chests = ["WoodenChest", "SilverChest", "GoldenChest"];

    /// <summary>The game opens one chest of a reward, and the server tells by its price which one is bought.</summary>
    public static IEnumerable<string> ChestsAreToldApart(TuningSet tuning)
    {
        foreach (TuningEntry reward in tuning["rewards"]["resourceRewards"].Items)
        {
            if (Chests.Contains(reward["ResourceType"].Text) && reward["Amount"].Number != 1)
            {
                yield return $"{reward["Amount"]} must be 1: chests come singly.";
            }
        }

        foreach (TuningEntry level in tuning["dynamicIapSettings"]["shopSettings"]["chests"].Items)
        {
            if (level.Members.Values.Select(static chest => chest["value"].Number).Distinct().Count() < level.Members.Count)
            {
                yield return $"{level}: two chests have the same price.";
            }
        }
    }
}
