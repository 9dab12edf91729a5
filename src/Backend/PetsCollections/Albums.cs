using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.PetsCollections;

/// <summary>Opens the albums along the player's road.</summary>
internal static class Albums
{
    /// <summary>Opens all that belong to the cities behind the player's village.</summary>
    /// <returns>Those that were still locked.</returns>
    public static IReadOnlyList<CollectionParameters> Open(Player player)
    {
        var open = player.State.Cards.Collections;
        return
        [
            .. player.Settings<CampaignSettings>().cities
                .Take(player.Level)
                .SelectMany(static city => city.unlockCollections)
                .Where(id => open.TryAdd(id, false))
                .Select(static id => new CollectionParameters { id = id }),
        ];
    }
}
