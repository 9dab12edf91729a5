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

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"coinsToAdd: {CoinsToAdd}, energyToAdd = {EnergyToAdd}, shieldToAdd = {ShieldToAdd}");
}
