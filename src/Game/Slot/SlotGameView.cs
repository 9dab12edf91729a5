using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.ScreenButtons;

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

    public IReadOnlyList<SlotReel> Reels => SlotGameSkin.Reels;

    public IReadOnlyList<Picture> Glows => SlotGameSkin.Glows;

    public Label Banner => SlotGameSkin.CurrentWinCoins;

    public Picture EnergyFill => SlotGameSkin.EnergyFill;

    public Label EnergyText => SlotGameSkin.EnergyText;

    public Button Spin => SlotGameSkin.Spin;

    public Button Bet => SlotGameSkin.Bet;

    public Label BetText => SlotGameSkin.BetText;
}
