/*
 * Sends the analytics events of a visit and keeps a gameplay funnel open from Start to Finish, so
 * the two calls belong in pairs.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Reports the course of a visit.</summary>
public sealed class VisitAnalytics(IAnalyticsController analytics)
{
    /// <summary>
    /// Stays null if no funnel controller is bound; the events are then sent without a funnel.
    /// </summary>
    [Inject(Optional = true)] private readonly IFunnelController? _funnels;

    public void Start(ZAnalyticsGameplayType gameplay)
    {
        // Opened before the first event and, in Finish, closed after the last, so that both are
        // logged while the funnel is open.
        _funnels?.GetOrCreate(ZAnalyticsEventConstants.FunnelGameplayKey);
        Log(ZAnalyticsEventNames.GameplayStarted, gameplay);
    }

    public void Finish(ZAnalyticsGameplayType gameplay)
    {
        Log(ZAnalyticsEventNames.GameplayFinished, gameplay);
        _funnels?.Close(ZAnalyticsEventConstants.FunnelGameplayKey);
    }

    /// <summary>
    /// Logs the coins as given, so any bet must already be multiplied in.
    /// </summary>
    public void Earn(long coins, ZAnalyticsMovementReasonType reason) =>
        AnalyticsHelper.LogReceiveRewardGoodEvent(analytics, coins, ZAnalyticsGoodsType.Coins, reason);

    public void Report(AnalyticsAppEvent appEvent, params IEnumerable<(string Name, object? Value)> parameters) =>
        analytics.LogAppEvent(appEvent, parameters);

    private void Log(string name, ZAnalyticsGameplayType gameplay) => analytics.LogAppEvent(
        AnalyticsAppEvent.ZGameplay, (ZAnalyticsEventConstants.NameField, name), (ZAnalyticsEventConstants.GameplayParam, gameplay));
}
