using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.LiveEvents.GameEvents;

/// <summary>How far somebody has come in an event. The steps of one group make a bar, and the last bar stays full.</summary>
/// <param name="CollectedChips">All chips since the event began.</param>
/// <param name="CurrentSteps">The steps of the bar; none in an event without steps.</param>
/// <param name="CoinsForCurrentSteps">The chips that the bar shows.</param>
/// <param name="NextStep">The step that the chips go into.</param>
public sealed record GameEventProgress(
    long CollectedChips, IReadOnlyList<GameEventStep> CurrentSteps, long CoinsForCurrentSteps, GameEventStep? NextStep)
{
    public static GameEventProgress None { get; } = new(0, [], 0, null);

    /// <summary>How many chips it takes to fill the bar.</summary>
    public long Total { get; } = CurrentSteps.Sum(static step => step.Condition);

    public long MissingChips => Total - CoinsForCurrentSteps;

    /// <summary>Whether the last bar is full.</summary>
    public bool IsComplete => NextStep is not null && MissingChips == 0;

    public float Share => Total > 0 ? Math.Clamp((float)CoinsForCurrentSteps / Total, 0, 1) : 0;

    public static GameEventProgress At(GameEventModel settings, long chips)
    {
        if (settings.Steps.Count == 0)
        {
            return None with { CollectedChips = chips };
        }

        var next = settings.Steps[Math.Min(settings.StepsReached(chips).Count(), settings.Steps.Count - 1)];
        GameEventStep[] bar = [.. settings.Steps.Where(step => step.GroupId == next.GroupId)];
        long before = settings.Steps.TakeWhile(step => step.GroupId != next.GroupId).Sum(static step => step.Condition);
        return new(chips, bar, Math.Min(chips - before, bar.Sum(static step => step.Condition)), next);
    }

    /// <summary>The same bar with more chips in it, to the nearest whole number.</summary>
    public GameEventProgress Plus(double chips) =>
        this with { CoinsForCurrentSteps = (long)Math.Round(CoinsForCurrentSteps + chips, MidpointRounding.ToEven) };

    /// <summary>As the bar writes it.</summary>
    public override string ToString() => FormattableString.Invariant($"{CoinsForCurrentSteps} / {Total}");
}
