using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Duel;

// The requests that the server waits for from this side. Each is repeated until the room shows its effect, so that a lost response can't
// stall the duel.
public sealed partial class DuelController
{
    private const double AskAgainAfter = 2.5;

    private readonly ReactiveProperty<int> _curtime = new(0);
    private (Duty Duty, int Round) _asked;
    private Func<Task>? _ask;
    private double _askAgainAt;
    private double _readyAt;
    private double _moveBotAt;
    private bool _hasStarted;
    private bool _isTimerShown;

    private enum Duty
    {
        None,
        Ready,
        Throw,
        MoveBot,
        Check,
    }

    /// <summary>The seconds that are left of a round.</summary>
    public ReadOnlyReactiveProperty<int> CurrentTime => _curtime;

    private void Attend()
    {
        if (IsOver || !_hasStarted || _room is not { } room || StandsStill(room))
        {
            return;
        }

        var left = TimeLeftIn(room);
        ShowTime(room, left);

        // The lesson may have stopped the clock just now.
        if (!StandsStill(room) && DutyIn(room, left) is not Duty.None and var duty)
        {
            Insist(duty, room);
        }
    }

    // A throw doesn't wait until the server has given the time of a pause back.
    private bool StandsStill(DuelRoom room) => TimerIsPaused && _thrownRound != room.round;

    private TimeSpan TimeLeftIn(DuelRoom room) => room.roundEndTimestamp.UtcDateTime - _syncDataManager.GetServerTime();

    private Duty DutyIn(DuelRoom room, TimeSpan left)
    {
        double now = _loop.RealTime.Seconds;
        if (room.sessionEnd)
        {
            return Duty.None;
        }

        if (room.round == 0 || Active(room).result != DiceResult.WaitingToDice)
        {
            return _lastAnimatedRound == room.round && now >= _readyAt ? Duty.Ready : Duty.None;
        }

        // A throw in time counts even if its request was lost: it is sent again, and the round isn't ended.
        return _thrownRound == room.round ? Duty.Throw
            : left <= TimeSpan.Zero ? Duty.Check
            : Active(room).isBot && _currentRound == room.round && now >= _moveBotAt ? Duty.MoveBot : Duty.None;
    }

    private void Insist(Duty duty, DuelRoom room)
    {
        double now = _loop.RealTime.Seconds;
        if (_asked != (duty, room.round))
        {
            (_asked, _askAgainAt) = ((duty, room.round), 0);
            _ask = duty switch
            {
                Duty.Ready => Repeat(ReadyToNextRound(room.id, room.round + 1)),
                Duty.Throw => Repeat(new DuelDiceRequest(room.id, _definedResult)),
                Duty.MoveBot => Repeat(new DuelMoveBotRequest(room.id, _definedBotResult)),
                _ => () => CheckRound(room),
            };
        }

        if (now >= _askAgainAt)
        {
            _askAgainAt = now + AskAgainAfter;
            _ask!().Forget();
        }
    }

    // The same request each time, so that the server recognises it.
    private Func<Task> Repeat<TResponse>(Request<TResponse> request)
        where TResponse : class, IResponse =>
        () => _restService.Get(request, showError: false);

    private DuelReadyRequest ReadyToNextRound(string room, int round)
    {
        _log.Info($"[DUEL] try next round: {round}");
        return new DuelReadyRequest(room, round);
    }

    // A new request each time. The last one may have been too early by the server's clock, and a repetition could get its stored response.
    private Task CheckRound(DuelRoom room)
    {
        _log.Info($"[DUEL] Start checking {room.round}");
        return _restService.Get(new DuelRoundCheckRequest(room.id, room.round), showError: false);
    }

    // The first player asks for the next round a moment earlier, so that they don't both do it.
    private double RequestDelayTime(DuelRoom room) => room.players[0].userId == Uid ? 0 : 1;

    private void ShowTime(DuelRoom room, TimeSpan left)
    {
        if (!_isTimerShown || _currentRound != room.round)
        {
            return;
        }

        // By the server's clock the turn may begin a moment later than here. More than its whole time would then seem to be left.
        int seconds = Math.Clamp((int)Math.Ceiling(left.TotalSeconds), 0, (int)(_duelSettings.roundTime / 1000));
        if (seconds == _curtime.Value)
        {
            return;
        }

        _curtime.Value = seconds;
        _screen.ShowSeconds(seconds);
        if (seconds <= DuelScreen.PressingSeconds)
        {
            _screen.Press(isAlarm: IsPlayersMove);
        }
    }
}
