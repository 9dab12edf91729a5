namespace HoardQuest.Game.Village;

/// <summary>The player's village as other features see it.</summary>
public interface IVillageModel
{
    /// <summary>The village has another level; also raised when the same one is set again.</summary>
    event Action<int>? OnLevelUpdateEvent;

    int Level { get; }
}
