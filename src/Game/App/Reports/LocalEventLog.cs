using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.App.Reports;

/// <summary>Takes the place of a service outside: what would be sent there stands in the game's own log.</summary>
public sealed class LocalEventLog(string name, Log log) : IAnalyticsService
{
    /// <summary>The service that gets the first steps of new players.</summary>
    public const string Onboarding = "onboarding";

    public string Name => name;

    public string UserId => "";

    public void LogEvent(AnalyticsEvent analyticsEvent)
    {
        var data = analyticsEvent.EventData.Select(static entry =>
            string.Create(CultureInfo.InvariantCulture, $"{entry.Key}={entry.Value}"));
        log.Info($"[Analytics] {name}: {string.Join(", ", data)}");
    }

    public void ReportUserProfile(string? profileId) => log.Info($"[Analytics] {name}: user profile with profileID={profileId}");
}
