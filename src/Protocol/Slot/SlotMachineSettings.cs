/*
 * Holds the settings document "slot": energy bounds, ranges of coins for each outcome, and
 * weights, all kept as read and without checks. Members are matched by name, so their order here
 * is free, but renaming one cuts it off from its stored amount, and it stays 0.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>How the reels fall and what they pay.</summary>
public sealed record SlotMachineSettings : ISettings
{
    public static string Name => "slot";

    public long freeEnergyLimit { get; init; }
    public int numSpinsForAutospinEnabled { get; init; }
    public int debugSpinsLimit { get; init; }
    public int energyMax { get; init; }
    public int energyMin { get; init; }
    /// <summary>
    /// Min and Max are not compared here: a document with a Min of 50 and no Max gives 50 and 0.
    /// </summary>
    public int singleCoinMoneyMin { get; init; }
    public int singleCoinMoneyMax { get; init; }
    public int doubleCoinMoneyMin { get; init; }
    public int doubleCoinMoneyMax { get; init; }
    public int tripleCoinMoneyMin { get; init; }
    public int tripleCoinMoneyMax { get; init; }
    public int singleChestMoneyMin { get; init; }
    public int singleChestMoneyMax { get; init; }
    public int doubleChestMoneyMin { get; init; }
    public int doubleChestMoneyMax { get; init; }
    public int tripleChestMoneyMin { get; init; }
    public int tripleChestMoneyMax { get; init; }
    /// <summary>
    /// Has no counterpart in SlotType; conversely, Duel, FakeAttack and FakeRaid have no weight
    /// here.
    /// </summary>
    public int nothingWeight { get; init; }
    public int doubleChestWeight { get; init; }
    public int singleChestWeight { get; init; }
    public int doubleCoinWeight { get; init; }
    public int singleCoinWeight { get; init; }
    public int bonusWeight { get; init; }
    public int energyWeight { get; init; }
    public int chestWeight { get; init; }
    public int coinsWeight { get; init; }
    public int campaignWeight { get; init; }
    public int raidWeight { get; init; }
    public int defenceWeight { get; init; }
    public int attackWeight { get; init; }
}
