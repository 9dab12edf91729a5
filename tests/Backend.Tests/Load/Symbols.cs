/*
 * Sorts the three targets of a turn into one outcome, or null if no case fits.
 */
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Tests.Load;

/// <summary>Reads an outcome from the reels by the rules of the game's slot machine.</summary>
internal static class Symbols
{
    public static SlotType? Read(SlotMachineTurnParameters turn)
    {
        SlotType[] reels = [turn.leftTarget, turn.middleTarget, turn.rightTarget];
        SlotType[] pair = [.. reels.GroupBy(symbol => symbol).Where(group => group.Count() == 2).Select(group => group.Key)];
        // The first match wins, so pairs must stand before singles: Coins, Chest, Chest gives
        // DoubleChest, although the row for a single coin would fit too.
        return reels switch
        {
            _ when reels.Distinct().Count() == 1 => reels[0],
            _ when pair is [SlotType.Coins] => SlotType.DoubleCoins,
            _ when pair is [SlotType.Chest] => SlotType.DoubleChest,
            _ when reels.Contains(SlotType.Coins) => SlotType.SingleCoin,
            _ when reels.Contains(SlotType.Chest) => SlotType.SingleChest,
            _ => null,
        };
    }
}
