/*
 * Checks which changes of coins a player may report through GainRequest. Server.Change first
 * prepares the state that justifies a gain or a purchase, then the request is sent as the game
 * would send it. A refusal is an answer with status OK and no content, which Send returns as null,
 * so the tests compare the balance as well.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Players;

public sealed class GainTests
{
    /// <summary>
    /// For these bets 8700 and 3120 are the highest sums paid, and one coin more is refused as a
    /// whole instead of being cut to the limit.
    /// </summary>
    [Theory]
    [InlineData(SlotType.Attack, 3, 8700, true)]
    [InlineData(SlotType.Attack, 3, 8701, false)]
    [InlineData(SlotType.Raid, 2, 3120, true)]
    [InlineData(SlotType.Raid, 2, 3121, false)]
    public async Task A_made_up_visit_pays_once_and_within_its_bet(SlotType kind, int bet, long coins, bool isPaid)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.State.Visit = new VisitState(kind, bet, "bot01"));
        long before = (await player.Balances()).coins;

        // The same gain is sent twice because a paid visit is used up: the second must fail
        // although its sum is within the bet.
        var first = await player.Send(new GainRequest { addCoins = coins });
        var second = await player.Send(new GainRequest { addCoins = coins });

        Assert.Equal(isPaid, first is not null);
        Assert.Null(second);
        Assert.Equal(before + (isPaid ? coins : 0), (await player.Balances()).coins);
    }

    [Fact]
    public async Task A_chest_costs_its_price_in_the_village_that_sells_it()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        long price = 0;
        await server.Change(player, state =>
        {
            state.State.Village = VillageState.Empty(3);
            price = state.Call.Tuning.Settings<HoardQuest.Protocol.Monetisation.DynamicIapSettings>()
                .shopSettings.chests[3]["chest_1"].value;
            // Adds the difference, which may be negative, so that the player owns exactly the
            // price.
            state.AddCoins(price - state.Coins);
        });

        // One coin less than the price is refused even though the player could pay it. The exact
        // price then leaves 0, and the same purchase fails for want of coins.
        Assert.Null(await player.Send(new GainRequest { addCoins = 1 - price }));
        Assert.Equal(0, (await player.Send(new GainRequest { addCoins = -price }))!.nextValueOfCoins);
        Assert.Null(await player.Send(new GainRequest { addCoins = -price }));
        Assert.Equal(0, (await player.Balances()).coins);
    }
}
