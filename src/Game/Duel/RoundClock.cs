using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>The clock of a round. It goes by the server's time, and a lesson can stop it.</summary>
internal sealed class RoundClock(
    DuelScreen screen, DuelData data, ISyncDataManager syncDataManager, IRESTService restService, GameLoop loop, Log log)
{
    private readonly ReactiveProperty<int> _curtime = new(0);
    private bool _isShown;
    private double? _pausedAt;
    private Task _resumed = Task.CompletedTask;

    public ReadOnlyReactiveProperty<int> CurrentTime => _curtime;

    public bool IsPaused => _pausedAt is not null;

    public DateTimeOffset RoundEnd { get; set; }

    public TimeSpan TimeLeft => RoundEnd.UtcDateTime - syncDataManager.GetServerTime();

    private TimeSpan RoundTime => TimeSpan.FromMilliseconds(data.Settings.roundTime);

    /// <summary>Counts down to the first round. A player who arrives late begins at a smaller number.</summary>
    public async Task CountDown()
    {
        // The limit is for a computer that has just woken and knows the server's time only roughly.
        double left = Math.Min((TimeLeft - RoundTime).TotalSeconds, data.Settings.StartCountdownTime / 1000.0);
        int seconds = (int)Math.Round(left);
        if (seconds > 0)
        {
            var counter = screen.Add(new StartCounterController());
            await counter.Count(seconds);
            counter.End();
        }
    }

    public void Start()
    {
        _isShown = true;
        log.Info($"[DUEL] start round timer for {Math.Max(0, (int)Math.Round(TimeLeft.TotalSeconds))} seconds.");
    }

    /// <summary>Shows the time that is left. Called in each frame.</summary>
    public void Tick()
    {
        // By the server's clock the turn may begin a moment later than here. More than its whole time would then seem to be left.
        int seconds = Math.Clamp((int)Math.Ceiling(TimeLeft.TotalSeconds), 0, (int)RoundTime.TotalSeconds);
        if (IsPaused || !_isShown || seconds == _curtime.Value)
        {
            return;
        }

        _curtime.Value = seconds;
        screen.ShowSeconds(seconds);
        if (seconds <= DuelScreen.PressingSeconds)
        {
            screen.Press(isAlarm: screen.DiceButton.Interactable);
        }
    }

    /// <summary>Stops the clock while the lesson explains something; the server gives the time back.</summary>
    public Task Pause(bool pause)
    {
        if (pause)
        {
            _pausedAt ??= loop.RealTime.Seconds;
            return Task.CompletedTask;
        }

        return IsPaused && _resumed.IsCompleted ? _resumed = Resume() : _resumed;
    }

    private async Task Resume()
    {
        double seconds = loop.RealTime.Seconds - _pausedAt!.Value;
        await restService.Post(new DuelAddTimerSecondsRequest(data.RoomId, (int)Math.Ceiling(seconds)));
        _pausedAt = null;
        log.Info("[DUEL] start round timer for -1 seconds.");
    }
}
