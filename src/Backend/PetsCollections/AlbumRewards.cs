using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.PetsCollections;

/// <summary>Pays for a full album.</summary>
internal static class AlbumRewards
{
    /// <returns>The reward as the game is told of it.</returns>
    public static CollectionDataRewardParameters Pay(Player player, CollectionRewardSettings reward)
    {
        CollectionDataRewardParameters told = new() { type = reward.type, value = reward.value };
        if (reward.type == CollectionDataRewardType.UnlockPet)
        {
            player.State.Pets.Found.TryAdd(reward.value, new PetRecord());
            return told with { value = WorkOf(reward.value) };
        }

        // Cities aren't goods, and no album gives one.
        if (RewardItem.Of(reward.type, reward.value) is { } goods)
        {
            RewardBook.Pay(player, goods);
        }

        return told;
    }

    // The game knows these pets by their work, and any other by its id.
    private static string WorkOf(string pet) => pet switch
    {
        PetsState.Racoon => "Raid",
        PetsState.Lion => "Attack",
        PetsState.Corgi => "Defense",
        _ => pet,
    };
}
