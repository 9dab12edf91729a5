using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Draws the cards that a chest holds.</summary>
internal static class ChestDrop
{
    /// <param name="chest">Says how many cards there are, and how likely each rarity is.</param>
    /// <param name="cards">The cards that can be in it. A rarity without any is never drawn, so that no chest stays shut.</param>
    /// <param name="random">Decides.</param>
    public static IReadOnlyList<CombinedCollectionCardModel> Draw(
        ChestSettings chest, IEnumerable<CombinedCollectionCardModel> cards, Random random)
    {
        var byRarity = cards.ToLookup(static card => card.Rarity);
        (int Chance, CardRarity Rarity)[] chances =
        [
            (chest.chanceOfDropFirstCard, chest.firstCardRarity),
            (chest.chanceOfDropSecondCard, chest.secondCardRarity),
            (chest.chanceOfDropThirdCard, chest.thirdCardRarity),
            (chest.chanceOfDropForthCard, chest.forthCardRarity),
        ];
        var pools = chances.Where(pool => byRarity.Contains(pool.Rarity))
            .Select(pool => (pool.Chance, Cards: byRarity[pool.Rarity].ToArray())).ToArray();
        int total = pools.Sum(static pool => pool.Chance);
        return total == 0 ? [] : [.. Enumerable.Range(0, Math.Max(0, chest.cardCount)).Select(_ => DrawOne())];

        CombinedCollectionCardModel DrawOne()
        {
            int place = random.Next(total);
            var pool = pools.First(pool => (place -= pool.Chance) < 0);
            return pool.Cards[random.Next(pool.Cards.Length)];
        }
    }
}
