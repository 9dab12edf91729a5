/*
 * Holds the messaging service's ids and one template id per occasion, as a settings block with a
 * static Name. Text that is missing or null becomes an empty string.
 */
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>The account at the service that sends messages to devices; without an application id there are no messages.</summary>
public sealed record OneSignalSettings : ISettings
{
    public static string Name => "oneSignalSettings";

    /// <summary>
    /// Test for an empty string, not for null, to learn whether an id was given.
    /// </summary>
    public string oneSignalAppId { get; init => field = value ?? ""; } = "";
    public string oneSignalRESTApiKey { get; init => field = value ?? ""; } = "";
    /// <summary>
    /// Each template id is separate, so one may be empty while others are set.
    /// </summary>
    public string eventStartedTemplateId { get; init => field = value ?? ""; } = "";
    public string freeSpinTemplateId { get; init => field = value ?? ""; } = "";
    public string fullEnergyTemplateId { get; init => field = value ?? ""; } = "";
    public string getTaxesTemplateId { get; init => field = value ?? ""; } = "";
    public string tournamentOverTemplateId { get; init => field = value ?? ""; } = "";
    public string tournamentStartedTemplateId { get; init => field = value ?? ""; } = "";
    public string villageRaidedTemplateId { get; init => field = value ?? ""; } = "";
    public string villageUnderAttackTemplateId { get; init => field = value ?? ""; } = "";
}
