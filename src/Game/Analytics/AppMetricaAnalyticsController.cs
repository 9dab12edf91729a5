/*
 * Sends the onboarding steps of a player's early sessions to the analytics service, each with the
 * session's number and its duration so far. Balances are added only for the steps that
 * OnboardingEvents marks for them.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.App;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Analytics;

/// <summary>Follows new players through their first two sessions. Each load of a player's game begins with a new one.</summary>
public sealed class AppMetricaAnalyticsController(
    Live<IPlayerModel> playerModel, ZAnalyticsModel analyticsModel, ProjectBuildSettings buildSettings, ZAnalytics analytics, GameLoop loop, Log log)
{
    private const int LastSession = 2;

    /// <summary>
    /// Taken on construction, so durations count from there and an instance mustn't outlive its
    /// session.
    /// </summary>
    private readonly DateTimeOffset _sessionStart = loop.RealTime.GetUtcNow();

    public void LogAppEvent(AnalyticsAppEvent logEventName)
    {
        // Session 2 still reports and session 3 doesn't. Events without an onboarding name are
        // dropped here.
        if (!buildSettings.AnalyticsEnabled || analyticsModel.SessionId > LastSession || !OnboardingEvents.TryGet(logEventName, out string name, out bool hasBalances))
        {
            return;
        }

        var step = AnalyticsEvent.Create(name, log)!;
        var player = playerModel.Value;
        if (hasBalances)
        {
            step.Parameter("resource1_balance", player.EnergyAmount.CurrentValue).Parameter("resource2_balance", player.MoneyAmount.CurrentValue);
        }

        // Without a profile the step is still sent, only without the id.
        if (player.Profile.CurrentValue is { } profile)
        {
            step.Parameter("profileID", profile.Uid);
        }

        // A session id of 0 is reported as 1.
        step.Parameter("session_count", Math.Max(1, analyticsModel.SessionId))
            .Parameter("game_session_duration", (loop.RealTime.GetUtcNow() - _sessionStart).TotalMilliseconds);
        analytics.LogEvent(step, LocalEventLog.Onboarding);
    }
}
