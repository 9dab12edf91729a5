using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.ScreenButtons;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot;

/// <summary>The machine itself, with everything that is fixed to it.</summary>
public sealed class SlotGameSkin : Node
{
    private static readonly ButtonStyle SpinStyle = new(Pictures.SlotSpin, Pictures.SlotSpinPressed, Pictures.SlotSpin) { Sinks = 10, Font = Fonts.Spin };
    private static readonly ButtonStyle BetStyle = new(Pictures.SlotBet, Pictures.SlotBetPressed, Pictures.SlotBet) { Sinks = 7 };
    private static readonly FontStyle TitleStyle = Fonts.Spin with { Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    public SlotGameSkin()
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            .. Columns(column => new Picture(Pictures.SlotReel) { Place = WindowOf(column) }),
            new Picture(Pictures.SlotPayLine) { Place = (90, 746, 900, 200) },
            .. Glows,
            .. Reels,
            .. Columns(column => new Picture(Pictures.SlotReelShade) { Place = WindowOf(column) }),
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
            new Picture(Pictures.SlotPointer) { Place = (20, 788, 100, 118) },
            new Picture(Pictures.SlotPointer) { Place = (960, 788, 100, 118), Rotation = 180 },
            CurrentWinCoins,
            EnergyFill,
            EnergyText,
            EnergyTimer,
            WinningDummySpineController,
            EnemyPlayerViewController,
            Spin,
            Bet,
            AdsButton,
            CollectionsButton,
        ];
        Bet.Face.Add(BetText);
        Bet.Face.Add(new Label(Texts.SlotBetCaption) { Font = Fonts.Caption, Place = (40, 40, 160, 40) });
    }

    public IReadOnlyList<SlotReel> Reels { get; } = Columns(column => new SlotReel(column * 4) { Place = WindowOf(column) });

    /// <summary>The light behind the symbols that have won.</summary>
    public IReadOnlyList<Picture> Glows { get; } =
        Columns(column => new Spinner(Pictures.SymbolGlow) { Place = (56 + (304 * column), 666, 360, 360), DegreesPerSecond = 20, Visible = false });

    /// <summary>The title plate: what was won, or what comes now.</summary>
    public Label CurrentWinCoins { get; } = new("") { Font = TitleStyle, FontSize = 54, Place = (250, 474, 580, 66) };

    public Picture EnergyFill { get; } = new(Pictures.BarFillEnergy) { Place = (126, 1198, 828, 46) };

    public Label EnergyText { get; } = new("") { Font = Fonts.Counter, FontSize = 42, Place = (390, 1194, 300, 54) };

    public EnergyTimer EnergyTimer { get; } = new() { Place = (730, 1194, 220, 54) };

    /// <summary>Sleeps on the machine while there is no energy.</summary>
    public WinningDummySpineController WinningDummySpineController { get; } = new();

    public SlotEnemyPlayerViewController EnemyPlayerViewController { get; } = new();

    public Button Spin { get; } = new(SpinStyle, Texts.SlotSpin) { Place = (290, 1330, 500, 283) };

    public Button Bet { get; } = new(BetStyle) { Place = (24, 1376, 240, 190) };

    public Label BetText { get; } = new("") { Font = Fonts.MainButton, Place = (40, 78, 160, 76) };

    public AdsButtonController AdsButton { get; } = new();

    public CollectionsButtonController CollectionsButton { get; } = new();

    private static Place WindowOf(int column) => (90 + (304 * column), 566, 292, 560);

    private static T[] Columns<T>(Func<int, T> create) => [.. Enumerable.Range(0, 3).Select(create)];
}
