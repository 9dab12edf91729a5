/*
 * Plays whole exchanges against a test server and compares answers and balances, for two one-time
 * bonuses and for the move of a guest's game into an account. Each test starts its own server, so
 * no state passes between tests. A player who has only joined has no game yet; server.Change
 * begins one, even with an empty action. The tests of the move rest on that difference.
 */
using System.Text.Json.Nodes;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.Accounts;

namespace HoardQuest.Backend.Tests.Accounts;

public sealed class BonusTests
{
    [Fact]
    public async Task Connecting_pays_once_and_only_the_connected()
    {
        await using var server = await TestServer.StartForDevelopers();
        var player = await server.Join();
        await player.Get("guest/gameModel");
        var before = await player.Balances();
        // Refused before the link. The balances were read earlier, so the comparison at the end
        // also shows that this attempt paid nothing.
        Assert.False(await Take());

        await player.Post("accounts/link", (await ProviderVisit.Pay(server)).Body);

        Assert.True(await Take());
        Assert.False(await Take());
        Assert.Equal(before with { coins = before.coins + 500_000, energy = before.energy + 25 }, await player.Balances());

        async Task<bool> Take() => (await player.Ask(new ReceiveRewardForMigratingToFacebookRequest()))!.successful;
    }

    [Fact]
    public async Task A_review_pays_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();
        await player.Get("guest/gameModel");
        var before = await player.Balances();

        // The elements are awaited from left to right, so the second request starts only after the
        // first was answered.
        ReceiveRewardBeforeReviewFacebookResponse[] answers = [await Take(), await Take()];

        Assert.Equal([true, false], answers.Select(answer => answer.successful));
        var after = await player.Balances();
        Assert.Equal(before with { coins = before.coins + 1_000_000, energy = before.energy + 20 }, after);
        // The refused answer must carry the balances too. Both match the same reading because the
        // second request changed nothing.
        Assert.All(answers, answer => Assert.Equal((after.coins, after.energy), (answer.coins, answer.energy)));

        async Task<ReceiveRewardBeforeReviewFacebookResponse> Take() => (await player.Ask(new ReceiveRewardBeforeReviewFacebookRequest()))!;
    }

    [Fact]
    public async Task A_guest_moves_into_an_account_that_nobody_plays_in()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer guest = await server.Join(),
            user = await server.Join(ProviderVisit.Apple, ProviderVisit.Ann),
            other = await server.Join();
        await server.Change(guest, state => state.AddCoins(5));
        // Begins a game for the other guest, so the later refusal of his token can't come from a
        // missing game.
        await server.Change(other, _ => { });
        var balances = await guest.Balances();

        Assert.True(await Exists(guest) && !await Exists(user));
        Assert.False(await Move("no token"));
        Assert.True(await Move(guest.Token));
        // The account took over the guest's game one step before, so it is no longer free for
        // another.
        Assert.False(await Move(other.Token));

        Assert.True(!await Exists(guest) && await Exists(user) && await Exists(other));
        Assert.Equal(balances, await user.Balances());
        // A new game starts with 250,000 coins, and the guest was given 5.
        Assert.Equal(250_005, balances.coins);

        async Task<bool> Exists(TestPlayer player) => (await user.Send(new IsUserExistsRequest(player.Uid)))!.exists;

        async Task<bool> Move(string token) => (await user.Send(new LinkGuestToCurrentAccountRequest(token)))!.successful;
    }

    [Fact]
    public async Task No_game_wanders_from_guest_to_guest()
    {
        await using var server = await TestServer.Start();
        TestPlayer guest = await server.Join(), next = await server.Join();
        await server.Change(guest, static _ => { });

        // The next guest has no game of his own, so a game in the way can't explain the refusal:
        // he lacks an account from a provider.
        Assert.False((await next.Send(new LinkGuestToCurrentAccountRequest(guest.Token)))!.successful);
    }

    [Fact]
    public async Task What_a_guest_asks_for_while_he_moves_is_for_his_game_and_a_new_guest_begins_another()
    {
        await using var server = await TestServer.StartForDevelopers();
        object device = new { Email = "device-1@guest.test", Password = "device-1-secret" };
        TestPlayer guest = Welcome(await server.Post("accounts/create", device)),
            user = await server.Join(ProviderVisit.Apple, ProviderVisit.Ann);
        await server.Change(guest, static state => state.AddCoins(5));
        Assert.True((await user.Send(new LinkGuestToCurrentAccountRequest(guest.Token)))!.successful);

        // The old guest is changed after the move, and the coins land in the account's game:
        // 250,000 + 5 + 5 = 250,010.
        await server.Change(guest, static state => state.AddCoins(5));
        // The same device signs in again and gets a fresh game: 250,000 + 1 = 250,001, with none
        // of the earlier coins.
        var next = Welcome(await server.Post("accounts/signIn", device));
        await server.Change(next, static state => state.AddCoins(1));

        Assert.Equal((250_010, 250_001), ((await user.Balances()).coins, (await next.Balances()).coins));

        TestPlayer Welcome(JsonNode answer) => new(server, (string)answer["uid"]!, (string)answer["idToken"]!);
    }
}
