using R3;

namespace HoardQuest.Game.Foundation.Async;

/// <summary>Ticks for whatever counts down.</summary>
public static class Clockwork
{
    /// <summary>Tells again and again how much time has passed since it last did. After a sleep that is more than one step.</summary>
    public static Observable<TimeSpan> Every(TimeSpan step) =>
        Observable.Interval(step).TimeInterval().Select(static tick => tick.Interval);
}
