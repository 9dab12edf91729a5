using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Sends events to the publisher's own analytics.</summary>
public sealed class OrbisAnalyticsController(ZAnalytics analytics, Log log)
{
    public void LogEvent(AnalyticsEvent analyticsEvent)
    {
        log.Info($"Logging event '{analyticsEvent.EventName}'");
        analytics.LogEvent(analyticsEvent, ZAnalytics.Orbis);
    }
}
