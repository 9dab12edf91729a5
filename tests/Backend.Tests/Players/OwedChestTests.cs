/*
 * Checks that a paid chest stays on record until the game opens it. The test puts chests into the
 * reward book through server.Change, has the game hand in cards, and starts the game again by
 * asking for the game model. The outcome is read from the player's stored rewards.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Backend.Tests.Players;

public sealed class OwedChestTests
{
    [Fact]
    public async Task A_chest_that_the_game_was_kept_from_opening_waits_at_the_next_start()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join(village: 9);
        await player.Ask(new GameModelMainRequest());
        await server.Change(player, static state =>
        {
            RewardBook.OweChest(state, "chest_1");
            RewardBook.Pay(state, "shop.chest_2");
        });
        int[] cards = [1, 1];
        Assert.True((await player.Ask(new CardsGiveRequest(cards)))!.successful);

        // Two starts in a row must not count the waiting chest twice, so its counter stays 1.
        // Assert.Single also fails if a record for chest_1 is left beside it.
        await player.Ask(new GameModelMainRequest());
        await player.Ask(new GameModelMainRequest());

        var waiting = Assert.Single(
            (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Values,
            static reward => reward.RewardId.StartsWith("shop.", StringComparison.Ordinal));
        Assert.Equal(("shop.chest_2", false, 1), (waiting.RewardId, waiting.IsIssued, waiting.RewardReceivedCounter));
    }
}
