/*
 * Adds cards to the player's collection, pays for complete albums and lets developers unlock an
 * album. All three calls work on State.Cards: Counts holds the copies of each card, Chests those
 * still to be opened, and Collections the unlocked albums, with true once the reward was
 * collected. Give and Collect check everything before they change anything, so a refused call
 * leaves cards, chests and albums as they were.
 */
using System.Globalization;
using HoardQuest.Backend.Calls;
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.PetsCollections;

/// <summary>Books the cards that chests give, and trades full albums for their rewards.</summary>
internal static class CardCalls
{
    public static void Add(CallMap calls)
    {
        calls.Play("guest/collections/cards/give/{cards?}", Give);
        calls.Play("guest/collections/collection/collect/{collection}", Collect);
        calls.Play("guest/collections/collection/unlock/{collection}", Unlock);
    }

    private static CardsGiveResponse Give(Player player)
    {
        var settings = player.Settings<CollectionsSettings>();
        string[] names = player.Call.Text("cards").Split(',', StringSplitOptions.RemoveEmptyEntries);
        // The game doesn't say which chest it opened, so the smallest waiting one that can hold
        // that many cards is taken: with chests of 3, 5 and 8 cards, 4 names open the one with 5.
        // A chest missing from the settings compares as null and drops out, which keeps the lookup
        // in MinBy from failing.
        string? chest = player.State.Cards.Chests.Keys
            .Where(id => settings.chests.GetValueOrDefault(id)?.cardCount >= names.Length)
            .MinBy(id => settings.chests[id].cardCount);
        if (chest is null && !player.Call.IsForDevelopers)
        {
            return new();
        }

        var known = settings.cards.Values.ToDictionary(static card => (int)card.id);
        List<CollectionCardModelSettings> cards = [];
        foreach (string name in names)
        {
            // Only plain digits pass, without sign or spaces. One bad name, or a card of an album
            // that is still locked, refuses the whole list.
            if (!int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
                || !known.TryGetValue(id, out var card)
                || !player.State.Cards.Collections.ContainsKey(card.collectionId))
            {
                return new();
            }

            cards.Add(card);
        }

        var counts = player.State.Cards.Counts;
        foreach (var card in cards)
        {
            // A card named twice counts twice: "7,7" takes a count of 1 to 3.
            counts[(int)card.id] = counts.GetValueOrDefault((int)card.id) + 1;
        }

        if (chest is not null)
        {
            player.State.Cards.Open(chest);
            RewardBook.NoteOpened(player, chest);
            player.State.Visit = player.State.Visit?.Without(chest);
        }

        // All of them: the player may have found others on another computer.
        return new()
        {
            successful = true,
            cardModels = [.. known.Values.Where(card => counts.ContainsKey((int)card.id)).Select(card => Describe(player, card))],
        };
    }

    private static CollectResponse Collect(Player player)
    {
        var settings = player.Settings<CollectionsSettings>();
        var state = player.State.Cards;
        long id = player.Call.Number("collection");
        // The flag isCollected keeps the album's state from before this call, which the rewards
        // below depend on once the entry has been set to true.
        if (settings.collections.FirstOrDefault(collection => collection.id == id) is not { } album
            || !state.Collections.TryGetValue(album.id, out bool isCollected))
        {
            return new();
        }

        // Different cards are counted here, not copies: three of one card and one of another make
        // 2. The copies stay with the player after the album is traded.
        CollectionCardModelSettings[] owned =
            [.. settings.cards.Values.Where(card => card.collectionId == album.id && state.Counts.GetValueOrDefault((int)card.id) > 0)];
        if (owned.Length < album.needCount)
        {
            return new();
        }

        state.Collections[album.id] = true;
        return new()
        {
            successful = true,
            cards = owned.ToDictionary(static card => $"{card.id}", card => Describe(player, card)),
            // The album may have been collected in another game of the player. This one still shows the pet, but nothing is paid twice.
            rewards =
            [
                .. album.rewards.Where(reward => !isCollected || reward.type == CollectionDataRewardType.UnlockPet)
                    .Select(reward => AlbumRewards.Pay(player, reward) with { collectionId = album.id }),
            ],
        };
    }

    private static CollectionUnlockResponse Unlock(Player player)
    {
        long id = player.Call.Number("collection");
        if (!player.Call.IsForDevelopers
            || player.Settings<CollectionsSettings>().collections.FirstOrDefault(collection => collection.id == id) is not { } album)
        {
            return new();
        }

        // TryAdd leaves an album that was already collected as it is, so unlocking it again can't
        // make its reward payable a second time.
        player.State.Cards.Collections.TryAdd(album.id, false);
        return new() { successful = true, collectionModel = new() { id = album.id, collected = player.State.Cards.Collections[album.id] } };
    }

    /// <summary>
    /// The card must have an entry in Counts, or the lookup throws. Both callers filter for that
    /// first.
    /// </summary>
    private static CollectionCardParameters Describe(Player player, CollectionCardModelSettings card) =>
        new() { id = (int)card.id, collectionId = card.collectionId, count = player.State.Cards.Counts[(int)card.id] };
}
