/*
 * Turns the wheel for free and for energy, and compares prize, price and waiting time with the
 * player's balances. A refused turn is known by its sector of -1. RewardOf reads the prize of a
 * sector from the tuning that the server itself uses, so the tests name no prizes.
 */
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Backend.Tests.Slot;

public sealed class WheelTests
{
    [Fact]
    public async Task The_wheel_turns_for_free_once_in_six_hours()
    {
        // The clock moves six hours below, longer than the usual sign-in of one hour lasts.
        await using var server = await TestServer.Start(TimeSpan.FromDays(1));
        var player = await server.Join(village: 1);
        var before = await player.Balances();

        var turn = (await player.Ask(new WheelFreeSpinRequest()))!;
        Assert.Equal(-1, (await player.Ask(new WheelFreeSpinRequest()))!.sector);

        var pause = TimeSpan.FromHours(6);
        Assert.Equal(
            ((long)pause.TotalMilliseconds, before.energy, 20),
            (turn.timeLeftUntilFreeSpin, turn.energy, turn.startupCostPerEnergy));
        Assert.Equal(await RewardOf(server, player, turn.sector), turn.winAmount);
        // Comparing the whole record shows that a free turn changes the coins and no other
        // balance.
        Assert.Equal(before with { coins = before.coins + turn.winAmount }, await player.Balances());
        server.Time.Advance(pause);
        // Here -1 means that there is nothing left to wait for.
        Assert.Equal(-1, (await player.Ask(new GameModelMainRequest()))!.wheelResponse.timeLeftUntilFreeSpin);
        Assert.NotNull(await player.Ask(new WheelFreeSpinRequest()));
    }

    [Fact]
    public async Task A_turn_for_energy_pays_twice_as_long_as_there_is_energy()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join(village: 1);
        long coins = (await player.Balances()).coins;

        // Each turn costs 20: 50 energy become 30, then 10, and the third turn is no longer
        // covered.
        var turn = (await player.Ask(new WheelSpinForEnergyRequest()))!;
        var next = (await player.Ask(new WheelSpinForEnergyRequest()))!;
        Assert.Equal(-1, (await player.Ask(new WheelSpinForEnergyRequest()))!.sector);

        // The -1 shows that turns for energy don't start the pause of the free one.
        Assert.Equal((30, 10, -1), (turn.energy, next.energy, next.timeLeftUntilFreeSpin));
        Assert.Equal(2 * await RewardOf(server, player, turn.sector), turn.winAmount);
        var after = await player.Balances();
        Assert.Equal((coins + turn.winAmount + next.winAmount, 10), (after.coins, after.energy));
    }

    [Fact]
    public async Task The_wheel_waits_for_the_second_village()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        Assert.Equal(-1, (await player.Ask(new WheelFreeSpinRequest()))!.sector);
        Assert.Equal(-1, (await player.Ask(new WheelSpinForEnergyRequest()))!.sector);
    }

    /// <summary>
    /// Index 1 matches the village that the callers join with; a test in another village needs
    /// another index.
    /// </summary>
    private static Task<long> RewardOf(TestServer server, TestPlayer player, int sector) => server.Booked<long>(
        player, state => state.Call.Tuning.Settings<WheelSettings>().levelSectorsSettings[1].sectorsSettings[sector].reward);
}
