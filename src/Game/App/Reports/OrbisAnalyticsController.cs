using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Tells the publisher's own analytics, which want to hear of everything.</summary>
public sealed class OrbisAnalyticsController(ZAnalytics analytics, Log log)
{
    public void LogEvent(AnalyticsEvent analyticsEvent)
    {
        log.Info($"Logging event '{analyticsEvent.EventName}'");
        analytics.LogEvent(analyticsEvent, ZAnalytics.Orbis);
    }
}
