/*
 * Joins the game's settings with the player's holdings into one model. The settings decide what
 * exists, and the player's data adds counts and open collections. Pictures are requested last and
 * not awaited, so the model is returned while sprites may still be null.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Puts together what there is to collect and what the player has of it.</summary>
public sealed class CollectionsModelAndDataCombinator(CollectionsModel player, BaseCollectionsData data, ISpriteLoader sprites)
{
    public CombinedCollectionsModel CombineModelWithData()
    {
        // A card that the player lacks gets the count 0, and a player's card that the settings
        // don't know is left out.
        var cards = data.Cards.Values
            .Select(card => new CombinedCollectionCardModel(card, player.Cards.GetValueOrDefault(card.id)?.count ?? 0))
            .ToLookup(static card => card.CollectionId);
        // A collection without cards gets an empty list, and one without a player's entry becomes
        // locked.
        var collections = data.Collections.ToDictionary(
            static collection => collection.Key,
            collection => new CombinedCollectionModel(
                collection.Value, [.. cards[collection.Key]], player.Collections.GetValueOrDefault(collection.Key)));
        foreach (var collection in collections.Values)
        {
            _ = Find(data.Collections[collection.Id].Settings.sprite, found => collection.Sprite = found);
            foreach (var card in collection.Cards)
            {
                _ = Find(data.Cards[card.Id].sprite, found => card.Sprite = found);
            }
        }

        return new CombinedCollectionsModel(collections);
    }

    private async Task Find(string name, Action<PictureId?> show)
    {
        if (name.Length > 0)
        {
            show(await sprites.LoadByName(name));
        }
    }
}
