/*
 * Checks how a player's energy grows with time, how it is spent and which requests add to it. A
 * test starts its own server, joins a player and moves server.Time by hand, so waiting times are
 * exact. Server.Change works directly on the player's state, while Get and Ask use the game's
 * requests. Elapsed time shows at the next call, so the clock is advanced first and the energy
 * looked at afterwards.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Tests.Players;

public sealed class EnergyTests
{
    /// <summary>
    /// A joined player has 50 energy, so 40 are left, and a step lasts 300 seconds. With 2999 and
    /// 3000 the first call grants nine steps and must keep the other 299 seconds, or the second
    /// would not reach 50.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 40)]
    [InlineData(0, 299, 40)]
    [InlineData(0, 300, 41)]
    [InlineData(2999, 3000, 50)]
    [InlineData(1, 3600 * 24 * 30, 50)]
    public async Task Time_brings_energy_in_whole_steps_up_to_the_maximum(int firstCall, int secondCall, int expected)
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await server.Join();
        await server.Change(player, state => Assert.True(state.TakeEnergy(10)));
        server.Time.Advance(TimeSpan.FromSeconds(firstCall));
        await player.Get("guest/profile/load");
        server.Time.Advance(TimeSpan.FromSeconds(secondCall - firstCall));

        await player.Get("guest/profile/load");

        Assert.Equal(expected, (await player.Balances()).energy);
    }

    [Fact]
    public async Task A_full_store_begins_its_next_step_when_it_is_opened_and_keeps_what_was_won()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.AddEnergy(30));
        // Ten steps and 299 seconds pass, yet the 80 must neither grow nor be cut to the maximum
        // of 50.
        server.Time.Advance(TimeSpan.FromSeconds(3299));
        await server.Change(player, state => Assert.Equal(80, state.Energy));

        // Taking 31 leaves 49 and starts the step here. Had steps run on from the beginning, one
        // would fall due at 3300 seconds and show at the next look, at 3598.
        await server.Change(player, state => Assert.True(state.TakeEnergy(31)));
        server.Time.Advance(TimeSpan.FromSeconds(299));
        await server.Change(player, state => Assert.Equal(49, state.Energy));
        server.Time.Advance(TimeSpan.FromSeconds(1));
        await server.Change(player, state => Assert.Equal(50, state.Energy));
    }

    [Fact]
    public async Task Whoever_plays_on_waits_no_longer_for_the_next_energy()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => Assert.True(state.TakeEnergy(10)));
        server.Time.Advance(TimeSpan.FromSeconds(299));
        // This leaves 39 and must not restart the step, so one more second completes it and gives
        // 40.
        await server.Change(player, state => Assert.True(state.TakeEnergy(1)));
        server.Time.Advance(TimeSpan.FromSeconds(1));

        await server.Change(player, state => Assert.Equal(40, state.Energy));
    }

    [Fact]
    public async Task A_clock_that_was_set_back_stops_nobodys_energy()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state =>
        {
            // The last step lies one day in the future, as it does once a clock has been set back.
            SyncPlayerModel balances = new()
            {
                coins = 0,
                energy = 7,
                gameSlotModel = new() { lastEnergyAutoUpdatedAt = state.Call.NowMilliseconds + 86_400_000 },
            };
            Player returned = new(state.Call, player.Uid, state.State, balances, state.State.Village);

            // The energy stays 7, but the stored moment is pulled back to now. Otherwise the next
            // step would be more than a day away.
            Assert.True(returned.RestoreEnergy());
            Assert.Equal((7, state.Call.NowMilliseconds), (returned.Energy, returned.EnergyRestoredAt));
        });
    }

    [Fact]
    public async Task Guided_spins_get_what_they_lack_and_no_more()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        // Three are left and the request fills up to ten, so 1000 brings 7. After that there is no
        // lack, and a negative count takes nothing away.
        await server.Change(player, state => state.TakeEnergy(47));
        long[] given = [await AskFor(1000), await AskFor(7), await AskFor(0), await AskFor(-30)];
        Assert.Equal([7, 0, 0, 0], given);

        // The gifts share a limit of 30 across requests: 7, 10 and 10 leave 3 for the last.
        await server.Change(player, state => state.TakeEnergy(10));
        Assert.Equal(10, await AskFor(10));
        await server.Change(player, state => state.TakeEnergy(10));
        Assert.Equal(10, await AskFor(10));
        await server.Change(player, state => state.TakeEnergy(10));
        Assert.Equal(3, await AskFor(10));
        Assert.Equal(3, (await player.Balances()).energy);

        async Task<long> AskFor(long count) => (await player.Ask(new GetFreeEnergyRequest(count)))!.energyReceived;
    }

    [Fact]
    public async Task The_gift_for_an_empty_store_comes_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/gameModel");
        Assert.Null(await player.Ask(new ZeroEnergyRewardRequest()));

        await server.Change(player, state => Assert.True(state.TakeEnergy(state.Energy)));
        // Five minutes bring one step, so the gift is asked for with energy in the store again.
        // That it was empty before is enough.
        server.Time.Advance(TimeSpan.FromMinutes(5));
        await player.Get("guest/gameModel");
        var before = await player.Balances();

        Assert.False((await player.Ask(new ZeroEnergyRewardRequest()))!.refused);
        Assert.True((await player.Ask(new ZeroEnergyRewardRequest()))!.refused);

        Assert.Equal(before with { coins = before.coins + 3_500_000, energy = before.energy + 50 }, await player.Balances());
    }
}
