/*
 * Reports the onboarding steps of a player's first two sessions to the onboarding service.
 * LogAppEvent filters by settings, session and the table in OnboardingEvents, then adds balances
 * and player data where they apply. Events that fail a filter are dropped silently.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;

namespace HoardQuest.Game.App.Reports;

/// <summary>Follows new players through their first two sessions. Each load of a player's game creates a new instance.</summary>
public sealed class AppMetricaAnalyticsController(
    Container container,
    AnalyticsEventFactoryUtils utils,
    ProjectBuildSettings buildSettings,
    ZAnalytics analytics,
    GameLoop loop,
    Log log)
{
    private const int LastSession = 2;

    private readonly DateTimeOffset _sessionStart = loop.RealTime.GetUtcNow();

    public void LogAppEvent(AnalyticsAppEvent logEventName)
    {
        // Sessions 1 and 2 pass, 3 and later don't. Reading the session id also sets it to 1 in
        // the model if the server hasn't given one yet.
        if (!buildSettings.IsAnalyticsEnabled || utils.GameSessionId > LastSession
            || !OnboardingEvents.TryGet(logEventName, out string name, out bool hasBalances))
        {
            return;
        }

        var step = AnalyticsEvent.Create(name, log)!;
        if (hasBalances)
        {
            step.Parameter("resource1_balance", utils.Spins).Parameter("resource2_balance", utils.Coins);
        }

        // Before the player model is bound, the step is still logged, but without profile, session
        // count or duration.
        if (container.TryResolve<IPlayerModel>(out var player))
        {
            AddPlayer(step, player);
            analytics.ReportUserProfile(player.Profile.CurrentValue?.Uid, LocalEventLog.Onboarding);
        }

        analytics.LogEvent(step, LocalEventLog.Onboarding);
    }

    private void AddPlayer(AnalyticsEvent step, IPlayerModel player)
    {
        if (player.Profile.CurrentValue is { } profile)
        {
            step.Parameter("profileID", profile.Uid);
        }

        // The duration is in milliseconds since this instance was created: 90 seconds give 90000.
        step.Parameter("session_count", utils.GameSessionId)
            .Parameter("game_session_duration", (loop.RealTime.GetUtcNow() - _sessionStart).TotalMilliseconds);
    }
}
