/*
 * Holds one threshold per mechanic in a settings block found by its static Name.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>The village level, counted from 0, that opens each mechanic.</summary>
public sealed record MechanicsUnlockSettings : ISettings
{
    public static string Name => "mechanicsUnlockSettings";

    /// <summary>
    /// A threshold left out is 0, which is the first village level, not "never".
    /// </summary>
    public int unlockBetXNecessaryLevel { get; init; }
    public int unlockWheelNecessaryLevel { get; init; }
    public int unlockCardCollectionsNecessaryLevel { get; init; }
    public int unlockPetCollectionsNecessaryLevel { get; init; }
    public int unlockChestsInShopNecessaryLevel { get; init; }
}
