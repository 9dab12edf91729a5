/*
 * Checks the list of players that a TournamentPlayersRequest returns: its order by rating, the
 * player's own places in the world, his country and among friends, and who is marked as a friend.
 * Each test shapes the players through server.Change and then asks as one of them.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Accounts;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Tests.LiveEvents;

public sealed class StandingTests
{
    /// <summary>
    /// Places count from 0. With a rating of 0 the player has 60 others ahead of him in the world
    /// and 20 in his country; with a million he leads both. Without friends he is alone on that
    /// list and so at 0 either way.
    /// </summary>
    [Theory]
    [InlineData(0, true, 60, 20, 0)]
    [InlineData(1_000_000, false, 0, 0, 0)]
    public async Task The_player_finds_himself_among_his_rivals(long rating, bool isBelow, int global, int country, int friends)
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await server.Change(player, state => state.State.Rating = rating);

        var players = await Ask(player);

        var self = Assert.Single(players, entry => entry.uid == player.Uid);
        Assert.Equal(isBelow, self.customPosition);
        Assert.Equal((global, country, friends), (self.position["global"], self.position["country"], self.position["friends"]));
        // The sort is stable, so players of equal rating keep their order and cannot fail this
        // check.
        Assert.Equal(players.OrderByDescending(entry => entry.rating), players);
        Assert.InRange(players.Count(entry => entry.sameCountry), 20, 30);
    }

    [Fact]
    public async Task Friends_have_a_list_of_their_own()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer player = await Join("1001"), friend = await Join("1002"), stranger = await server.Join();
        await server.Change(stranger, state => state.State.Spins.Count = 12);
        // Friends are on the list even if there is nothing to attack in their village.
        await server.Change(friend, state => state.State.Village = VillageState.Empty(1));

        var friends = (await Ask(player)).Where(entry => entry.isFriend);

        // The player counts as a friend on his own list, while the stranger must be missing.
        Assert.Equal(new[] { player.Uid, friend.Uid }.Order(), friends.Select(entry => entry.uid).Order());

        // Both send the same two ids, their own included. The first list goes out before 1002 has
        // joined, so a friend who arrives later must be found too.
        async Task<TestPlayer> Join(string person)
        {
            var joined = await server.Join(ProviderVisit.Facebook, person);
            await joined.Send(new UpdateFriendsRequest(["1001", "1002"]));
            return joined;
        }
    }

    private static async Task<IReadOnlyList<TournamentResponsePlayerInfo>> Ask(TestPlayer player) =>
        (await player.Ask(new TournamentPlayersRequest()))!.players;
}
