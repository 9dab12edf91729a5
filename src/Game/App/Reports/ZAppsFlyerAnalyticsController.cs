/*
 * Lets through the events whose names are on a fixed list and sends them to AppsFlyer; others are
 * noted in the log and dropped. A completed purchase is first rebuilt as a monetization event, and
 * may be preceded by a separate event for the first payment. Initialize must run for each player
 * before his purchases, as that event depends on the payer state it stores.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Sends events to the service that follows where players come from, which takes only a few.</summary>
public sealed class ZAppsFlyerAnalyticsController(AnalyticsEventFactoryUtils utils, ZAnalytics analytics, Log log, ZLog zLog)
{
    private const string FirstPayment = "ftd";
    private const string PriceInCents = "value";

    /// <summary>
    /// The query joins four beginnings with four counts into sixteen names, from session_5 to
    /// level_50.
    /// </summary>
    private static readonly HashSet<string> Whitelist =
    [
        ZAnalyticsEventNames.Launch, ZAnalyticsEventNames.VideoStarted, ZAnalyticsEventNames.VideoFinished,
        ZAnalyticsEventNames.IapCompleted,
        ZAnalyticsEventNames.TutorialCompleted,
        .. from milestone in (string[])["session_", "gameplay_started_", "gameplay_finished_", "level_"]
           from count in (int[])[5, 10, 20, 50]
           select $"{milestone}{count}",
    ];

    private bool _isPayer;

    public void Initialize() => _isPayer = utils.IsPayer;

    public void LogEvent(AnalyticsEvent analyticsEvent)
    {
        string name = analyticsEvent.EventName;
        if (!Whitelist.Contains(name))
        {
            zLog.Message<ZAppsFlyerAnalyticsController>($"Does not contain event '{name}' in the whitelist");
            return;
        }

        if (name == ZAnalyticsEventNames.IapCompleted)
        {
            analyticsEvent = NotePayment(analyticsEvent);
        }

        zLog.Message<ZAppsFlyerAnalyticsController>($"Logging event '{name}'");
        analytics.LogEvent(analyticsEvent, ZAnalytics.AppsFlyer);
    }

    private AnalyticsEvent NotePayment(AnalyticsEvent purchase)
    {
        // The stored state differs from the current one when the player has become a payer since
        // Initialize. Storing the new state at once keeps the next purchase from sending the event
        // again.
        if (_isPayer != utils.IsPayer)
        {
            _isPayer = utils.IsPayer;
            zLog.Message<ZAppsFlyerAnalyticsController>($"Logging event '{FirstPayment}'");
            analytics.LogEvent(AnalyticsEvent.Create(FirstPayment, log)!, ZAnalytics.AppsFlyer);
        }

        // A price that is missing or not a long counts as 0 cents.
        int cents = purchase.EventData.GetValueOrDefault(PriceInCents) is long price ? (int)price : 0;
        // Works on a copy of the data, so the event that the caller also sends to Orbis stays as
        // it was. If no monetization event comes back, the plain purchase goes out.
        return AnalyticsMonetizationEvent.Create(new Dictionary<string, object>(purchase.EventData), cents, log) ?? purchase;
    }
}
