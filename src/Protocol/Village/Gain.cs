using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.Village;

/// <summary>Adds the coins from a visit to a village that the game has made up, or takes the price of a chest.</summary>
public sealed class GainRequest() : Request<GainResponse>($"guest/gain")
{
    public long addCoins { get; init; }
    public long addEnergy { get; init; }
    public long addFood { get; init; }
    public long addExperience { get; init; }

    public GainRequestData data => new(addCoins, addEnergy, addFood, addExperience);
}

/// <summary>The amounts of a gain, repeated as one member.</summary>
public sealed record GainRequestData(long addCoins, long addEnergy, long addFood, long addExperience);

/// <summary>The balances after the gain.</summary>
public sealed record GainResponse : IResponse
{
    public long nextValueOfCoins { get; init; }
    public long nextValueOfEnergy { get; init; }
    public long nextValueOfFood { get; init; }
    public long nextValueOfExperience { get; init; }
}
