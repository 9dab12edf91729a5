using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>
/// Follows the duel's room on the server and shows its changes one after the other. The server alone decides: the player's moves are
/// requests, and the room shows whether they were accepted.
/// </summary>
public sealed partial class DuelController : IDuelController, IDisposable
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(15);

    private readonly DuelScreen _screen;
    private readonly VisitAnalytics _reports;
    private readonly Queue<DuelRoom> _news = new();
    private readonly TaskCompletionSource<bool> _initTaskCompletion = new();
    private readonly CompositeDisposable _disposables = [];
    private readonly SerialDisposable _listener = new();
    [Inject] private readonly IPlayerModel _playerModel = null!;
    [Inject] private readonly IPlayerController _playerController = null!;
    [Inject] private readonly IWindowManager _windowManager = null!;
    [Inject] private readonly DuelData _duelData = null!;
    [Inject] private readonly DuelSettings _duelSettings = null!;
    [Inject] private readonly DuelStateHolder _stateHolder = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IFirestoreProvider _firestoreProvider = null!;
    [Inject] private readonly ISyncDataManager _syncDataManager = null!;
    [Inject] private readonly IAnalyticsController _analyticsController = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly VibrationManager _vibrationManager = null!;
    [Inject] private readonly CampaignEntrance _entrance = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly Random _random = null!;

    // The latest state of the room that the server has sent. What the player sees may be a few moments behind.
    private DuelRoom? _room;
    private bool _isShowing;

    public DuelController(Container container, DuelScreen screen)
    {
        (_screen, _reports) = (screen, container.Create<VisitAnalytics>());
        _screen.DiceButton.Clicked += () => (DicePressed ?? Throw)();
        _screen.HealButton.Clicked += Heal;
        _screen.ExitButton.Clicked += AskToLeave;
    }

    /// <summary>Whether the duel has ended or the player has left it. The arena may still be on the screen.</summary>
    public bool IsOver { get; private set; }

    private string Uid => _restService.UserId.CurrentValue ?? "";

    public async Task<bool> Initialize()
    {
        _pause = _loop.Motions.Wait(1, static () => { }).Prepare();
        _screen.ShowSeconds((int)(_duelSettings.roundTime / 1000));
        _screen.ShowTokens(_playerModel.DuelTokensAmount.CurrentValue);

        // Saved first: once the server counts the player as arrived, the next start of the game must know of the duel.
        await _duelData.Save();
        await _restService.Get(ReadyToNextRound(_duelData.RoomId, 0));
        _listener.Disposable = _firestoreProvider.DefaultInstance.Listen<DuelRoom>($"duels/{_duelData.RoomId}", OnDuelChanged);
        return await Task.WhenAny(_initTaskCompletion.Task, Task.Delay(LongestWait, _loop.WakingTime)) == _initTaskCompletion.Task
            && await _initTaskCompletion.Task;
    }

    public void StartDuel()
    {
        _log.Info("[DUEL] start...");
        _reports.Start(ZAnalyticsGameplayType.Duel);
        _hasStarted = true;
        _readyAt = _loop.RealTime.Seconds + RequestDelayTime(_room!);
        Observable.EveryUpdate().Subscribe(_ => Attend()).AddTo(_disposables);
    }

    /// <summary>Goes home without a duel. The player is told so there.</summary>
    public void Miss()
    {
        // If the room never arrived, the server still counts the player as in it. This call gives the token back.
        _restService.Get(new ExitDuelQueueRequest(_duelData.RoomId), showError: false).Forget();
        GoHome(isMissed: true);
    }

    public void Dispose()
    {
        IsOver = true;
        _disposables.Dispose();
        _duelRoundCheckStream.OnCompleted();
        StopListening().Forget();
    }

    // On a slow connection, the player who leaves is home before the server has heard of it. The room still has to tell who has won.
    private async Task StopListening()
    {
        await _stateHolder.Verdict;
        _listener.Dispose();
    }

    private void GoHome(bool isMissed)
    {
        if (!IsOver)
        {
            IsOver = true;
            if (_hasStarted)
            {
                _reports.Finish(ZAnalyticsGameplayType.Duel);
            }

            (_stateHolder.IsMissed, _duelData.RoomId) = (isMissed, "");
            _entrance.GoHome();
        }
    }

    private void OnDuelChanged(DuelRoom? room)
    {
        if (IsOver)
        {
            if (room is not null)
            {
                _stateHolder.Correct(room);
            }

            return;
        }

        bool isFirst = !_initTaskCompletion.Task.IsCompleted;
        if (room is null || !IsComplete(room))
        {
            _log.Error("Wrong Duel Room data received.");
            _initTaskCompletion.TrySetResult(false);
            if (!isFirst)
            {
                // The player has left this duel on another computer.
                GoHome(isMissed: !_hasStarted);
            }

            return;
        }

        _room = room;
        _askAgainAt = 0;
        if (isFirst)
        {
            _screen.Arena.SetSkin(room.roomSkin);
            _screen.Show(Self(room), Rival(room));
            // On a late arrival only the rival's current coins are known, not what was won before.
            _rivalCoins = Rival(room).coins;
            _screen.ShowRepair(_duelSettings.RepairPrice(Self(room).townHallCost), _duelSettings.RestoreHPCount);
            _initTaskCompletion.SetResult(true);
        }

        _news.Enqueue(room);
        if (!_isShowing)
        {
            ShowNews().Forget();
        }
    }

    // If the player arrives too late, the server has taken over this side as a bot.
    private bool IsComplete(DuelRoom room) => room.players.Count == 2 && room.players.Any(side => side.userId == Uid && !side.isBot);

    private async Task ShowNews()
    {
        _isShowing = true;
        try
        {
            while (!IsOver && _news.TryDequeue(out var room))
            {
                await Show(room);
            }
        }
        finally
        {
            _isShowing = false;
        }
    }

    private DuelPlayer Self(DuelRoom room) => SideOf(room, Uid);

    private DuelPlayer Rival(DuelRoom room) => room.players[0].userId == Uid ? room.players[1] : room.players[0];

    private static DuelPlayer Active(DuelRoom room) => SideOf(room, room.activePlayerUid);

    // Asked in every frame, hence without a closure.
    private static DuelPlayer SideOf(DuelRoom room, string uid) => room.players[0].userId == uid ? room.players[0] : room.players[1];
}
