using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>The three reels in their windows.</summary>
public sealed class SlotContainerController : Node
{
    // No two reels run alike, and symbols that look alike lie far apart.
    private static readonly SlotType[][] Strips =
    [
        [
            SlotType.Energy, SlotType.Chest, SlotType.Attack, SlotType.Defence, SlotType.Coins, SlotType.Raid,
            SlotType.Duel, SlotType.FakeAttack, SlotType.Campaign, SlotType.Bonus, SlotType.FakeRaid,
        ],
        [
            SlotType.Coins, SlotType.Raid, SlotType.Energy, SlotType.FakeAttack, SlotType.Chest, SlotType.Campaign,
            SlotType.FakeRaid, SlotType.Defence, SlotType.Bonus, SlotType.Attack, SlotType.Duel,
        ],
        [
            SlotType.Chest, SlotType.Campaign, SlotType.Raid, SlotType.Bonus, SlotType.Attack, SlotType.Duel,
            SlotType.Coins, SlotType.FakeRaid, SlotType.Energy, SlotType.FakeAttack, SlotType.Defence,
        ],
    ];

    public SlotContainerController()
    {
        Anchor = Anchor.Stretch;
        Children = [.. ListContainerControllers.Select(reel => reel.View), .. ListContainerControllers];
    }

    /// <summary>Left, middle and right.</summary>
    public IReadOnlyList<SlotListContainerController> ListContainerControllers { get; } =
    [
        .. Strips.Select((strip, column) => new SlotListContainerController(new SlotListContainerView(strip) { Place = WindowOf(column) })),
    ];

    /// <summary>The rectangle of a reel on the screen.</summary>
    public static Place WindowOf(int column) => (90 + (304 * column), 566, 292, 560);
}
