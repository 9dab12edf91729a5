/*
 * Checks how ChestDrop.Draw spreads a chest's cards over the rarities, using one chest of 1000
 * cards. The private Draw builds the cards that can be won, calls the real one with a fixed seed,
 * and counts the result by rarity.
 */
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.Tests.PetsCollections;

public sealed class ChestDropTests
{
    /// <summary>
    /// The chances add up to 100, so 1000 cards should give about 600, 300, 100 and 0.
    /// </summary>
    private static readonly ChestSettings Chest = new()
    {
        cardCount = 1000,
        chanceOfDropFirstCard = 60, firstCardRarity = CardRarity.Normal,
        chanceOfDropSecondCard = 30, secondCardRarity = CardRarity.Unusual,
        chanceOfDropThirdCard = 10, thirdCardRarity = CardRarity.Rare,
        chanceOfDropForthCard = 0, forthCardRarity = CardRarity.Immortal,
    };

    [Fact]
    public void Cards_come_as_often_as_their_rarity_says()
    {
        int[] counts = Draw(Chest, CardRarity.Normal, CardRarity.Unusual, CardRarity.Rare, CardRarity.Immortal);

        Assert.InRange(counts[0], 550, 650);
        Assert.InRange(counts[1], 250, 350);
        Assert.InRange(counts[2], 60, 140);
        Assert.Equal(0, counts[3]);
    }

    /// <summary>A player who can win only cards of one rarity gets those, and never an empty chest.</summary>
    [Fact]
    public void A_rarity_without_cards_leaves_its_share_to_the_others() => Assert.Equal([1000, 0, 0, 0], Draw(Chest, CardRarity.Normal));

    /// <summary>
    /// Three ways to get nothing: no cards at all, cards only of a rarity whose chance is 0, and a
    /// negative card count, which must not throw.
    /// </summary>
    [Fact]
    public void Where_nothing_can_be_won_nothing_is_drawn()
    {
        Assert.Equal([0, 0, 0, 0], Draw(Chest));
        Assert.Equal([0, 0, 0, 0], Draw(Chest, CardRarity.Immortal));
        Assert.Equal([0, 0, 0, 0], Draw(Chest with { cardCount = -1 }, CardRarity.Normal));
    }

    private static int[] Draw(ChestSettings chest, params CardRarity[] rarities)
    {
        // Two cards for each listed rarity, with the same ids in each.
        var cards = rarities.SelectMany(static rarity =>
            new[] { 1, 2 }.Select(number => new CombinedCollectionCardModel(new() { id = number, rarity = rarity }, count: 0)));
        var drawn = ChestDrop.Draw(chest, cards, new Random(1)).ToLookup(static card => card.Rarity);
        // One count for each value of CardRarity, in the order of the enum; a rarity that was not
        // drawn counts 0.
        return [.. Enum.GetValues<CardRarity>().Select(rarity => drawn[rarity].Count())];
    }
}
