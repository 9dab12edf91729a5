using HoardQuest.Game.Monetisation;
using R3;

namespace HoardQuest.Game.Village;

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

    /// <summary>What is offered to a player who can't pay for a building.</summary>
    SaleData? NotEnoughCoinsSale { get; }

    void SetShowedCongrats(bool value);
}
