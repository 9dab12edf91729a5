namespace HoardQuest.Game.Analytics;

/// <summary>Takes note of what happens in the game.</summary>
public interface IAnalyticsController
{
    void LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters);
}
