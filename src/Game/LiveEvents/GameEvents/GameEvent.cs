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

    /// <summary>Until the event ends; told once a second.</summary>
    ReadOnlyReactiveProperty<TimeSpan> EventTimesLeft { get; }
}

public sealed class GameEvent(GameEventModel model, bool isTournament = false) : IGameEvent, IDisposable
{
    private readonly ReactiveProperty<GameEventProgress> _progress = new(GameEventProgress.At(model, 0));
    private readonly ReactiveProperty<TimeSpan> _eventTimesLeft = new(TimeSpan.Zero);

    public string Id => model.Id;

    public bool IsTournament => isTournament;

    public GameEventModel Model => model;

    public ReadOnlyReactiveProperty<GameEventProgress> Progress => _progress;

    public ReadOnlyReactiveProperty<TimeSpan> EventTimesLeft => _eventTimesLeft;

    public void Update(long collectedChips, TimeSpan timeLeft)
    {
        if (collectedChips != _progress.Value.CollectedChips)
        {
            _progress.Value = GameEventProgress.At(model, collectedChips);
        }

        _eventTimesLeft.Value = timeLeft > TimeSpan.Zero ? timeLeft : TimeSpan.Zero;
    }

    public void Dispose()
    {
        _progress.Dispose();
        _eventTimesLeft.Dispose();
    }
}
