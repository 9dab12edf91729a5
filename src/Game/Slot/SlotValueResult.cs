using System.Globalization;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot;

/// <summary>What a spin has brought: the outcome that its three symbols make, if any, and the amounts that the server pays.</summary>
public sealed record SlotValueResult(
    SlotType? MatchValue,
    IReadOnlyList<SlotType> Values,
    long CoinsToAdd,
    int EnergyToAdd,
    int ReturnedEnergyFromTowerPrice,
    int ShieldToAdd,
    bool ShowCampaignNotEnoughCities)
{
    /// <summary>The reels whose symbols make the outcome, from the left.</summary>
    public IEnumerable<int> WinningReels => Enumerable.Range(0, Values.Count).Where(reel => MatchValue switch
    {
        null => false,
        SlotType.SingleCoin or SlotType.DoubleCoins => Values[reel] == SlotType.Coins,
        SlotType.SingleChest or SlotType.DoubleChest => Values[reel] == SlotType.Chest,
        _ => true,
    });

    public static SlotValueResult From(SlotMachineTurnParameters turn)
    {
        SlotType[] values = [turn.leftTarget, turn.middleTarget, turn.rightTarget];
        return new(
            Match(values), values,
            turn.coins, turn.energy, turn.returnedEnergyFromTowerPrice, turn.shield, turn.showCampaignNotEnoughCities);
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"coinsToAdd: {CoinsToAdd}, energyToAdd = {EnergyToAdd}, shieldToAdd = {ShieldToAdd}");

    // A pair counts before a single symbol, and coins before chests.
    private static SlotType? Match(SlotType[] values)
    {
        int Count(SlotType type) => values.Count(value => value == type);
        return (Count(SlotType.Coins), Count(SlotType.Chest)) switch
        {
            _ when Count(values[0]) == values.Length => values[0],
            (2, _) => SlotType.DoubleCoins,
            (_, 2) => SlotType.DoubleChest,
            (1, _) => SlotType.SingleCoin,
            (_, 1) => SlotType.SingleChest,
            _ => null,
        };
    }
}
