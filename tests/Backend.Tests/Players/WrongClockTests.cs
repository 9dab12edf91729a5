/*
 * Checks that a wrong server clock, and its later correction, cost a player neither progress nor
 * time. The test plays for twenty days, notes coins, tournament ratings and open offers, and then
 * moves the clock away and back. After each move the game model is loaded before the same values
 * are read again, and they must be equal.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Players;

/// <summary>
/// A computer with a flat battery starts in another century, or somebody has mistaken the year. Then its clock is set right.
/// </summary>
public sealed class WrongClockTests
{
    [Theory]
    [InlineData(-27 * 365)]
    [InlineData(365)]
    public async Task Who_has_played_by_it_for_a_while_goes_on_from_where_he_was(int daysAstray)
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(20_000));
        var player = await server.Join();
        await server.Change(player, state =>
            state.State.Village = VillageState.Empty(7) with { Buildings = [.. Enumerable.Repeat(new BuildingState(4), 5)] });
        for (int day = 0; day < 20; day++)
        {
            server.Time.Advance(TimeSpan.FromDays(1));
            await player.Get("guest/gameModel");
        }

        await player.Ask(new VillageInteractionsRequest());
        // Marks the interactions as read, so that whatever the request returns after a move of the
        // clock must have been made up by that move.
        await player.Ask(new VillageInteractionsReadRequest());
        var right = server.Time.GetUtcNow();
        long coins = (await player.Balances()).coins;
        (var fame, var offers) = (await Fame(player), await OpenOffers(server, player));

        // The wrong time comes first and the right one second, so the way back is tested too. With
        // 365 the correction is itself a jump into the past.
        foreach (var time in (DateTimeOffset[])[right.AddDays(daysAstray), right])
        {
            server.Time.AdjustTime(time);
            await player.Get("guest/gameModel");

            Assert.Equal(fame, await Fame(player));
            Assert.Equal(offers, await OpenOffers(server, player));
            Assert.Equal(coins, (await player.Balances()).coins);
            Assert.Empty((await player.Ask(new VillageInteractionsRequest()))!.interactions);
            var promise = (await player.Look<Dictionary<string, GameEventRecord>>("events"))!["GreatVillageEvent"];
            // The event's start must move with the clock. If it stayed, a clock set back would
            // give a negative span, and one set a year ahead would give more than 365 days for an
            // event already running.
            Assert.InRange(time - promise.InitialTime, TimeSpan.Zero, TimeSpan.FromDays(365));
        }
    }

    private static async Task<IEnumerable<long>> Fame(TestPlayer player) =>
        (await player.Ask(new TournamentPlayersRequest()))!.players.Select(static rival => rival.rating);

    /// <summary>
    /// Describes each open offer by its id and the time it has left, so a comparison also notices
    /// an offer that is still open but has gained or lost time. An offer without a record is judged
    /// with null.
    /// </summary>
    private static async Task<IEnumerable<string>> OpenOffers(TestServer server, TestPlayer player)
    {
        var records = (await player.Look<Dictionary<string, OfferRecordModel>>("offers"))!;
        IEnumerable<string> open = [];
        // The brackets build the list at once, while the call and its time are at hand; a bare
        // query would run later, when the caller compares.
        await server.Change(player, state => open =
        [
            .. from offer in state.Settings<Offers>().offers
               let now = offer.GetCurrentState(records.GetValueOrDefault(offer.Id), state.Call.Now)
               where now.IsOpened
               select $"{offer.Id} {now.TimeLeft}",
        ]);
        return open;
    }
}
