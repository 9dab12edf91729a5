using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Asks whom the next raid visits.</summary>
public sealed class RaidVictimRequest() : Request<VictimResponse>($"guest/victim/raid");

/// <summary>Asks whom the next attack hits.</summary>
public sealed class AttackVictimRequest() : Request<VictimResponse>($"guest/victim/attack");

/// <summary>The next victim, as the slot machine shows it.</summary>
public sealed record VictimResponse : IResponse
{
    public string name { get; init => field = value ?? ""; } = "";

    /// <summary>Coins to be had there, before the bet.</summary>
    public long reward { get; init; }

    /// <summary>The number of a built-in picture, or an address.</summary>
    public string avatar { get; init => field = value ?? ""; } = "";
}
