/*
 * Hands each event it receives to the publisher's analytics with Orbis as the target, after noting
 * the event's name in the log.
 */
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Sends events to the publisher's own analytics.</summary>
public sealed class OrbisAnalyticsController(ZAnalytics analytics, ZLog log)
{
    public void LogEvent(AnalyticsEvent analyticsEvent)
    {
        log.Message<OrbisAnalyticsController>($"Logging event '{analyticsEvent.EventName}'");
        analytics.LogEvent(analyticsEvent, ZAnalytics.Orbis);
    }
}
