using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Takes the gift for running out of energy, which each player gets once.</summary>
public sealed class ZeroEnergyRewardRequest() : Request<ZeroEnergyRewardResponse>($"guest/profile/zero/energy/reward");

/// <summary>The gift was paid.</summary>
public sealed record ZeroEnergyRewardResponse : IResponse;

/// <summary>Asks for energy that a guided spin lacks.</summary>
public sealed class GetFreeEnergyRequest(long count) : Request<GetFreeEnergyResponse>($"guest/getFreeEnergy/{count}");

/// <summary>The energy granted.</summary>
public sealed record GetFreeEnergyResponse : IResponse
{
    public long energyReceived { get; init; }
}
