namespace HoardQuest.Protocol.App;

/// <summary>The settings document "mechanicsUnlockSettings": the village level, counted from 0, that opens each mechanic.</summary>
public sealed record MechanicsUnlockSettings
{
    public int unlockBetXNecessaryLevel { get; init; }
    public int unlockWheelNecessaryLevel { get; init; }
    public int unlockCardCollectionsNecessaryLevel { get; init; }
    public int unlockPetCollectionsNecessaryLevel { get; init; }
    public int unlockChestsInShopNecessaryLevel { get; init; }
}
