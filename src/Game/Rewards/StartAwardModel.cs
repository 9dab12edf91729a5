namespace HoardQuest.Game.Rewards;

/// <summary>Whether a gift waits for the player at the start.</summary>
public sealed class StartAwardModel
{
    public bool IsAvailable { get; set; }
}
