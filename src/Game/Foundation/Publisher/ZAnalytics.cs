using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Publisher;

/// <summary>A service that takes reports of what happens in the game.</summary>
public interface IAnalyticsService
{
    string Name { get; }

    /// <summary>How the service knows this player.</summary>
    string UserId { get; }

    void LogEvent(AnalyticsEvent analyticsEvent);

    /// <summary>Tells the service which player the next events are about.</summary>
    void ReportUserProfile(string? profileId);
}

/// <summary>Hands reports to the services that are named. The game's own ones only write to its log: nothing leaves the machine.</summary>
public sealed class ZAnalytics(Log log)
{
    public const string AppsFlyer = "apps_flyer";
    public const string Orbis = "orbis";

    private readonly List<IAnalyticsService> _services = [];

    /// <summary>The player's id at the service that tracks where players come from; empty, with a logged error, if there is none.</summary>
    public string AppsFlyerUserId
    {
        get
        {
            if (Find(AppsFlyer) is { } service)
            {
                return service.UserId;
            }

            log.Error("Service not initialized");
            return "";
        }
    }

    public void Register(IAnalyticsService service) => _services.Add(service);

    public void LogEvent(AnalyticsEvent analyticsEvent, params ReadOnlySpan<string> serviceNames)
    {
        foreach (string name in serviceNames)
        {
            Find(name)?.LogEvent(analyticsEvent);
        }
    }

    public void ReportUserProfile(string? profileId, string serviceName) => Find(serviceName)?.ReportUserProfile(profileId);

    private IAnalyticsService? Find(string name) => _services.Find(service => service.Name == name);
}
