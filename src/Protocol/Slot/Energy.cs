using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Takes the gift for running out of energy, which each player gets once.</summary>
public sealed class ZeroEnergyRewardRequest() : Request<ZeroEnergyRewardResponse>($"guest/profile/zero/energy/reward");

/// <summary>The player has the gift.</summary>
public sealed record ZeroEnergyRewardResponse : IResponse
{
    /// <summary>Whether nothing was paid now, because the player had taken the gift before.</summary>
    public bool refused { get; init; }
}

/// <summary>Asks for energy that a guided spin lacks.</summary>
public sealed class GetFreeEnergyRequest(long count) : Request<GetFreeEnergyResponse>($"guest/getFreeEnergy/{count}");

/// <summary>The energy granted.</summary>
public sealed record GetFreeEnergyResponse : IResponse
{
    public long energyReceived { get; init; }
}
