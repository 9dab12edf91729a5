/*
 * Takes a spin from the bet to its outcome. Init builds the helpers for one view and has to come
 * before any spin. Spin takes the bet, starts the reels and asks the server without blocking; Ask
 * passes the answer to Reply, which gives the reels their targets and the result to that spin's
 * SpinOutcome. The last reel to stop frees the machine in OnRollFinished, and a result published
 * on SlotGameResultFinishedSpin goes to PlayOut, which ends with a check of the energy. SpinIsRoll
 * in the shared model keeps a second spin out while one is rolling.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Outcomes;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;
using static HoardQuest.Game.Slot.SlotGameModel;

namespace HoardQuest.Game.Slot;

/// <summary>Runs the slot machine: takes the bet, lets the server decide, and stops the reels on what it says.</summary>
public class SlotGameController : ISlotGameController, IDisposable
{
    private const string SpinFailed = "Slot game controller: something went wrong = ";
    /// <summary>
    /// Three reels start at 0, 0.3 and 0.6, one after another.
    /// </summary>
    private const float PauseBetweenReels = 0.3f;
    private const float RollTime = 1.5f;

    // Where the reels stop if the server has refused the spin or didn't answer: nothing is won.
    private static readonly SlotMachineTurnParameters NoWin = new()
    {
        leftTarget = SlotType.Attack, middleTarget = SlotType.Attack, rightTarget = SlotType.Energy,
    };

    /// <summary>
    /// Goes 1, 2, 3 as the reels stop, and back to 0 just before the machine is free again.
    /// </summary>
    private readonly AlwaysNotifying<int> _finishedRolls = new(0);
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly SlotGameModel _model = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly FailureWindows _failures = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly EventsOffersBlocker _offersBlocker = null!;
    [Inject] private readonly IGameEventsManager _gameEvents = null!;
    [Inject(Optional = true)] private readonly IPetsController? _pets;
    /// <summary>
    /// Holds what lives as long as one view. Init replaces the whole set; after Dispose it stays
    /// disposed, which Ask and End take as the sign that the screen is gone.
    /// </summary>
    private CompositeDisposable _parts = [];
    /// <summary>
    /// Null until Init, so the methods that forward to it need Init first.
    /// </summary>
    private SpinStarter _starter = null!;
    private EnergyOffers _energyOffers = null!;
    private BonusIcons _bonusIcons = null!;
    /// <summary>
    /// Replaced by each spin that begins. End compares it with the one it was started for, to see
    /// whether a newer spin has taken over.
    /// </summary>
    private SpinOutcome? _outcome;
    /// <summary>
    /// Counts the outcomes whose PlayOut hasn't finished, including the energy windows at their
    /// end. It is no mere flag, since a new outcome can begin while an older one still waits.
    /// </summary>
    private int _spinsToEnd;

    public SlotGameView View { get; private set; } = null!;

    public ReadOnlyReactiveProperty<int> FinishedRolls => _finishedRolls;

    internal IReadOnlyList<SlotListContainerController> Reels => View.ContainerController.ListContainerControllers;

    /// <summary>What the last spin has brought; null until the player may know, and if nothing was won.</summary>
    internal SlotType? Outcome => _outcome?.Outcome;

    // The spin button can still be pressed while the view leaves this screen. No spin may begin then, since its outcome is played out here.
    private bool IsLeft => _container.TryResolve<ICameraMovementController>(out var screens) && screens.HasLeft(ChunksSettings.SlotGame);

    /// <summary>What the three symbols of a spin make, and the amounts that come with it.</summary>
    public static SlotValueResult ToSlotValueResult(SlotMachineTurnParameters turn)
    {
        // The order is left, middle, right, and Announce reads the array by these positions.
        SlotType[] values = [turn.leftTarget, turn.middleTarget, turn.rightTarget];
        return new(
            Match(values), values,
            turn.coins, turn.energy, turn.returnedEnergyFromTowerPrice, turn.shield, turn.showCampaignNotEnoughCities);
    }

    /// <summary>Brings the machine to life, and tells when it can be played.</summary>
    public virtual void Init(SlotGameView view, Action? readyCallback = null)
    {
        _parts.Dispose();
        _parts = [];
        View = view;
        _bonusIcons = _container.Create<BonusIcons>(Reels).AddTo(_parts);
        _turns.HoldWhile(
                _model.SpinIsRoll.CombineLatest(_model.IsWaiting, static (isRolling, waiting) => isRolling || waiting != WaitingType.None))
            .AddTo(_parts);
        _turns.HoldWhile(_model.IsAutoSpin, Turn.Greeting).AddTo(_parts);
        _container.Create<Betting>(this).AddTo(_parts);
        _starter = _container.Create<SpinStarter>(this).AddTo(_parts);
        _energyOffers = _container.Create<EnergyOffers>(view).AddTo(_parts);
        BindOutcomes(_container.Create<OutcomeHandlers>(this));
        // This handler isn't in _parts, so Dispose has to take it off separately.
        _windows.WindowOpenedEvent += ReportWindow;
        if (_container.TryResolve<ITournamentController>(out var leaderboard))
        {
            // When the player opens the ranking, its faces are loaded already.
            leaderboard.Update().Forget();
        }

        ConfigDebug();

        // A rebuild of the screen cuts off an outcome that is being played out, so the next spin no longer waits for it.
        ReleaseWait();
        // Comes last, because the callback may hand this controller to others, who need the
        // helpers above.
        readyCallback?.Invoke();
    }

    public virtual void Dispose()
    {
        _parts.Dispose();
        _windows.WindowOpenedEvent -= ReportWindow;
        _offersBlocker.Deactivate();
        // A spin cut off here still keeps syncing paused. The model outlives this controller, so
        // if SpinIsRoll stayed true, the next controller on the same model would turn down its
        // spins.
        if (_model.SpinIsRoll.Value)
        {
            _sync.RestoreSyncing();
            _model.SpinIsRoll.Value = false;
        }

        GC.SuppressFinalize(this);
    }

    public void SetProcessors(Action? spinProcessor, Action? autoSpinProcessor) =>
        _starter.SetProcessors(spinProcessor, autoSpinProcessor);

    public bool DisableAutospin() => _starter.DisableAutospin();

    public void ForgetPress() => _starter.ForgetPress();

    /// <inheritdoc cref="SpinStarter.DebugSpin"/>
    public void DebugSpin(SlotType slotType) => _starter.DebugSpin(slotType);

    /// <summary>
    /// Of iconTexture only its presence counts: it decides whether an icon is shown, and the
    /// picture itself isn't passed on.
    /// </summary>
    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null) =>
        View.Effects.PlaySmokeEnergyAnimation(energyToAdd, callback, withIcon: iconTexture is not null);

    public void Spin<TRequest>(
        TRequest? request, Action<SlotMachineTurnResponse?>? callback = null, Observable<bool>? applyResultTrigger = null)
        where TRequest : class, IRequest
    {
        if (_model.SpinIsRoll.Value)
        {
            return;
        }

        // Auto spin is switched off too, or it would go on asking for spins on a screen the player
        // has left.
        if (IsLeft)
        {
            _starter.SetAutoSpin(false);
            return;
        }

        int bet = _model.CurrentRate.Value.BetValue;
        // Nothing has been changed yet at this point, so a bet that isn't covered leaves energy,
        // reels and syncing as they were.
        if (!_sync.Covers(_player.Model.EnergyAmount, bet))
        {
            _starter.SetAutoSpin(false);
            _energyOffers.Answer(isSpinOver: _spinsToEnd == 0);
            return;
        }

        long energy = _player.Model.EnergyAmount.CurrentValue;
        // This bet takes the last energy: 5 with a bet of 5 leaves 0, while 8 would leave 3 and
        // block nothing. The offers stay blocked until End finds energy again or the controller is
        // disposed.
        if (energy == bet)
        {
            _offersBlocker.Activate();
        }

        // Each pause is matched by one RestoreSyncing, in OnRollFinished when the last reel stops
        // or in Dispose if the spin is cut off.
        _sync.PauseForShow();
        StartReels();
        _model.SpinIsRoll.Value = true;
        // The bet leaves the shown energy at once, before the server has answered.
        _player.SetEnergyValue(energy - bet);
        AnalyticsHelper.LogSpentGoodEvent(_analytics, bet, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        _analytics.LogAppEvent(AnalyticsAppEvent.SpinRollStarted);
        // The new SpinOutcome replaces the previous one here, and Ask also gets it as an argument,
        // so a late answer is released to its own spin.
        Ask(request, _outcome = new SpinOutcome(_model), callback, applyResultTrigger).Forget();
    }

    /// <summary>Called shortly before the machine is ready, to add debugging aids.</summary>
    protected virtual void ConfigDebug()
    {
    }

    private void BindOutcomes(OutcomeHandlers outcomes)
    {
        _model.SlotGameResultFinishedSpin.Subscribe(result => PlayOut(outcomes, result).Forget()).AddTo(_parts);
        Observable.Merge(_events.OnCampaignAttackFinished, _events.OnVillageAttackFinished, _events.OnVillageRaidFinished)
            .Subscribe(_ => ReleaseWait())
            .AddTo(_parts);
    }

    private void ReleaseWait()
    {
        // The model notifies its subscribers even of an equal value, so None is written only when
        // something is really waiting. That write lets End go on.
        if (_model.IsWaiting.Value != WaitingType.None)
        {
            _model.IsWaiting.Value = WaitingType.None;
        }
    }

    private void StartReels()
    {
        var start = _loop.Motions.Sequence().OwnedBy(View);
        foreach (var reel in Reels)
        {
            // Each reel reports its stop once to OnRollFinished, which relies on getting as many
            // calls as there are reels.
            reel.ResetAndSetFinishCallback(OnRollFinished);
            start.Call(reel.Roll).Wait(PauseBetweenReels);
        }
    }

    private async Task Ask<TRequest>(
        TRequest? request, SpinOutcome outcome, Action<SlotMachineTurnResponse?>? callback, Observable<bool>? trigger)
        where TRequest : class, IRequest
    {
        SlotMachineTurnResponse? response = null;
        // A failed request is logged and goes on as a null response. Reply has to run even then,
        // because only there do the reels get a symbol to stop on.
        try
        {
            response = await Send(request);
            if (response is null)
            {
                _log.Error(SpinFailed);
            }
        }
        catch (Exception problem)
        {
            _log.Error(problem, SpinFailed);
        }

        // The controller can be disposed while the request is under way, so this is checked after
        // the await and before the view is touched.
        if (_parts.IsDisposed)
        {
            // Nobody sees these reels any more; what they brought is in the balances.
            _sync.SyncAll();
            return;
        }

        Reply(response, outcome, callback, trigger);
    }

    private Task<SlotMachineTurnResponse?> Send<TRequest>(TRequest? request)
        where TRequest : class, IRequest => request switch
        {
            // The runtime type of the request chooses the call: the two turn requests are posted,
            // another request is sent with Get, and null gives null without asking the server.
            SlotMachineTurnRequest turn => _restService.Post(turn),
            SlotMachineTurnDebugRequest turn => _restService.Post(turn),
            { } other => _restService.Get<TRequest, SlotMachineTurnResponse>(other),
            null => Task.FromResult<SlotMachineTurnResponse?>(null),
        };

    private void Reply(
        SlotMachineTurnResponse? response, SpinOutcome outcome, Action<SlotMachineTurnResponse?>? callback, Observable<bool>? trigger)
    {
        // A refused spin has no outcome to show. Neither has a response without its record, which counts 0 spins.
        bool isPlayed = response?.slotMachineTurn is { outOfEnergy: false, numSpins: > 0 };
        // From here on both cases take the same path, so the reels stop and the result is
        // announced for a refused spin too.
        var turn = isPlayed ? response!.slotMachineTurn : NoWin;
        if (isPlayed)
        {
            _player.SetNumSpins(turn.numSpins);
            _bonusIcons.UpdateBonusIcons(turn.leftTarget, turn.middleTarget, turn.rightTarget);
            _pets?.ConvertToPetDataFromSlotResponse(response!);
        }

        // The caller gets null for a refused spin as well as for a failed one, and gets it before
        // the reels know their targets.
        callback?.Invoke(isPlayed ? response : null);
        // Only a missing response stops auto spin and offers a retry here. A refusal is an answer,
        // so asking again isn't offered.
        if (response is null)
        {
            _starter.SetAutoSpin(false);
            _failures.OfferRetry().Forget();
        }

        _gameEvents.SetNextPrimaryGameEventStream(turn.primaryGameEvent);
        StopReels(turn);
        var result = ToSlotValueResult(turn);
        View.Effects.ExpectBanner(result.MatchValue);
        Announce(result, outcome, trigger);
        if (turn.raidVictimIsChanged)
        {
            _container.Resolve<RaidEnemyController>().VictimRequest("VictimResponse: something went wrong. = ").Forget();
        }
    }

    private void StopReels(SlotMachineTurnParameters turn)
    {
        // The positions are fixed, so the view must have at least three reels, ordered from left
        // to right.
        Reels[0].SetTargetAndRollTime(turn.leftTarget, RollTime);
        Reels[1].SetTargetAndRollTime(turn.middleTarget, RollTime);
        Reels[2].SetTargetAndRollTime(turn.rightTarget, RollTime);
    }

    private void Announce(SlotValueResult result, SpinOutcome outcome, Observable<bool>? trigger)
    {
        _analytics.LogAppEvent(
            AnalyticsAppEvent.SpinRollEnded,
            ("left", result.Values[0]), ("middle", result.Values[1]), ("right", result.Values[2]), ("result", result));
        // Without a trigger the result is released at once. Otherwise it waits for the first true;
        // earlier false values are passed over, and later ones have no effect because of Take(1).
        if (trigger is null)
        {
            outcome.Release(result);
        }
        else
        {
            trigger.Where(static isReleased => isReleased).Take(1).Subscribe(_ => outcome.Release(result)).AddTo(_parts);
        }
    }

    private void OnRollFinished()
    {
        _finishedRolls.Value++;
        _audio.PlaySound(Sounds.SlotgameDrumStop);
        // With three reels, the calls that bring the count to 1 and 2 end here, and the third goes
        // on to finish the spin.
        if (_finishedRolls.Value < Reels.Count)
        {
            return;
        }

        _sync.RestoreSyncing();

        // Playing out the outcome may hold the next spin back, so it has to begin before the machine is free.
        _outcome?.ReelsHaveStopped();
        // Reset before SpinIsRoll is written: subscribers run within that write, and a spin
        // started by one of them has to count its reels from 0.
        _finishedRolls.Value = 0;
        _model.SpinIsRoll.Value = false;
    }

    private async Task PlayOut(OutcomeHandlers outcomes, SlotValueResult result)
    {
        // Remembered before anything is awaited, because _outcome may belong to a later spin by
        // the time End compares them.
        var spin = _outcome;
        _spinsToEnd++;
        try
        {
            outcomes.Play(result);
            await End(spin);
        }
        finally
        {
            // Runs also if playing the outcome throws; otherwise Spin would go on telling the
            // energy offers that an outcome is unfinished.
            _spinsToEnd--;
        }
    }

    private async Task End(SpinOutcome? spin)
    {
        await _model.IsWaiting.Until(static waiting => waiting == WaitingType.None);
        if (_parts.IsDisposed || spin != _outcome)
        {
            // If another spin has begun, that one checks the energy at its own end.
            return;
        }

        // Energy may have come in with the outcome, so it is checked only after the wait. At 0 the
        // offers stay blocked and the windows for empty energy are shown.
        if (_player.Model.EnergyAmount.CurrentValue > 0)
        {
            _offersBlocker.Deactivate();
        }
        else
        {
            await _energyOffers.ShowWindowsOnEmptyEnergy();
        }
    }

    // A pair counts before a single symbol, and coins before chests.
    private static SlotType? Match(SlotType[] values)
    {
        int Count(SlotType type) => values.Count(value => value == type);
        // Three equal symbols win over the other cases, so three Coins give Coins. Coins, Coins,
        // Chest counts (2, 1) and gives DoubleCoins; Coins, Chest, Chest counts (1, 2) and gives
        // DoubleChest; Coins, Chest, Energy gives SingleCoin. Attack, Attack, Energy, as in NoWin,
        // gives null.
        return (Count(SlotType.Coins), Count(SlotType.Chest)) switch
        {
            _ when Count(values[0]) == values.Length => values[0],
            (2, _) => SlotType.DoubleCoins,
            (_, 2) => SlotType.DoubleChest,
            (1, _) => SlotType.SingleCoin,
            (_, 1) => SlotType.SingleChest,
            _ => null,
        };
    }

    private void ReportWindow(IWindow window)
    {
        // Windows without this interface aren't reported.
        if (window is IWindowAnalytics)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.WindowOpen, ("window_id", window.WindowId));
        }
    }
}
