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

    public DateTimeOffset FinishTime { get; set; }

    public ReadOnlyReactiveProperty<TimeSpan> EventTimesLeft => _eventTimesLeft;

    public void Update(long chips, TimeSpan timeLeft)
    {
        if (chips != _progress.Value.CollectedChips)
        {
            SeenChips = Math.Min(SeenChips, chips);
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
