using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.SpinButton;

namespace HoardQuest.Game.Slot;

/// <summary>The slot machine as the player sees it.</summary>
public sealed class SlotGameView : Node
{
    private readonly Node _coinCounter = new() { Place = (142, 23, 84, 84) };
    private readonly Node _shieldIndicator = new() { Place = (892, 22, 84, 84) };

    public SlotGameView()
    {
        Anchor = Anchor.Stretch;
        Effects = new OutcomeEffects(SlotGameSkin.EnergyFill, () => _coinCounter, () => _shieldIndicator);
        Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            SlotGameSkin,
            JoinDuel,
            _coinCounter,
            _shieldIndicator,
            Effects,
        ];
    }

    public SlotGameSkin SlotGameSkin { get; } = new();

    /// <summary>What is seen of each outcome.</summary>
    public OutcomeEffects Effects { get; }

    public DuelButtonController JoinDuel { get; } = new();

    public SlotContainerController ContainerController => SlotGameSkin.ContainerController;

    public SpinButtonViewController SpinButtonViewController => SlotGameSkin.SpinButtonViewController;

    public BetButton ButtonRateIncrease => SlotGameSkin.ButtonRateIncrease;

    public Node BetInfoContainer => SlotGameSkin.BetInfoContainer;

    public Label CurrentWinCoins => SlotGameSkin.CurrentWinCoins;
}
