using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>The player's own village, as the rest of the game needs to know it.</summary>
public interface IVillageModel
{
    /// <summary>Hears of the new level, also when it is set to the old one.</summary>
    event Action<int>? OnLevelUpdateEvent;

    /// <summary>How many villages the player has finished; what is unlocked depends on it.</summary>
    int Level { get; }

    /// <summary>The name of the art that belongs to the level.</summary>
    string Skin { get; }

    /// <summary>The player was congratulated on the finished village.</summary>
    ReadOnlyReactiveProperty<bool> ShowedCongrats { get; }

    /// <summary>Offered when a building costs more than the player has.</summary>
    SaleData? NotEnoughCoinsSale { get; }

    void SetShowedCongrats(bool value);
}
