using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.App;

/// <summary>Announces a device that may receive messages.</summary>
public sealed class AddOneSignalIdRequest(string pushId, string language)
    : Request<AddOneSignalIdResponse>($"guest/registerOneSignalId/{pushId}/{language}");

/// <summary>Whether the device was registered.</summary>
public sealed record AddOneSignalIdResponse : IResponse
{
    public string error { get; init => field = value ?? ""; } = "";

    [JsonIgnore]
    public bool RequestCompleted => error.Length == 0;
}

/// <summary>Says that the player has come back to the game.</summary>
public sealed class ApplicationActivatedRequest(string oneSignalId)
    : Request<ApplicationStateChangedResponse>($"guest/application/activated/{oneSignalId}");

/// <summary>Says that the player has left the game.</summary>
public sealed class ApplicationDeactivatedRequest(string oneSignalId)
    : Request<ApplicationStateChangedResponse>($"guest/application/deactivated/{oneSignalId}");

/// <summary>Whether the server took notice.</summary>
public sealed record ApplicationStateChangedResponse : IResponse
{
    public bool success { get; init; }
}

/// <summary>Takes the gift for a new player.</summary>
public sealed class StartAwardCollectRequest() : Request<StartAwardCollectResponse>($"guest/startaward/collect");

/// <summary>Whether the gift was paid.</summary>
public sealed record StartAwardCollectResponse : IResponse
{
    public bool successful { get; init; }
}

/// <summary>Reports how often the player has entered and left the slot machine.</summary>
public sealed class SetAnalyticsGameplayDataRequest(long gameplayStarted, long gameplayFinished)
    : Request<SetAnalyticsGameplayDataResponse>($"guest/analytics/gameplay")
{
    public long gameplayStarted { get; } = gameplayStarted;
    public long gameplayFinished { get; } = gameplayFinished;
}

/// <summary>Whether the counts were stored.</summary>
public sealed record SetAnalyticsGameplayDataResponse : IResponse
{
    public bool successful { get; init; }
}
