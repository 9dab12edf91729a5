using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel;

// The player's own moves.
public sealed partial class DuelController
{
    private const string Lesson = "duel";
    private const int ThrowVibration = 100;

    // How many seconds the dice wait for their lesson to begin. After that they can be thrown without it.
    private const double LongestWaitForLesson = 1;

    private int _thrownRound;
    private DiceResult? _definedResult;
    private DiceResult? _definedBotResult;
    private double? _pausedAt;
    private Task _resumed = Task.CompletedTask;

    public bool TimerIsPaused => _pausedAt is not null;

    private bool IsLessonNear => _stateHolder.IsTutorial && !_tutorials.IsPageFinished(Lesson) && _tutorials.CurrentPageId != Lesson
        && (!_diceButtonShowed.Value || _loop.RealTime.Seconds < _diceShownAt + LongestWaitForLesson);

    /// <summary>What a press of the dice button does while a lesson has taken it over.</summary>
    public Action? DicePressed { get; set; }

    /// <summary>Throws the dice, once in a round. The lesson says what both sides throw.</summary>
    public void DoDice(DiceResult? definedResult = null, DiceResult? definedBotResult = null)
    {
        if (!IsPlayersMove || _thrownRound == _currentRound || IsOver)
        {
            return;
        }

        (_thrownRound, _definedResult, _definedBotResult) = (_currentRound, definedResult, definedBotResult);
        _vibrationManager.Vibrate(ThrowVibration);
        _screen.Arena.Dice.TakeUp();
        EndMove();
    }

    // On a slow line the buttons are still there when the time is up. While the lesson explains something, the clocks stand still.
    private bool IsInTime => _room is { } room && (TimerIsPaused || TimeLeftIn(room) > TimeSpan.Zero);

    private void Throw()
    {
        if (IsLessonNear || !IsInTime)
        {
            return;
        }

        _log.Info("[DUEL] Dice button click");
        if (_stateHolder.IsTutorial && _thrownRound == 0 && !_tutorials.IsPageFinished(Lesson) && _tutorials.CurrentPageId != Lesson)
        {
            _log.Error("Can't start Duel tutorial.");
        }

        DoDice();
    }

    private void Heal()
    {
        if (IsInTime)
        {
            _log.Info("[DUEL] Heal button click");
            Repair().Forget();
        }
    }

    public async Task Repair()
    {
        if (_room is not { } room || !IsPlayersMove)
        {
            return;
        }

        var self = Self(room);
        if (self.hp >= _duelSettings.playerHp)
        {
            _screen.HealButton.Refuse();
            return;
        }

        if (!_stateHolder.IsTutorial && _duelSettings.RepairPrice(self.townHallCost) >= self.coins)
        {
            _screen.ShowNotEnoughMoney();
            return;
        }

        _screen.HealButton.Interactable = false;
        var answer = await _restService.Get(new DuelCastleRepairRequest(room.id), showError: false);
        _screen.HealButton.Interactable = IsPlayersMove && _thrownRound < _currentRound;
        if (answer is { success: true })
        {
            AnalyticsHelper.LogSpentGoodEvent(
                _analyticsController, answer.coinsLeft - self.coins, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.DuelRepair);
        }
    }

    /// <summary>Stops the clocks while the lesson explains something; the server gives the time back.</summary>
    public Task PauseTimer(bool pause)
    {
        if (pause == TimerIsPaused)
        {
            return Task.CompletedTask;
        }

        if (pause)
        {
            _pausedAt = _loop.RealTime.Seconds;
            return Task.CompletedTask;
        }

        return _resumed.IsCompleted ? _resumed = Resume() : _resumed;
    }

    private async Task Resume()
    {
        double seconds = _loop.RealTime.Seconds - _pausedAt!.Value;
        _moveBotAt += seconds;
        await _restService.Post(new DuelAddTimerSecondsRequest(_duelData.RoomId, (int)Math.Ceiling(seconds)));
        _pausedAt = null;
        LogTimer(-1);
    }

    private void AskToLeave()
    {
        _log.Info("[DUEL] Exit button click");
        _windowManager.Show(new DuelExitWindow(Exit));
    }

    private void Exit()
    {
        if (IsOver || _room is not { } room)
        {
            return;
        }

        IsOver = true;
        EndMove();
        _stateHolder.Verdict = _restService.Get(new DuelExitRequest(_duelData.RoomId), showError: false);

        // The throw that is still being shown may have ended the duel.
        ShowResultWindow(room, room.sessionEnd ? DuelStateHolder.ResultFor(room, Uid) : DuelGameResult.Lose);
    }
}
