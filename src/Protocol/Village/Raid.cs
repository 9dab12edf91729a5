using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Protocol.Village;

/// <summary>Asks for the village that the raid visits.</summary>
public sealed class PlayerRaidRequest() : Request<PlayerRaidResponse>($"guest/village/raid");

/// <summary>Asks for a village to raid. The server answers as to a <see cref="PlayerRaidRequest"/>.</summary>
public sealed class PlayerFakeRaidRequest() : Request<PlayerRaidResponse>($"guest/fake/randomRaidVillage");

/// <summary>The village to raid, and what lies in its ground.</summary>
public sealed record PlayerRaidResponse : IResponse
{
    public VillageParameters village { get; init => field = value ?? new(); } = new();
    public int availableDigs { get; init; }

    /// <summary>A pet digs once more after the last dig.</summary>
    public bool isPetAvailable { get; init; }

    /// <summary>In the order of digging, whichever pit is chosen.</summary>
    public IReadOnlyList<PitParameters> pits { get; init => field = value ?? []; } = [];

    /// <summary>Before the multiplier.</summary>
    public long additionalCoins { get; init; }

    /// <summary>Before the multiplier.</summary>
    public long clearCoins { get; init; }

    public int multiplier { get; init; }
    public VictimResponse victim { get; init => field = value ?? new(); } = new();
}

/// <summary>What one dig finds.</summary>
public sealed record PitParameters
{
    /// <summary>Before the multiplier; 0 is an empty pit.</summary>
    public long coins { get; init; }

    /// <summary>A chest's id; the coins then don't count.</summary>
    public string gameObject { get; init => field = value ?? ""; } = "";
}

/// <summary>Ends a raid with the finds that were dug up, in their order: "0-1-2".</summary>
public sealed class VillageFinishRaidRequest(string pits) : Request<VillageFinishRaidResponse>($"guest/village/raid/finish/{pits}");

/// <summary>Whether the raid was paid. If it was, the error is empty.</summary>
public sealed record VillageFinishRaidResponse : IResponse
{
    public int result { get; init; }
    public string error { get; init => field = value ?? ""; } = "";
}
