/*
 * Writes each analytics event as one line of the local log. The overload for enum events only
 * picks a name and hands over to the string overload.
 */
using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.App;

namespace HoardQuest.Game.Analytics;

/// <summary>Writes events to the game's own log and sends them to nobody.</summary>
public sealed class AnalyticsController(Log log, ProjectBuildSettings buildSettings) : IAnalyticsController
{
    /// <summary>
    /// An event without an onboarding name goes by its enum member's name.
    /// </summary>
    public void LogAppEvent(AnalyticsAppEvent logEventName, params IEnumerable<(string Name, object? Value)> parameters) =>
        LogAppEvent(OnboardingEvents.TryGet(logEventName, out string name, out _) ? name : logEventName.ToString(), parameters);

    public void LogAppEvent(string logEventName, params IEnumerable<(string Name, object? Value)> parameters)
    {
        // With logging off, the parameters aren't even enumerated.
        if (buildSettings.LogsEvents)
            log.Info($"[Analytics]: {logEventName} {string.Join(' ', parameters.Select(p => string.Create(CultureInfo.InvariantCulture, $"{p.Name}={p.Value}")))}");
    }
}
