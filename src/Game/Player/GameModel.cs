namespace HoardQuest.Game.Player;

/// <summary>How energy comes back.</summary>
public interface IGameModel
{
    /// <summary>Energy added at each step.</summary>
    long EnergyRecover { get; }

    /// <summary>Milliseconds from one step to the next.</summary>
    long IncreaseEnergyTimeout { get; }
}

public sealed class GameModel : IGameModel
{
    public long EnergyRecover { get; set; }

    public long IncreaseEnergyTimeout { get; set; }
}
