using R3;

namespace HoardQuest.Game.Foundation.Async;

/// <summary>Ticks for whatever counts down.</summary>
public static class Clockwork
{
    /// <summary>Emits the time since the last tick, once every step. After the computer has slept, that is more than one step.</summary>
    public static Observable<TimeSpan> Every(TimeSpan step) =>
        Observable.Interval(step).TimeInterval().Select(static tick => tick.Interval);
}
