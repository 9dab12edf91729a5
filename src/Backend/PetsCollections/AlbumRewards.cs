using System.Globalization;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.PetsCollections;

/// <summary>Pays for a full album.</summary>
internal static class AlbumRewards
{
    /// <returns>The reward as the game is told of it.</returns>
    public static CollectionDataRewardParameters Pay(Player player, CollectionRewardSettings reward)
    {
        CollectionDataRewardParameters told = new() { type = reward.type, value = reward.value };
        switch (reward.type)
        {
            case CollectionDataRewardType.UnlockPet:
                player.State.Pets.Found.TryAdd(reward.value, new PetRecord());
                return told with { value = WorkOf(reward.value) };
            case CollectionDataRewardType.Coins:
                player.AddCoins(Amount(reward));
                break;
            case CollectionDataRewardType.Energy:
                player.AddEnergy(Amount(reward));
                break;
            case CollectionDataRewardType.Food:
                player.State.Pets.Food += Amount(reward);
                break;
            case CollectionDataRewardType.PetExperience:
                player.State.Pets.Experience += Amount(reward);
                break;
            case CollectionDataRewardType.Chest:
                RewardBook.OweChest(player, reward.value);
                break;
        }

        // Cities open on the map.
        return told;
    }

    private static long Amount(CollectionRewardSettings reward) => long.Parse(reward.value, CultureInfo.InvariantCulture);

    // The game knows a new pet by its work.
    private static string WorkOf(string pet) => pet switch
    {
        PetsState.Racoon => "Raid",
        PetsState.Lion => "Attack",
        _ => "Defense",
    };
}
