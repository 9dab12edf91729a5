using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Hud;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.SpinButton;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>The screen of the slot machine. What only shows the state of the player or of the machine follows it by itself.</summary>
public sealed class SlotGameView : Node
{
    private const long GroupedFrom = 10_000;

    [Inject] private readonly ISlotGameModel _machine = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject(Optional = true)] private readonly RaidEnemyModel? _victim;
    private PlayerPanel? _panel;

    public SlotGameView()
    {
        Anchor = Anchor.Stretch;
        Effects = new OutcomeEffects(SlotGameSkin, () => Panel?.Coins ?? this, () => Panel?.Shields.LastShield ?? this);
        Children = [new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch }, SlotGameSkin, JoinDuel, Effects];
    }

    public SlotGameSkin SlotGameSkin { get; } = new();

    /// <summary>What is seen of each outcome.</summary>
    public OutcomeEffects Effects { get; }

    public DuelButtonController JoinDuel { get; } = new();

    public SlotContainerController ContainerController => SlotGameSkin.ContainerController;

    public Label CurrentWinCoins => SlotGameSkin.CurrentWinCoins;

    public SpinButtonViewController SpinButtonViewController => SlotGameSkin.SpinButtonViewController;

    public BetButton ButtonRateIncrease => SlotGameSkin.ButtonRateIncrease;

    public Node BetInfoContainer => SlotGameSkin.BetInfoContainer;

    // It hangs above all screens and comes after them.
    private PlayerPanel? Panel => _panel ??= _stage.Find<PlayerPanel>();

    protected override void Created()
    {
        Container!.Create<ScreenButtonActions>(this);
        _machine.CurrentSlotWinCoins.Where(static coins => coins > 0).Subscribe(ShowWin).AddTo(Lifetime);
        _machine.CurrentRate.Subscribe(rate => SlotGameSkin.EnemyPlayerViewController.SetWinFactor(rate.BetValue)).AddTo(Lifetime);
        _machine.SlotGameResultFinishedSpin.Subscribe(SlotGameSkin.WinGlows.Show).AddTo(Lifetime);
        _machine.SpinIsRoll.Where(static rolls => rolls).Subscribe(_ => Clear()).AddTo(Lifetime);
        if (_victim is { } victim)
        {
            Observable.Merge(victim.Coin.AsUnitObservable(), victim.Icon.AsUnitObservable(), victim.Name.AsUnitObservable())
                .Subscribe(_ => SlotGameSkin.EnemyPlayerViewController.SetEnemyPlayerData(victim.Name.Value, victim.Icon.Value, victim.Coin.Value))
                .AddTo(Lifetime);
        }
    }

    private void ShowWin(long coins) =>
        CurrentWinCoins.SetKey(Texts.EmptyTextFieldWithOneParam, StringFormatHelper.ConvertValueToThousedFormat(coins, GroupedFrom));

    private void Clear()
    {
        CurrentWinCoins.Text = "";
        SlotGameSkin.WinGlows.Hide();
        Effects.CoinWinEffect.StepAside();
    }
}
