using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Slot;

/// <summary>Turns the wheel for free.</summary>
public sealed class WheelFreeSpinRequest() : Request<WheelFreeSpinResponse>($"guest/wheel/random/free");

/// <summary>Turns the wheel for energy.</summary>
public sealed class WheelSpinForEnergyRequest() : Request<WheelSpinForEnergyResponse>($"guest/wheel/random/energy");

/// <summary>What a turn of the wheel has won.</summary>
public abstract record WheelSpinResponse : IResponse
{
    public int sector { get; init; }
    public long winAmount { get; init; }

    /// <summary>Milliseconds; below 0 the free turn is ready.</summary>
    public long timeLeftUntilFreeSpin { get; init; }

    /// <summary>The player's energy after the turn.</summary>
    public long energy { get; init; }

    /// <summary>The energy that the next paid turn costs.</summary>
    public long startupCostPerEnergy { get; init; }
}

/// <summary>What the free turn has won.</summary>
public sealed record WheelFreeSpinResponse : WheelSpinResponse;

/// <summary>What the paid turn has won.</summary>
public sealed record WheelSpinForEnergyResponse : WheelSpinResponse;

/// <summary>What a paid turn costs and wins, and when the next free one is ready.</summary>
public sealed record WheelResponse : IResponse
{
    public long energyPrice { get; init; }

    /// <summary>What a paid turn multiplies its win by.</summary>
    public int eliteWheelWinFactor { get; init; }

    /// <summary>Milliseconds; below 0 the free turn is ready.</summary>
    public long timeLeftUntilFreeSpin { get; init; }
}
