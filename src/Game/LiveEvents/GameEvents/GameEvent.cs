using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>A running event in which the player collects chips.</summary>
public interface IGameEvent
{
    string Id { get; }

    /// <summary>The event belongs to a tournament, and lasts as long as that.</summary>
    bool IsTournament { get; }

    GameEventModel Model { get; }

    ReadOnlyReactiveProperty<GameEventProgress> Progress { get; }

    /// <summary>How many of the collected chips the player has seen arrive.</summary>
    long SeenChips { get; set; }

    /// <summary>How many have flown to their bar. Those that didn't fit in fill the next one without a second flight.</summary>
    long FlownChips { get; set; }

    /// <summary>Whether there are more to see. After the last mark, only those of a tournament count, for the player's place.</summary>
    bool HasNewChips { get; }

    /// <summary>The time until the event ends, updated once a second.</summary>
    ReadOnlyReactiveProperty<TimeSpan> EventTimesLeft { get; }
}

public sealed class GameEvent(GameEventModel model, long collectedChips = 0, bool isTournament = false) : IGameEvent, IDisposable
{
    private readonly ReactiveProperty<GameEventProgress> _progress = new(GameEventProgress.At(model, collectedChips));
    private readonly ReactiveProperty<TimeSpan> _eventTimesLeft = new(TimeSpan.Zero);

    public string Id => model.Id;

    public bool IsTournament => isTournament;

    public GameEventModel Model => model;

    public ReadOnlyReactiveProperty<GameEventProgress> Progress => _progress;

    public long SeenChips { get; set; } = collectedChips;

    public long FlownChips { get; set; }

    public bool HasNewChips =>
        SeenChips < _progress.Value.CollectedChips && (isTournament || GameEventProgress.At(model, SeenChips).MissingChips > 0);

    public DateTimeOffset FinishTime { get; set; }

    public ReadOnlyReactiveProperty<TimeSpan> EventTimesLeft => _eventTimesLeft;

    public void Update(long chips, TimeSpan timeLeft)
    {
        if (chips != _progress.Value.CollectedChips)
        {
            (SeenChips, FlownChips) = (Math.Min(SeenChips, chips), Math.Min(FlownChips, chips));
            _progress.Value = GameEventProgress.At(model, chips);
        }

        _eventTimesLeft.Value = timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
    }

    public void Dispose()
    {
        _progress.Dispose();
        _eventTimesLeft.Value = TimeSpan.Zero;
        _eventTimesLeft.Dispose();
    }
}
