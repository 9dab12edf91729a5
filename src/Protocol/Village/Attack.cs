using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Protocol.Village;

/// <summary>Asks for the village that the attack hits.</summary>
public sealed class PlayerAttackRequest() : Request<PlayerAttackResponse>($"guest/village/attack");

/// <summary>Asks for a village to attack. The server answers as to a <see cref="PlayerAttackRequest"/>.</summary>
public sealed class PlayerFakeAttackRequest() : Request<PlayerAttackResponse>($"guest/fake/randomEnemyVillage");

/// <summary>Asks for the village of a chosen friend to attack.</summary>
public sealed class PlayerConcreteAttackRequest(string uid, string key)
    : Request<PlayerAttackResponse>($"guest/village/attack/concrete/{uid}/{key}");

/// <summary>The village under attack, and what a hit pays.</summary>
public sealed record PlayerAttackResponse : IResponse
{
    public VillageParameters village { get; init => field = value ?? new(); } = new();
    public PlayerAttackRewards rewards { get; init => field = value ?? new(); } = new();

    /// <summary>The shot will be blocked.</summary>
    public bool isDefenceAvailable { get; init; }

    /// <summary>The player's pet strikes through the defence.</summary>
    public bool isDefenceAvoidedByAttackPet { get; init; }

    /// <summary>A pet, not a shield, blocks the shot.</summary>
    public bool isDefenceCalledByDefencePet { get; init; }

    public int multiplier { get; init; }
    public VictimResponse victim { get; init => field = value ?? new(); } = new();
    public IReadOnlyList<OutputOpponent> friendsAsVictims { get; init => field = value ?? []; } = [];
}

/// <summary>What a hit on each building does and pays.</summary>
public sealed record PlayerAttackRewards
{
    public PlayerAttackRewardsBuilding home { get; init => field = value ?? new(); } = new();
    public PlayerAttackRewardsBuilding wall { get; init => field = value ?? new(); } = new();
    public PlayerAttackRewardsBuilding statue { get; init => field = value ?? new(); } = new();
    public PlayerAttackRewardsBuilding townHall { get; init => field = value ?? new(); } = new();
    public PlayerAttackRewardsBuilding marketPlace { get; init => field = value ?? new(); } = new();
}

/// <summary>What a hit on one building does and pays.</summary>
public sealed record PlayerAttackRewardsBuilding
{
    public long nextLevel { get; init; }

    /// <summary>Before the multiplier.</summary>
    public long coins { get; init; }

    public HouseStatus nextStatus { get; init; }
    public int multiplier { get; init; }
}

/// <summary>A friend who can be attacked instead.</summary>
public sealed record OutputOpponent
{
    public string Avatar { get; init => field = value ?? ""; } = "";
    public string Name { get; init => field = value ?? ""; } = "";
    public long Coins { get; init; }
    public long Rating { get; init; }
    public string CountryCode { get; init => field = value ?? ""; } = "";
    public string Uid { get; init => field = value ?? ""; } = "";
    public string Key { get; init => field = value ?? ""; } = "";
}

/// <summary>Shoots at a building.</summary>
public sealed class VillageAttackRequest(HouseBonus building) : Request<VillageAttackResponse>($"guest/village/attack/{(int)building}");

/// <summary>What the shot has paid.</summary>
public sealed record VillageAttackResponse : IResponse
{
    public int level { get; init; }

    /// <summary>2 when the shot was refused, 1 when it was accepted with a warning.</summary>
    public int result { get; init; }

    public long coins { get; init; }
    public string error { get; init => field = value ?? ""; } = "";
    public int rating { get; init; }
}
