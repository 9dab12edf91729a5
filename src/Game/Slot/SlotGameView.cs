using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.SpinButton;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine as the player sees it.</summary>
public sealed class SlotGameView : Node
{
    public SlotGameView()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            .. Columns(column => new Picture(Pictures.SlotReel) { Place = SlotContainerController.WindowOf(column) }),
            new Picture(Pictures.SlotPayLine) { Place = (90, 746, 900, 200) },
            .. Glows,
            ContainerController,
            .. Columns(column => new Picture(Pictures.SlotReelShade) { Place = SlotContainerController.WindowOf(column) }),
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
            new Picture(Pictures.SlotPointer) { Place = (20, 788, 100, 118) },
            new Picture(Pictures.SlotPointer) { Place = (960, 788, 100, 118), Rotation = 180 },
            CurrentWinCoins,
            EnergyFill,
            EnergyText,
            SpinButtonViewController,
            ButtonRateIncrease,
            BetInfoContainer,
        ];
    }

    public SlotContainerController ContainerController { get; } = new();

    /// <summary>The light behind the symbols that have won.</summary>
    public IReadOnlyList<Picture> Glows { get; } =
        Columns(column => new Picture(Pictures.SymbolGlow) { Place = (56 + (304 * column), 666, 360, 360), Visible = false });

    /// <summary>What was won, or what the outcome is called.</summary>
    public Label CurrentWinCoins { get; } = new("") { Font = Fonts.Title, FontSize = 54, Place = (250, 474, 580, 66) };

    public Picture EnergyFill { get; } = new(Pictures.BarFillEnergy) { Place = (126, 1198, 828, 46) };

    public Label EnergyText { get; } = new("") { Font = Fonts.Counter, Place = (126, 1194, 828, 54) };

    public SpinButtonViewController SpinButtonViewController { get; } = new() { Place = (290, 1330, 500, 283) };

    public BetButton ButtonRateIncrease { get; } = new() { Place = (24, 1376, 240, 190) };

    /// <summary>Where the new bet is explained for a moment.</summary>
    public Node BetInfoContainer { get; } = new() { Place = (20, 1250, 420, 120) };

    private static T[] Columns<T>(Func<int, T> create) => [.. Enumerable.Range(0, 3).Select(create)];
}
