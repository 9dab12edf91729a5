using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Asks whom the next raid visits.</summary>
public sealed class RaidVictimRequest() : Request<VictimResponse>($"guest/victim/raid");

/// <summary>Asks whom the next attack hits.</summary>
public sealed class AttackVictimRequest() : Request<VictimResponse>($"guest/victim/attack");

/// <summary>The victim of a visit, as the game shows them.</summary>
public sealed record VictimResponse : IResponse
{
    public string name { get; init => field = value ?? ""; } = "";

    /// <summary>The coins that the game promises for the visit.</summary>
    public long reward { get; init; }

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string avatar { get; init => field = value ?? ""; } = "";
}
