using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Slot;

/// <summary>Chooses three symbols from which the game reads the outcome that was booked.</summary>
internal static class Reels
{
    // Two of these beside another symbol, or three different ones, win nothing by themselves.
    private static readonly SlotType[] Blanks = [SlotType.Attack, SlotType.Defence, SlotType.Raid, SlotType.Campaign, SlotType.Energy];

    public static SlotType[] Show(SlotType? outcome, Random random)
    {
        var symbols = outcome switch
        {
            null => DrawBlanks(random),
            SlotType.SingleCoin => [SlotType.Coins, Blank(random), Blank(random)],
            SlotType.SingleChest => [SlotType.Chest, Blank(random), Blank(random)],
            SlotType.DoubleCoins => [SlotType.Coins, SlotType.Coins, Blank(random)],
            SlotType.DoubleChest => [SlotType.Chest, SlotType.Chest, Blank(random)],
            { } symbol => [symbol, symbol, symbol],
        };
        random.Shuffle(symbols);
        return symbols;
    }

    private static SlotType[] DrawBlanks(Random random)
    {
        var first = Blank(random);
        return [first, Blank(random), random.GetItems(Blanks.Where(symbol => symbol != first).ToArray(), 1)[0]];
    }

    private static SlotType Blank(Random random) => Blanks[random.Next(Blanks.Length)];
}
