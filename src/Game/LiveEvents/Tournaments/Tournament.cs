/*
 * Keeps a tournament's fixed model together with its three changing times, which readers can watch
 * but not set through the interface. Update takes all three from a record, while Estimate replaces
 * only the estimated end. Dispose ends the three properties, so neither may be called after it.
 */
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.Tournaments;

/// <summary>A running tournament.</summary>
public interface ITournament
{
    string Id { get; }

    TournamentModel Model { get; }

    ReadOnlyReactiveProperty<DateTimeOffset> StartTime { get; }

    ReadOnlyReactiveProperty<DateTimeOffset> FinishTime { get; }

    /// <summary>When the tournament ends, as far as one can tell.</summary>
    ReadOnlyReactiveProperty<DateTimeOffset> EstimatedFinishTime { get; }
}

public sealed class Tournament(TournamentModel model) : ITournament, IDisposable
{
    /// <summary>
    /// Until the first Update all three hold the default date, not a real time.
    /// </summary>
    private readonly ReactiveProperty<DateTimeOffset> _startTime = new();
    private readonly ReactiveProperty<DateTimeOffset> _finishTime = new();
    private readonly ReactiveProperty<DateTimeOffset> _estimatedFinishTime = new();

    public string Id => model.Id;

    public TournamentModel Model => model;

    public ReadOnlyReactiveProperty<DateTimeOffset> StartTime => _startTime;

    public ReadOnlyReactiveProperty<DateTimeOffset> FinishTime => _finishTime;

    public ReadOnlyReactiveProperty<DateTimeOffset> EstimatedFinishTime => _estimatedFinishTime;

    /// <summary>
    /// The times are set one after another, start first, so a subscriber to the start can still
    /// read the old finish. An end set earlier by Estimate is overwritten here.
    /// </summary>
    public void Update(TournamentRecord record) =>
        (_startTime.Value, _finishTime.Value, _estimatedFinishTime.Value) =
            (record.StartTime, record.FinishTime, record.EstimatedFinishTime);

    /// <summary>
    /// FinishTime keeps the record's value, so the two ends may differ.
    /// </summary>
    public void Estimate(DateTimeOffset end) => _estimatedFinishTime.Value = end;

    public void Dispose()
    {
        _startTime.Dispose();
        _finishTime.Dispose();
        _estimatedFinishTime.Dispose();
    }
}
