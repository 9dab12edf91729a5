using R3;

namespace HoardQuest.Game.Player;

/// <summary>The player's village as other features see it.</summary>
public interface IVillageModel
{
    /// <summary>The village has another level; also raised when the same one is set again.</summary>
    event Action<int>? OnLevelUpdateEvent;

    /// <summary>The player has been congratulated on this village, which is complete.</summary>
    ReadOnlyReactiveProperty<bool> ShowedCongrats { get; }

    /// <summary>The village's number, counted from 0.</summary>
    int Level { get; }

    /// <summary>The name of its architecture.</summary>
    string Skin { get; }

    void SetShowedCongrats(bool value);
}
