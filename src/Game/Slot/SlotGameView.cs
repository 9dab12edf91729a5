/*
 * Puts the backdrop, the machine and the effects together, and keeps them in step with the model.
 * Created subscribes to wins, bets, finished spins and rolling reels, with subscriptions that last
 * for the view's Lifetime. It only reads the model; spins are run by the controller, which reaches
 * the parts through the properties here.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Village.Visits;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>The screen of the slot machine. Parts that only show the state of the player or the machine follow it by themselves.</summary>
public sealed class SlotGameView : Node
{
    // A sum with fewer digits is read at a glance also without separators.
    private const long FirstGrouped = 10_000;

    [Inject] private readonly ISlotGameModel _machine = null!;
    [Inject] private readonly Stage _stage = null!;
    /// <summary>
    /// Both may be unbound: then no victim is followed, and the backdrop takes village level 0.
    /// </summary>
    [Inject(Optional = true)] private readonly RaidEnemyModel? _victim;
    [Inject(Optional = true)] private readonly IVillageModel? _village;
    private PlayerPanel? _panel;
    /// <summary>
    /// Hangs in the player's panel and not below this view, so Destroyed has to remove it
    /// separately.
    /// </summary>
    private Node? _flightsOverPanel;

    public SlotGameView()
    {
        Anchor = Anchor.Stretch;
        // The panel is looked up when first asked for, not here, because FindPanel uses Effects,
        // which isn't set until this constructor call returns. A panel that was found is kept;
        // after a null the next call searches again.
        Effects = new OutcomeEffects(SlotGameSkin, () => _panel ??= FindPanel());
        Children = [Backdrop, SlotGameSkin, Effects, CoinsSystem];
    }

    public SlotBackdrop Backdrop { get; } = new();

    public SlotGameSkin SlotGameSkin { get; } = new();

    /// <summary>What is seen of each outcome.</summary>
    public OutcomeEffects Effects { get; }

    /// <summary>Coins that gush out when a reward is handed over on this screen.</summary>
    public CoinsSystem CoinsSystem { get; } = new();

    /// <summary>
    /// Null until Created has run.
    /// </summary>
    public DuelDoor JoinDuel { get; private set; } = null!;

    public SlotContainerController ContainerController => SlotGameSkin.ContainerController;

    public Label CurrentWinCoins => SlotGameSkin.CurrentWinCoins;

    public SpinButtonViewController SpinButtonViewController => SlotGameSkin.SpinButtonViewController;

    public BetButton ButtonRateIncrease => SlotGameSkin.ButtonRateIncrease;

    public Node BetInfoContainer => SlotGameSkin.BetInfoContainer;

    protected override void Created()
    {
        Container!.Rebind(CoinsSystem);
        // Index 2 puts the door between SlotGameSkin at 1 and Effects, which moves to 3, so a
        // change to the order of Children has to change this number too.
        JoinDuel = Insert(2, Container.Resolve<DuelDoor>());
        Container.Create<ScreenButtonActions>(this);
        Container.Create<ScreenButtonNews>(this);
        Backdrop.VillageLevel = _village?.Level ?? 0;
        // A subscription first gets the value the property already holds. Skip(1) drops it, so a
        // rebuilt screen doesn't show an old win again, and a reset to 0 isn't shown as a win.
        _machine.CurrentSlotWinCoins.Skip(1).Where(static coins => coins > 0).Subscribe(ShowWin).AddTo(Lifetime);
        // Here the first value is wanted, as the current bet has to be applied from the start.
        _machine.CurrentRate.Subscribe(rate => SlotGameSkin.EnemyPlayerViewController.SetWinFactor(rate.BetValue)).AddTo(Lifetime);

        // The previous win can be read until the reels have stopped again.
        _machine.SlotGameResultFinishedSpin.Subscribe(_ => CurrentWinCoins.Text = "").AddTo(Lifetime);
        _machine.SlotGameResultFinishedSpin.Subscribe(SlotGameSkin.WinGlows.Show).AddTo(Lifetime);
        _machine.SlotGameResultFinishedSpin.Subscribe(SlotGameSkin.Corgi.Watch).AddTo(Lifetime);
        // Reacts to the start of a roll only; the false at its end must not wipe the glows of the
        // result.
        _machine.SpinIsRoll.Where(static rolls => rolls).Subscribe(_ => Clear()).AddTo(Lifetime);
        if (_victim is { } victim)
        {
            // A change to any of the three passes on all three, since the panel is set as a whole.
            Observable.Merge(victim.Coin.AsUnitObservable(), victim.Icon.AsUnitObservable(), victim.Name.AsUnitObservable())
                .Subscribe(_ =>
                    SlotGameSkin.EnemyPlayerViewController.SetEnemyPlayerData(victim.Name.Value, victim.Icon.Value, victim.Coin.Value))
                .AddTo(Lifetime);
        }
    }

    protected override void Destroyed() => _flightsOverPanel?.Destroy();

    private PlayerPanel? FindPanel()
    {
        var panel = _stage.Find<PlayerPanel>();
        // Without a panel nothing is created, and _flightsOverPanel stays null.
        _flightsOverPanel = panel?.Flights.Add(Effects.CreateFlightsOverPanel());
        return panel;
    }

    private void ShowWin(long coins) => CurrentWinCoins.SetKey(
        Texts.EmptyTextFieldWithOneParam, StringFormatHelper.ConvertValueToThousedFormat(coins, FirstGrouped));

    private void Clear()
    {
        // Removes what the previous outcome left on the reels before the new one can be seen.
        SlotGameSkin.WinGlows.Hide();
        SlotGameSkin.Corgi.Duck();
        SlotGameSkin.ReelShade.Lift();
        Effects.EnergyAnimationViewController.StepAside();

        // In a series, a great win is celebrated while the reels turn again.
        if (!_machine.IsAutoSpinReadOnly.CurrentValue)
        {
            Effects.CoinWinEffect.StepAside();
        }
    }
}
