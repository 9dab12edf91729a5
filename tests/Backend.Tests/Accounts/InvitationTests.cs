/*
 * Checks who counts as an invited newcomer, and that each pays a single inviter a single time.
 * Begin signs a person in through the provider and starts a game, Invite tells whether the server
 * took the whole list, and FindNewcomers returns the names that were rewarded. Asking uses the
 * names up: the next call no longer reports them, so the order of the calls is part of each test.
 */
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Backend.Tests.Accounts;

public sealed class InvitationTests
{
    private const string Cleo = "1003";

    [Fact]
    public async Task A_friend_who_comes_pays_one_inviter_once()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer ann = await Begin(server, ProviderVisit.Ann), cleo = await Begin(server, Cleo);
        // One list may name the inviter herself, somebody who already plays and an id that nobody
        // here signs in with. It is accepted, but none of these three may pay.
        Assert.True(await Invite(ann, ProviderVisit.Ann, ProviderVisit.Ben, Cleo, "1"));
        Assert.True(await Invite(ann, ProviderVisit.Ben));
        Assert.True(await Invite(cleo, ProviderVisit.Ben));
        var before = await ann.Balances();
        // Cleo began her game before she was invited, and Ben hasn't come yet.
        Assert.Empty(await FindNewcomers(ann));

        var ben = await Begin(server, ProviderVisit.Ben);
        // Sets the name that Ann's answer must report, so it has to come before she asks.
        await ben.Send(new FacebookChangeProfileDataRequest("Ben", "4"));

        Assert.Equal(["Ben"], await FindNewcomers(ann));
        Assert.Empty(await FindNewcomers(ann));
        // Cleo invited Ben too, but Ann has already been paid for him.
        Assert.Empty(await FindNewcomers(cleo));
        // A friend who was already paid for can be invited again; the request succeeds and brings
        // nothing more.
        Assert.True(await Invite(ann, ProviderVisit.Ben));
        Assert.Empty(await FindNewcomers(ann));
        Assert.Equal(before with { coins = before.coins + 250_000, energy = before.energy + 25 }, await ann.Balances());
    }

    [Fact]
    public async Task A_friend_who_has_played_as_a_guest_comes_with_his_account()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer ann = await Begin(server, ProviderVisit.Ann), guest = await server.Join();
        await server.Change(guest, static player => player.State.Name = "Ben");
        await Invite(ann, ProviderVisit.Ben);
        // Joins without Begin, because the guest's game can move only into an account without one.
        // Until that move Ann finds nobody.
        var ben = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ben);
        Assert.Empty(await FindNewcomers(ann));

        await ben.Send(new LinkGuestToCurrentAccountRequest(guest.Token));

        // The name was set on the guest's game, so it shows that the game came along.
        Assert.Equal(["Ben"], await FindNewcomers(ann));
        Assert.Empty(await FindNewcomers(ann));
    }

    /// <summary>
    /// Split turns the empty text into one empty id, and "1002," into a good id and an empty one. A
    /// single bad entry refuses the whole list. The last id has 21 digits, more than a 64-bit
    /// number can hold.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("1002,")]
    [InlineData("1002,Ben")]
    [InlineData("123456789012345678901")]
    public async Task What_cant_be_a_friend_isnt_invited(string friends)
    {
        await using var server = await TestServer.StartForDevelopers();
        Assert.False(await Invite(await Begin(server, ProviderVisit.Ann), friends.Split(',')));
    }

    [Fact]
    public async Task Only_players_with_an_account_invite_and_only_so_many_friends()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer guest = await server.Join(), ann = await Begin(server, ProviderVisit.Ann);
        Assert.False(await Invite(guest, ProviderVisit.Ben));

        await Invite(ann, ProviderVisit.Ben);
        // Sends the ids 1,000,000 to 1,000,499 in two lists of 250. With Ben that makes 501
        // invitations, and his, the oldest, must be the one that is dropped, although each list is
        // accepted.
        foreach (string[] invented in Enumerable.Range(1_000_000, 500).Select(static id => $"{id}").Chunk(250))
        {
            Assert.True(await Invite(ann, invented));
        }

        await Begin(server, ProviderVisit.Ben);
        Assert.Empty(await FindNewcomers(ann));
    }

    private static async Task<TestPlayer> Begin(TestServer server, string person)
    {
        var player = await server.Join(ProviderVisit.Facebook, person);
        // The empty change starts the game; joining alone wouldn't make the person a player.
        await server.Change(player, static _ => { });
        return player;
    }

    private static async Task<bool> Invite(TestPlayer player, params string[] friends) =>
        (await player.Ask(new FacebookAppInviteRequest(friends)))!.successful;

    private static async Task<IReadOnlyList<string>> FindNewcomers(TestPlayer player) =>
        (await player.Ask(new FacebookInviteRewardsRequest()))!.rewardGivenFor;
}
