/*
 * Lays out the slot machine: reels, frame, energy bar, title and buttons. The constructor puts
 * them all into Children, and properties expose those that other code has to reach. Some nodes are
 * shared with their neighbours, such as EnergyBar, which its marker, value and timer follow.
 * DimWaysOut and DimBet fade buttons through Dim when they can't be used.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Icons;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.SpinButton;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot;

/// <summary>The machine itself, with everything that is fixed to it.</summary>
public sealed class SlotGameSkin : Node
{
    /// <summary>
    /// The opacity of a dimmed button; a usable one goes back to 1.
    /// </summary>
    private const float ShutAlpha = 0.4f;
    private const float DimTime = 0.3f;

    private static readonly FontStyle TitleStyle =
        Fonts.Spin with { Color = new Color(0xFF, 0xF7, 0xC2), BottomColor = new Color(0xFF, 0xC7, 0x2E) };

    /// <summary>
    /// Injected, so it can't be used in the constructor; only DimWaysOut needs it.
    /// </summary>
    [Inject] private readonly Stage _stage = null!;

    public SlotGameSkin()
    {
        Anchor = Anchor.Stretch;
        // Needs ContainerController, which a property initialiser couldn't refer to, and has to be
        // set before Children lists it.
        WinGlows = new WinGlows(ContainerController);
        // The order matters: the reel pictures and glows come before the symbols in
        // ContainerController, while the shades and the frame come after them. EventProgress is
        // split for the same reason, with its Hooks following the frame.
        Children =
        [
            Corgi,
            .. Columns(static column => new Picture(Pictures.SlotReel) { Place = SlotContainerController.WindowOf(column) }),
            new Picture(Pictures.SlotPayLine) { Place = (90, 746, 900, 200) },
            WinGlows,
            ContainerController,
            .. Columns(static column => new Picture(Pictures.SlotReelShade) { Place = SlotContainerController.WindowOf(column) }),
            ReelShade,
            new SpinLight { Place = (160, 1272, 760, 480) },
            EventProgress,
            new Picture(Pictures.SlotFrame) { Place = (0, 330, 1080, 960) },
            EventProgress.Hooks,
            new Picture(Pictures.SlotPointer) { Place = (20, 788, 100, 118) },
            new Picture(Pictures.SlotPointer) { Place = (960, 788, 100, 118), Rotation = 180 },
            new TitleLights(CurrentWinCoins) { Place = (250, 474, 580, 66) },
            CurrentWinCoins,
            EnergyBar,
            new EnergyMarker(EnergyBar) { Place = (690, 1142, 92, 105) },
            new EnergyValue { Progress = EnergyBar, Place = (390, 1194, 300, 54) },
            new EnergyTimer { Bar = EnergyBar, Place = (430, 1194, 220, 54) },
            new WinningDummySpineController(),
            EnemyPlayerViewController,
            new LiveIcons { EventsChanged = Corgi.MakeRoom },
            SpinButtonViewController,
            ButtonRateIncrease,
            BetInfoContainer,
            new Picture(Pictures.HudFoot) { Place = (0, 1712, 1080, 232) },
            AdsButton,
            CollectionsButton,
            new PetButton(),
            VillageButton,
        ];
    }

    public SlotContainerController ContainerController { get; } = new();

    public WinGlows WinGlows { get; }

    public CabinetCorgi Corgi { get; } = new() { Place = (84, 236, 216, 240) };

    /// <summary>
    /// Its middle is at 560 + 572 / 2 = 846, the same height as the middle of the pay line at 746 +
    /// 200 / 2. With 84 on the left and 1080 - 996 = 84 on the right, it is centred.
    /// </summary>
    public ReelShade ReelShade { get; } = new() { Place = (84, 560, 912, 572) };

    /// <summary>The title plate: what was won, or what comes now.</summary>
    public Label CurrentWinCoins { get; } = new("") { Font = TitleStyle, FontSize = 54, Place = (250, 474, 580, 66) };

    /// <summary>
    /// One instance for the tray and for the marker, value and timer that are given it in the
    /// constructor, so they refer to the same bar.
    /// </summary>
    public Picture EnergyBar { get; } = new(Pictures.BarFillEnergy) { Place = (152, 1198, 776, 46) };

    /// <summary>Hangs below the energy tray while an event runs.</summary>
    public ViewControllerEventProgress EventProgress { get; } = new();

    public SlotEnemyPlayerViewController EnemyPlayerViewController { get; } = new();

    /// <summary>
    /// Centred on a width of 1080: 290 + 500 = 790 leaves 290 on the right.
    /// </summary>
    public SpinButtonViewController SpinButtonViewController { get; } = new() { Place = (290, 1370, 500, 283) };

    public BetButton ButtonRateIncrease { get; } = new() { Place = (24, 1416, 240, 190) };

    /// <summary>Where the new bet is explained for a moment.</summary>
    public Node BetInfoContainer { get; } = new() { Place = (10, 1290, 350, 120) };

    public AdsButtonController AdsButton { get; } = new();

    public CollectionsButtonController CollectionsButton { get; } = new();

    public VillageButton VillageButton { get; } = new();

    /// <summary>Dims the buttons and icons that lead elsewhere, and the menu's handle, while none of them can be used.</summary>
    public void DimWaysOut(bool areShut)
    {
        // Searched anew on each call, so buttons added since the last one are found as well. The
        // duel door and the menu aren't inside this node, which is why the whole stage is searched
        // for them.
        Node[] ways =
            [.. FindAll<RoundButton>(), .. FindAll<LiveIcons>(), .. _stage.FindAll<DuelDoor>(), .. _stage.FindAll<MenuViewController>()];
        foreach (var way in ways)
        {
            Dim(way, areShut);
        }
    }

    /// <summary>Dims the bet button while it can't be used, and hides its animation.</summary>
    public void DimBet(bool isShut)
    {
        Dim(ButtonRateIncrease, isShut);
        // The animation disappears or returns at once, while the button itself takes 0.3 to fade.
        ButtonRateIncrease.RateIncreaseButtonAnimation.Visible = !isShut;
    }

    /// <summary>
    /// Sets the goal of the fade, not a step, so calling it again with the same value doesn't dim
    /// further.
    /// </summary>
    private static void Dim(Node button, bool isShut) => button.FadeTo(isShut ? ShutAlpha : 1, DimTime).OwnedBy(button);

    /// <summary>
    /// Calls create with 0, 1 and 2, so each column gets a node of its own. The two uses in the
    /// constructor must agree with the number of reels.
    /// </summary>
    private static T[] Columns<T>(Func<int, T> create) => [.. Enumerable.Range(0, 3).Select(create)];
}
