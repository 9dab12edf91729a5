namespace HoardQuest.Protocol.App;

/// <summary>The settings document "oneSignalSettings": without an application id no messages are sent.</summary>
public sealed record OneSignalSettings
{
    public string oneSignalAppId { get; init => field = value ?? ""; } = "";
    public string oneSignalRESTApiKey { get; init => field = value ?? ""; } = "";
    public string eventStartedTemplateId { get; init => field = value ?? ""; } = "";
    public string freeSpinTemplateId { get; init => field = value ?? ""; } = "";
    public string fullEnergyTemplateId { get; init => field = value ?? ""; } = "";
    public string getTaxesTemplateId { get; init => field = value ?? ""; } = "";
    public string tournamentOverTemplateId { get; init => field = value ?? ""; } = "";
    public string tournamentStartedTemplateId { get; init => field = value ?? ""; } = "";
    public string villageRaidedTemplateId { get; init => field = value ?? ""; } = "";
    public string villageUnderAttackTemplateId { get; init => field = value ?? ""; } = "";
}
