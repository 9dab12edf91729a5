/*
 * Checks how cards from chests are booked into albums and how a full album pays. A test joins a
 * player in a certain village, puts owed chests into his state through server.Change, and then
 * gives cards as the game would. ReadCards fetches the main model, from which the tests read what
 * is really booked, apart from what the answer to a gift claims.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Tests.PetsCollections;

public sealed class CardTests
{
    [Fact]
    public async Task Each_village_brings_the_albums_of_the_road_behind_it()
    {
        await using var server = await TestServer.Start();

        Assert.Empty(await OpenAlbums(await server.Join()));
        // A player who has just joined has no album; the third village has the albums of the two
        // before it.
        Assert.Equal([1, 2], await OpenAlbums(await Join(server, village: 3)));
    }

    [Theory]
    [InlineData("0,0,3", true)]
    [InlineData("", true)]
    [InlineData("0,14", false)] // An album that is still locked.
    [InlineData("0,999", false)]
    [InlineData("0,x", false)]
    [InlineData("0,0,0,0,0,0,0", false)] // More than any chest holds.
    public async Task Cards_are_booked_all_together_or_not_at_all(string cards, bool isBooked)
    {
        await using var server = await TestServer.Start();
        var player = await Join(server, village: 2);
        // One chest is owed in every row, so a refusal comes from the cards and not from a missing
        // chest.
        await server.Change(player, static state => state.State.Cards.Owe("chest_3"));

        var answer = (await player.Ask(new GiveText(cards)))!;

        Assert.Equal(isBooked, answer.successful);
        // Counts how often card 0 is given, which works because no booked row has a 0 inside a
        // longer number: "0,0,3" gives 2, and the empty text gives 0. The refused rows all begin
        // with a valid card 0, which must not be booked either.
        int expected = isBooked ? cards.Count(static letter => letter == '0') : 0;
        Assert.Equal(expected, (await ReadCards(player)).cards.GetValueOrDefault("0")?.count ?? 0);
        Assert.Equal(expected, answer.cardModels.FirstOrDefault(static card => card.id == 0)?.count ?? 0);
    }

    [Fact]
    public async Task A_chest_opens_once_and_gives_no_more_than_it_holds()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server, village: 3);
        Assert.False(await IsGiven(0));

        await server.Change(player, static state => state.State.Cards.Owe("chest_1"));
        // Six cards are more than this chest holds. The refusal must not use it up, as the next
        // call opens it with two cards; after that nothing is owed any more.
        Assert.False(await IsGiven(0, 1, 2, 3, 0, 1));
        Assert.True(await IsGiven(0, 1));
        Assert.False(await IsGiven(0, 1));

        // Card 0 was sent in four attempts, but only the one that succeeded has counted.
        Assert.Equal(1, (await ReadCards(player)).cards["0"].count);

        async Task<bool> IsGiven(params int[] cards) => (await player.Ask(new CardsGiveRequest(cards)))!.successful;
    }

    [Fact]
    public async Task A_chest_of_a_kind_that_is_no_more_keeps_no_other_shut()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server, village: 3);
        await server.Change(player, static state => state.State.Cards.Owe("chest_of_old"));
        // A chest of an unknown kind gives no cards, but it must not stand in the way of the chest
        // that is added next.
        Assert.False((await player.Ask(new CardsGiveRequest([0])))!.successful);
        await server.Change(player, static state => state.State.Cards.Owe("chest_1"));

        Assert.True((await player.Ask(new CardsGiveRequest([0])))!.successful);
    }

    [Fact]
    public async Task A_full_album_pays_once()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server, village: 3);
        // Two chests, because the album is filled in two steps: four cards first, then the fifth.
        // Between them the album is not full and must not pay.
        await server.Change(player, static state => state.State.Cards.Chests["chest_3"] = 2);
        await player.Ask(new CardsGiveRequest([0, 1, 2, 3]));
        Assert.False((await player.Ask(new CollectRequest(1)))!.successful);
        var last = (await player.Ask(new CardsGiveRequest([4])))!;
        // The answer lists all cards, also those that were found on another computer.
        Assert.Equal([0, 1, 2, 3, 4], last.cardModels.Select(static card => card.id).Order());
        var before = await player.Balances();

        var paid = (await player.Ask(new CollectRequest(1)))!;
        var elsewhere = (await player.Ask(new CollectRequest(1)))!;

        Assert.True(paid.successful);
        Assert.Equal(["Raid", "40"], paid.rewards.Select(static reward => reward.value));
        Assert.True(elsewhere.successful);
        // The second request succeeds as well, but lists only the pet's reward and not the 40
        // energy, which the balance below shows to be paid once.
        Assert.Equal(["Raid"], elsewhere.rewards.Select(static reward => reward.value));
        Assert.Equal(before.energy + 40, (await player.Balances()).energy);
        await server.Change(player, static state => Assert.True(state.State.Pets.Found.ContainsKey(PetsState.Racoon)));
        Assert.True((await ReadCards(player)).collections["1"].collected);
    }

    [Fact]
    public async Task Only_developers_open_albums_before_their_time()
    {
        await using var server = await TestServer.Start();
        var player = await server.Join();

        Assert.False((await player.Ask(new CollectionUnlockRequest(1)))!.successful);
        Assert.Empty(await OpenAlbums(player));
    }

    private static async Task<TestPlayer> Join(TestServer server, int village)
    {
        var player = await server.Join(village: village);
        await ReadCards(player);
        return player;
    }

    /// <summary>
    /// Sorted, so that the comparison does not depend on the order in which the dictionary lists
    /// the albums.
    /// </summary>
    private static async Task<IEnumerable<int>> OpenAlbums(TestPlayer player) =>
        (await ReadCards(player)).collections.Values.Select(static album => album.id).Order();

    private static async Task<CollectionsParameters> ReadCards(TestPlayer player) =>
        (await player.Ask(new GameModelMainRequest()))!.playerModelResponse.playerModel.collections;

    /// <summary>
    /// Puts the text into the address as it stands. CardsGiveRequest takes numbers, so it could not
    /// send a row such as "0,x".
    /// </summary>
    private sealed class GiveText(string cards) : Request<CardsGiveResponse>($"guest/collections/cards/give/{cards}");
}
