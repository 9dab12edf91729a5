using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>
/// Follows the duel's room on the server and shows its changes one after the other. The server alone decides: the player's moves are
/// requests, and the room shows whether they were accepted.
/// </summary>
public sealed class DuelController : IDuelController, IDisposable
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(15);

    private readonly RoundClock _clock;
    private readonly DuelRequests _requests;
    private readonly DuelTurn _turn;
    private readonly DuelShow _show;
    private readonly DuelVisit _visit;
    private readonly string _uid;
    private readonly TaskCompletionSource _initTaskCompletion = new();
    private readonly Subject<DuelStanding> _news = new();
    private readonly Subject<DuelRoom> _duelRoundCheckStream = new();
    private readonly CompositeDisposable _disposables = [];
    private readonly SerialDisposable _listener = new();
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly DuelData _duelData = null!;
    [Inject] private readonly DuelStateHolder _stateHolder = null!;
    [Inject] private readonly IFirestoreProvider _firestoreProvider = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;

    // As the server has described it last. What the player sees may be a few moments behind.
    private DuelStanding _duel = null!;
    private int _currentRound;
    private int _endedRound;

    public DuelController(Container container, DuelScreen screen, IRESTService restService)
    {
        _clock = container.Create<RoundClock>(screen);
        _requests = container.Create<DuelRequests>(_clock);
        _turn = container.Create<DuelTurn>(screen, _clock, _requests);
        _show = container.Create<DuelShow>(screen);
        _visit = container.Create<DuelVisit>(_turn, _show, container.Create<VisitAnalytics>());
        _uid = restService.UserId.CurrentValue ?? "";
        screen.DiceButton.Clicked += () => (DicePressed ?? _turn.Throw)();
        screen.HealButton.Clicked += () => Repair().Forget();
        screen.ExitButton.Clicked += AskToLeave;
    }

    /// <summary>Whether the duel has ended or the player has left it. The arena may still be on the screen.</summary>
    public bool IsOver => _visit.IsOver;

    public bool IsPlayersMove => _turn.IsPlayersMove;

    /// <summary>Whether the dice can be thrown.</summary>
    public ReadOnlyReactiveProperty<bool> DiceButtonShowed => _turn.DiceButtonShowed;

    /// <summary>What a press of the dice button does while a lesson has taken it over.</summary>
    public Action? DicePressed { get; set; }

    /// <summary>The seconds that are left of a round.</summary>
    public ReadOnlyReactiveProperty<int> CurrentTime => _clock.CurrentTime;

    public bool TimerIsPaused => _clock.IsPaused;

    /// <summary>Emits the room when a new round begins.</summary>
    public Observable<DuelRoom> DuelRoundCheckStream => _duelRoundCheckStream;

    /// <summary>How much of the player's castle stands, from 0 to 1.</summary>
    public float HP => Math.Clamp(_duel.Self.hp / 100f, 0, 1);

    public async Task<bool> Initialize()
    {
        // Saved first: once the server counts the player as arrived, the next start of the game must know of the duel.
        await _duelData.Save();
        await _requests.Arrive();
        _news.SubscribeAwait(async (duel, _) => await Show(duel)).AddTo(_disposables);
        _listener.Disposable = _firestoreProvider.DefaultInstance.Listen<DuelRoom>(DuelRoom.PathOf(_duelData.RoomId), OnDuelChanged);
        await Task.WhenAny(_initTaskCompletion.Task, Task.Delay(LongestWait, _loop.WakingTime));
        return _duel is not null;
    }

    public void StartDuel()
    {
        _log.Info("[DUEL] start...");
        _visit.Start();
        if (_duel.Round == 0)
        {
            _requests.GetReady(_duel);
        }

        Observable.EveryUpdate().Where(_ => !IsOver).Subscribe(_ =>
        {
            _clock.Tick();
            _requests.Attend(_duel);
        }).AddTo(_disposables);
    }

    /// <summary>Throws the dice, once in a round. The lesson says what both sides throw.</summary>
    public void DoDice(DiceResult definedResult, DiceResult definedBotResult) => _turn.DoDice(definedResult, definedBotResult);

    public Task Repair() => _turn.Repair(_duel);

    /// <summary>Stops the clocks while the lesson explains something; the server gives the time back.</summary>
    public Task PauseTimer(bool pause) => _clock.Pause(pause);

    /// <summary>Goes home without a duel. The player is told so there.</summary>
    public void Miss() => _visit.Miss();

    public void Dispose()
    {
        _visit.IsOver = true;
        _disposables.Dispose();
        _duelRoundCheckStream.OnCompleted();
        StopListening().Forget();
    }

    private void OnDuelChanged(DuelRoom? room)
    {
        var duel = DuelStanding.Of(room, _uid);
        if (IsOver)
        {
            _stateHolder.Correct(duel);
            return;
        }

        if (duel is null)
        {
            _log.Error("Wrong Duel Room data received.");
            if (!_initTaskCompletion.TrySetResult())
            {
                // The player has left this duel on another computer.
                Miss();
            }

            return;
        }

        (_duel, _clock.RoundEnd) = (duel, duel.Room.roundEndTimestamp);
        if (!_initTaskCompletion.Task.IsCompleted)
        {
            _show.Begin(duel);
            _initTaskCompletion.SetResult();
        }

        _news.OnNext(duel);
    }

    private async Task Show(DuelStanding duel)
    {
        if (IsOver)
        {
            return;
        }

        if (duel.Round > _currentRound)
        {
            await BeginRound(duel);
        }

        if (duel is { Round: > 0, IsRoundOver: false, Active.isBot: true })
        {
            _requests.MoveBot(duel);
        }

        bool endsRound = duel.IsRoundOver && duel.Round > _endedRound;
        if (endsRound)
        {
            await ShowThrow(duel);
        }

        _show.Settle(duel);
        if (endsRound && !IsOver)
        {
            _log.Info("<color=blue>Round end</color>");
            _endedRound = duel.Round;
            await _requests.EndRound(duel);
        }

        // A player who has left meanwhile knows the result already.
        if (duel.Room.sessionEnd && !IsOver)
        {
            await _visit.Finish(duel);
        }
    }

    private async Task BeginRound(DuelStanding duel)
    {
        // Before the first round the dice come in while the duel is counted down.
        _turn.BringDice(duel);
        if (_currentRound == 0)
        {
            _log.Info("[Duel] ready to Round #1.");
            await _clock.CountDown();
        }

        _currentRound = duel.Round;
        _turn.Begin(duel);
        _duelRoundCheckStream.OnNext(duel.Room);
    }

    private async Task ShowThrow(DuelStanding duel)
    {
        _turn.End();

        // After an absence the player sees where things stand, not each throw that was missed.
        bool isSeen = duel.Active.result != DiceResult.NotDiced && _duel.Round <= duel.Round + 1;
        await _show.RollDice(duel, isSeen);
        if (isSeen && !IsOver)
        {
            await _show.PlayThrow(duel);
        }

        _log.Info($"<color=red>Animations competed {duel.Round}</color>");
    }

    private void AskToLeave()
    {
        _log.Info("[DUEL] Exit button click");
        _windowManager.Show(new DuelExitWindow(() => _visit.Exit(_duel)));
    }

    // On a slow connection, the player who leaves is home before the server has heard of it. The room still has to tell who has won.
    private async Task StopListening()
    {
        await _stateHolder.Verdict;
        _listener.Dispose();
    }
}
