using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Where a chest comes from.</summary>
public enum ChestUnlockGamePlacement
{
    Raid = 0,
    Shop = 1,
    Campaign = 2,
    CollectionReward = 3,
    Sales = 4,
    Duel = 5,
}

/// <summary>Opens chests, hands out their cards, and pays for complete collections.</summary>
public interface IGlobalCollectionsController
{
    /// <summary>Starts anew for the player who is signed in now.</summary>
    void Init();

    void UnlockCollection(CollectionParameters collection);

    /// <summary>Done when the player has seen what was in it. Full albums are celebrated after the last chest of a pack.</summary>
    Task UnlockChest(string chestId, ChestUnlockGamePlacement placement, bool isLast = true);

    /// <summary>Trades a complete collection for its rewards; done when the last one is paid.</summary>
    /// <returns>What the server has paid: nothing if it refuses, or if the collection has paid on another computer.</returns>
    Task<IReadOnlyList<RewardItem>> Collect(int collectionId);

    /// <summary>Gives the player these cards, and tells whether the server agrees.</summary>
    Task<bool> GiveCards(params int[] cardIds);
}
