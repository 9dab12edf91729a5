/*
 * Runs a spin from the bet to the stop of the last reel. Spin checks that it may start, takes the
 * bet from the energy, sets the reels rolling and sends the request through Ask. Reply gives the
 * reels their targets and releases the result to the SpinOutcome, at once or when a trigger fires.
 * OnRollFinished counts the stops and frees the machine after the last one. SpinIsRoll is the
 * guard they share: while it is true no other spin begins, so each started roll has to be given
 * targets, even after a failed request.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot;

// The road of one spin, from the bet to the third reel's stop.
public partial class SlotGameController
{
    private const string SpinFailed = "Slot game controller: something went wrong = ";
    private const float PauseBetweenReels = 0.3f;
    private const float RollTime = 1.5f;

    // Where the reels stop if the server has refused the spin or didn't answer: nothing is won.
    private static readonly SlotMachineTurnParameters NoWin = new()
    {
        leftTarget = SlotType.Attack, middleTarget = SlotType.Attack, rightTarget = SlotType.Energy,
    };

    /// <summary>
    /// Reels stopped so far in the current spin, set back to 0 after the last. The null comparer
    /// makes every assignment reach the subscribers, even one that repeats the value.
    /// </summary>
    private readonly ReactiveProperty<int> _finishedRolls = new(0, null);
    [Inject] private readonly EventsOffersBlocker _offersBlocker = null!;
    [Inject] private readonly IGameEventsManager _gameEvents = null!;
    [Inject(Optional = true)] private readonly IPetsController? _pets;
    [Inject(Optional = true)] private readonly RaidEnemyController? _raidEnemy;
    private BonusIcons? _bonusIcons;
    /// <summary>
    /// Belongs to the latest spin and stays set after it, since the pause before the next automatic
    /// spin and the check for attacks and raids still read it.
    /// </summary>
    private SpinOutcome? _outcome;
    private Action<SlotMachineTurnResponse?>? _onSpinEnd;

    public ReadOnlyReactiveProperty<int> FinishedRolls => _finishedRolls;

    private IReadOnlyList<SlotListContainerController> Reels => View.ContainerController.ListContainerControllers;

    // The spin button can still be pressed while the view leaves this screen. No spin may begin then, since its outcome is played out here.
    private bool IsLeft => _container.TryResolve<ICameraMovementController>(out var screens) && screens.HasLeft(ChunksSettings.SlotGame);

    /// <summary>What the three symbols of a spin make, and the amounts that come with it.</summary>
    public static SlotValueResult ToSlotValueResult(SlotMachineTurnParameters turn)
    {
        SlotType[] values = [turn.leftTarget, turn.middleTarget, turn.rightTarget];
        return new(
            Match(values), values,
            turn.coins, turn.energy, turn.returnedEnergyFromTowerPrice, turn.shield, turn.showCampaignNotEnoughCities);
    }

    /// <summary>
    /// The callback receives the response of a played spin, or null if the server refused or
    /// failed. The trigger delays only the release of the result, not the stopping of the reels.
    /// </summary>
    public void Spin<TRequest>(
        TRequest? request, Action<SlotMachineTurnResponse?>? callback = null, Observable<bool>? applyResultTrigger = null)
        where TRequest : class, IRequest
    {
        if (_model.SpinIsRoll.Value)
        {
            return;
        }

        if (IsLeft)
        {
            SetAutoSpin(false);
            return;
        }

        _onSpinEnd = callback;
        int bet = _model.CurrentRate.Value.BetValue;
        if (!_sync.Covers(_player.Model.EnergyAmount, bet))
        {
            SetAutoSpin(false);
            AnswerWithoutEnergy();
            return;
        }

        long energy = _player.Model.EnergyAmount.CurrentValue;
        // This bet takes the energy to exactly 0, for instance 5 of 5. Event offers are blocked
        // before the new value is published below, so that they can't interrupt the last spin.
        if (energy == bet)
        {
            _offersBlocker.Activate();
        }

        // Balances and syncing are held before the bet is deducted locally, so that the display
        // isn't overtaken while the reels turn. Syncing resumes in OnRollFinished.
        _server.HoldBalancesBack();
        _sync.PauseForSync();
        StartReels();
        // Set before the energy changes, because subscribers react to 0 by stopping automatic
        // spinning and should find the machine rolling.
        _model.SpinIsRoll.Value = true;
        _player.SetEnergyValue(energy - bet);
        AnalyticsHelper.LogSpentGoodEvent(_analytics, bet, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        _analytics.LogAppEvent(AnalyticsAppEvent.SpinRollStarted);
        // The outcome is stored before the request goes out, for OnRollFinished to find, and also
        // passed along so that the reply goes to the outcome of its own spin.
        Ask(request, _outcome = new SpinOutcome(_model), applyResultTrigger).Forget();
    }

    private void StartReels()
    {
        // The reels start 0, 0.3 and 0.6 seconds into the sequence.
        var start = _loop.Motions.Sequence().OwnedBy(View);
        foreach (var reel in Reels)
        {
            reel.ResetAndSetFinishCallback(OnRollFinished);
            start.Call(reel.Roll).Wait(PauseBetweenReels);
        }
    }

    private async Task Ask<TRequest>(TRequest? request, SpinOutcome outcome, Observable<bool>? trigger)
        where TRequest : class, IRequest
    {
        SlotMachineTurnResponse? response = null;
        try
        {
            // An exception and a null response end alike: Reply is still called and stops the
            // reels on NoWin. Without that they would have no target and the machine would stay
            // busy.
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

        if (_disposed)
        {
            // Nobody sees these reels any more; what they brought is in the balances.
            SyncBalances();
            return;
        }

        Reply(response, outcome, trigger);
    }

    /// <summary>
    /// A null request sends nothing and yields null, so it ends like a failed spin.
    /// </summary>
    private Task<SlotMachineTurnResponse?> Send<TRequest>(TRequest? request)
        where TRequest : class, IRequest => request switch
        {
            SlotMachineTurnRequest turn => _server.Post(turn),
            SlotMachineTurnDebugRequest turn => _server.Post(turn),
            { } other => _server.Get<TRequest, SlotMachineTurnResponse>(other),
            null => Task.FromResult<SlotMachineTurnResponse?>(null),
        };

    private void Reply(SlotMachineTurnResponse? response, SpinOutcome outcome, Observable<bool>? trigger)
    {
        // A refused spin has no outcome to show. Neither has a response without its record, which counts 0 spins.
        bool isPlayed = response?.slotMachineTurn is { outOfEnergy: false, numSpins: > 0 };
        var turn = isPlayed ? response!.slotMachineTurn : NoWin;
        if (isPlayed)
        {
            _player.SetNumSpins(turn.numSpins);
            _bonusIcons?.UpdateBonusIcons(turn.leftTarget, turn.middleTarget, turn.rightTarget);
            _pets?.ConvertToPetDataFromSlotResponse(response!);
        }

        // Taken out of the field before the call, so that it runs at most once.
        var callback = _onSpinEnd;
        _onSpinEnd = null;
        callback?.Invoke(isPlayed ? response : null);
        // Only a missing response leads to the retry offer. A spin that the server refused for
        // lack of energy has a response and skips this.
        if (response is null)
        {
            SetAutoSpin(false);
            _failures.OfferRetry().Forget();
        }

        _gameEvents.SetNextPrimaryGameEventStream(turn.primaryGameEvent);
        StopReels(turn);
        var result = ToSlotValueResult(turn);
        View.Effects.ExpectBanner(result.MatchValue);
        Announce(result, outcome, trigger);
        if (turn.raidVictimIsChanged)
        {
            ShowRaidVictim().Forget();
        }
    }

    /// <summary>
    /// Indexes follow the screen order left, middle, right, so the view must hold at least three
    /// reels.
    /// </summary>
    private void StopReels(SlotMachineTurnParameters turn)
    {
        Reels[0].SetTargetAndRollTime(turn.leftTarget, RollTime);
        Reels[1].SetTargetAndRollTime(turn.middleTarget, RollTime);
        Reels[2].SetTargetAndRollTime(turn.rightTarget, RollTime);
    }

    private void Announce(SlotValueResult result, SpinOutcome outcome, Observable<bool>? trigger)
    {
        _analytics.LogAppEvent(
            AnalyticsAppEvent.SpinRollEnded,
            ("left", result.Values[0]), ("middle", result.Values[1]), ("right", result.Values[2]), ("result", result));
        // Without a trigger the outcome gets its result now, usually while the reels still turn.
        // With one, the first true releases it, and later values are ignored.
        if (trigger is null)
        {
            outcome.Release(result);
        }
        else
        {
            trigger.Where(static isReleased => isReleased).Take(1).Subscribe(_ => outcome.Release(result)).AddTo(_initDisposables);
        }
    }

    // A pair counts before a single symbol, and coins before chests.
    private static SlotType? Match(SlotType[] values)
    {
        // Three alike win first. Coins, Coins, Attack give DoubleCoins; Chest, Chest, Coins give
        // DoubleChest, as the pair beats the single coin; Coins, Chest, Energy give SingleCoin.
        // Attack, Attack, Energy give null, which is why NoWin uses them.
        int Count(SlotType type) => values.Count(value => value == type);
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

    private async Task ShowRaidVictim()
    {
        // Without an answer the enemy shown so far stays.
        if (await _server.Get(new RaidVictimRequest()) is { } victim)
        {
            _raidEnemy?.SetEnemyValues(victim);
        }
        else
        {
            _log.Error("VictimResponse: something went wrong. = ");
        }
    }

    private void OnRollFinished()
    {
        // With three reels the first two stops end at the check below, and the third goes on to
        // finish the spin.
        _finishedRolls.Value++;
        _audio.PlaySound(Sounds.SlotgameDrumStop);
        if (_finishedRolls.Value < Reels.Count)
        {
            return;
        }

        _sync.RestoreSyncing();

        // Playing out the outcome may hold the next spin back, so it has to begin before the machine is free.
        _outcome?.ReelsHaveStopped();
        // The count is cleared before the machine is freed, because publishing false on SpinIsRoll
        // sets off SpinAgain during automatic spinning, and the next spin must count from 0.
        _finishedRolls.Value = 0;
        _model.SpinIsRoll.Value = false;
    }

    private void SyncBalances() => _sync.SyncAll();
}
