/*
 * Holds the starting values and client switches as one settings block, which is identified by its
 * static Name. Values are set only during initialization, and nothing here checks their ranges or
 * how they relate.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>What a new player gets, and switches of the client.</summary>
public sealed record InitialSettings : ISettings
{
    public static string Name => "init";

    /// <summary>
    /// Numbers have no fallback: one that is left out is 0, which can't be told from a 0 that was
    /// set on purpose.
    /// </summary>
    public int maxEnergy { get; init; }
    public long energyRecover { get; init; }
    public long facebookConnectCoins { get; init; }
    public long facebookConnectEnergy { get; init; }

    /// <summary>For each friend who begins to play after an invitation.</summary>
    public long facebookInviteCoins { get; init; }
    public long facebookInviteEnergy { get; init; }

    public long coins { get; init; }
    public long energy { get; init; }
    public long rating { get; init; }
    public long petExpBooster { get; init; }
    public long food { get; init; }
    public long clientTestVersion { get; init; }
    public int maxSecondsForGameStartLoader { get; init; }
    public bool carelaneEnabled { get; init; }
    public bool carelaneFaqEnabled { get; init; }

    /// <summary>Text keys; without any the built-in hints are shown.</summary>
    public IReadOnlyList<string> hintsList { get; init => field = value ?? []; } = [];

    /// <summary>
    /// These switches are false unless set, so leaving one out is the same as turning it off.
    /// </summary>
    public bool chestMayBeOpen { get; init; }
    public bool taxMayBeCreate { get; init; }
    public bool taxMayBeCollect { get; init; }
    public bool riotMayBeCreate { get; init; }
    public bool riotAlreadyBe { get; init; }
    public bool cityIsComplete { get; init; }
    /// <summary>
    /// The lower and upper level are independent values; nothing here keeps the first from
    /// exceeding the second.
    /// </summary>
    public int rateUsMinLevel { get; init; }
    public int rateUsMaxLevel { get; init; }
    public long rateUsCoinReward { get; init; }
    public long rateUsEnergyReward { get; init; }
    public int rateUsRaidBetMultiplierToShow { get; init; }
}
