using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>A city of the campaign map.</summary>
public sealed class CityModel(int id, CityState state)
{
    /// <summary>Raised when the city's state has changed, with the city and its state before.</summary>
    public event Action<CityModel, CityState>? OnStateChangedEvent;

    public event Action<CityModel, int>? OnHealthChangedEvent;

    public int Id { get; } = id;

    public CityState State { get; private set; } = state;

    /// <summary>Hits that it can still take.</summary>
    public int Health { get; private set; }

    /// <summary>None if it was never attacked.</summary>
    public DateTimeOffset? LastAttackedAt { get; set; }

    /// <summary>The catapult stays at home until the village is finished. A riot needs none.</summary>
    public bool CanBeAttacked(VillageModel village) => State == CityState.Resistance || (State == CityState.Enemy && village.IsComplete);

    public void SetState(CityState current)
    {
        if (current == State)
        {
            return;
        }

        var previous = State;
        State = current;
        OnStateChangedEvent?.Invoke(this, previous);
    }

    public void SetHealth(int health)
    {
        if (health == Health)
        {
            return;
        }

        Health = health;
        OnHealthChangedEvent?.Invoke(this, health);
    }

    /// <summary>Takes over what another record says of the same city.</summary>
    public void SetValue(CityModel value)
    {
        SetState(value.State);
        SetHealth(value.Health);
        LastAttackedAt = value.LastAttackedAt;
    }
}
