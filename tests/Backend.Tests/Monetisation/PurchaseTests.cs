/*
 * Checks purchases with money, the offers that open and close over time, and chests that are
 * bought with coins. Each test starts its own server, joins through Join and pays through Buy with
 * a transaction id of its choice, so that it can repeat a payment. Server.Change reaches into the
 * player's state to prepare a case or to look at records that no answer shows. Tests about time
 * move the server's clock, and tests about tuning switch the folder and restart the server.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Accounts;
using HoardQuest.Backend.Tests.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tests.Monetisation;

public sealed class PurchaseTests
{
    private const string FirstPack = "first_time_sale_pack";

    [Fact]
    public async Task A_transaction_is_credited_once_and_only_to_the_player_who_has_paid_for_it()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await Join(server), other = await Join(server);
        var before = await player.Balances();

        var bought = await Buy(player, "gold_1", "a-1");
        var repeated = await Buy(player, "gold_1", "a-1");
        var exchanged = await Buy(player, "gold_6", "a-1");
        var stolen = await Buy(other, "gold_1", "a-1");

        // The same player may repeat a transaction for the same product and hears of success
        // again, but is paid once. Another product or another player under the same id is refused.
        Assert.Equal([true, true, false, false], new[] { bought, repeated, exchanged, stolen }.Select(answer => answer.successful));
        Assert.Equal(before.coins + 3_500_000, (await player.Balances()).coins);
        Assert.Equal(before.coins, (await other.Balances()).coins);
    }

    [Fact]
    public async Task Who_moves_into_an_account_before_he_hears_of_his_purchase_hears_of_it_there()
    {
        await using var server = await TestServer.StartForDevelopers();
        TestPlayer guest = await Join(server), account = await server.Join(ProviderVisit.Facebook, ProviderVisit.Ann);
        long coins = (await Buy(guest, "gold_1", "a-1")).coins;
        // The guest's purchase comes before the link, so the account takes over a transaction that
        // it has not sent itself.
        Assert.True((await account.Send(new LinkGuestToCurrentAccountRequest(guest.Token)))!.successful);

        var repeated = await Buy(account, "gold_1", "a-1");

        // The account is told the same balance that the guest's purchase led to, so the repetition
        // has added nothing.
        Assert.Equal((true, coins), (repeated.successful, repeated.coins));
    }

    [Fact]
    public async Task What_the_shelf_says_is_what_arrives()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server);
        // A refused purchase still reports the balances, which serve here as the starting point.
        var before = await Buy(player, "nothing", "a-0");

        await Buy(player, "energy_2", "a-1");
        await Buy(player, "pet_food_3", "a-2");
        var after = await Buy(player, "pet_experience_4", "a-3");

        Assert.False(before.successful);
        // Each product raises only its own balance: 90 energy, 15 food and 60,000 experience,
        // while the coins stay as they were.
        Assert.Equal(
            (before.coins, before.energy + 90, before.food + 15, before.experience + 60_000),
            (after.coins, after.energy, after.food, after.experience));
    }

    [Fact]
    public async Task Coins_for_a_building_are_those_that_were_offered()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server);
        // With an empty purse, the balance after the purchase is exactly what the offer has
        // brought.
        await server.Change(player, state => state.TakeCoins(state.Coins));
        // The product cannot be bought before the player has asked for an offer, even if its id is
        // known.
        Assert.False((await Buy(player, "not_enough_coins_offer_small", "a-1")).successful);

        var offer = (await player.Ask(new HouseActualCoinsRequest("not_enough_coins", HouseBonus.TownHall)))!;
        var bought = await Buy(player, offer.productId, "a-2");

        Assert.Equal("not_enough_coins_offer_small", offer.productId);
        Assert.Equal((true, offer.coins), (bought.successful, bought.coins));
        // TakeCoins returns true only if the coins suffice, so this shows that the offer covers
        // the upgrade it was made for.
        await server.Change(player, state =>
            Assert.True(state.TakeCoins(new VillageRecords(state.Call.Tuning).UpgradeCost(state.State.Village, HouseBonus.TownHall))));
    }

    [Fact]
    public async Task Coins_for_a_building_reach_the_price_that_the_player_still_sees()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server);
        await server.Change(player, state => state.TakeCoins(state.Coins));
        // This must come before the tuning changes: it is the last answer that the player gets
        // under the old prices.
        await player.Balances();
        using ChangedTuning tuning = new();
        tuning.Change("server", "villages/0/costs/townHall", "[100, 200, 300, 400, 500]");
        tuning.Change("server", "store/notEnoughCoins/0/coinsFrom", "1");
        server.TuningFolder = tuning.Folder;
        // The folder is set before the restart, so that the server comes up with the changed
        // tuning.
        await server.Restart();

        var offer = (await player.Ask(new HouseActualCoinsRequest("not_enough_coins", HouseBonus.TownHall)))!;

        // The changed costs lie between 100 and 500, so an offer of 200,000 cannot come from them;
        // it follows the price from before the restart.
        Assert.Equal(200_000, offer.coins);
    }

    [Fact]
    public async Task An_offer_opens_when_its_time_has_come_and_ends_with_its_purchase()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(40));
        var player = await Join(server);
        // A player who has just joined is not far enough for the pack; the offer opens once the
        // village is set to 2.
        Assert.False((await Buy(player, FirstPack, "a-1")).successful);
        await server.Change(player, state => state.State.Village = VillageState.Empty(2));
        await player.Balances();
        await server.Change(player, state => Assert.True(IsOpen(state, FirstPack)));

        Assert.True((await Buy(player, FirstPack, "a-2")).successful);

        await server.Change(player, state =>
        {
            // The purchase closes the pack at once, and the next one does not follow immediately.
            // The goods lie among the rewards, not yet issued, until the player fetches them.
            Assert.False(IsOpen(state, FirstPack));
            Assert.False(IsOpen(state, "common_sale_pack"));
            Assert.Contains(
                state.Call.Documents.Get<Dictionary<string, RewardRecord>>($"rewards/{state.Uid}").Values,
                reward => reward is { RewardId: $"{FirstPack}.goods", IsIssued: false });
        });
        server.Time.Advance(TimeSpan.FromDays(4));
        await server.Change(player, state => Assert.True(IsOpen(state, "common_sale_pack")));
        await Buy(player, "common_sale_pack", "a-3");
        server.Time.Advance(TimeSpan.FromDays(11));
        // The common pack returns after a pause: 11 days after its purchase it is still closed,
        // and after 13 days it is open again.
        await server.Change(player, state => Assert.False(IsOpen(state, "common_sale_pack")));
        server.Time.Advance(TimeSpan.FromDays(2));
        await server.Change(player, state => Assert.True(IsOpen(state, "common_sale_pack")));
    }

    [Fact]
    public async Task Who_pays_for_a_pack_while_it_is_withdrawn_gets_it_once()
    {
        await using var server = await TestServer.Start();
        TestPlayer player = await Join(server), other = await Join(server);
        await server.Change(player, state => state.State.Village = VillageState.Empty(2));
        // Only this player has the offer opened before it is withdrawn. The other one keeps the
        // village he joined with and has no opening on record.
        await server.Change(player, state => Assert.True(IsOpen(state, FirstPack)));
        // Kept so that the test can return to the tuning that still has the pack.
        string offered = server.TuningFolder;
        using ChangedTuning tuning = new();
        tuning.Change("offers", "offers", "[]");
        tuning.Change("server", "offers/firstOpenings", "[]");
        server.TuningFolder = tuning.Folder;
        await server.Restart();

        // Without an opening on record, a withdrawn pack is refused. Who has seen it open can
        // still pay for it and gets its goods.
        Assert.False((await Buy(other, FirstPack, "a-1")).successful);
        Assert.True((await Buy(player, FirstPack, "a-2")).successful);
        Assert.Contains($"{FirstPack}.goods", (await player.Look<Dictionary<string, RewardRecord>>("rewards"))!.Keys);

        server.TuningFolder = offered;
        await server.Restart();
        // IsOpen can be asked only now, since it needs the offer in the tuning. The purchase made
        // during the withdrawal still counts, so the pack does not open again.
        await server.Change(player, state => Assert.False(IsOpen(state, FirstPack)));
    }

    [Fact]
    public async Task After_a_long_absence_offers_open_one_after_the_other()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await Join(server);
        await server.Change(player, state => state.State.Village = VillageState.Empty(5));
        server.Time.Advance(TimeSpan.FromDays(60));

        await server.Change(player, state => Assert.Equal(1, CountOpened(state)));
        // Looking a second time at the same moment must not open another offer. A day later the
        // second one opens, and the day after that brings no third.
        await server.Change(player, state => Assert.Equal(1, CountOpened(state)));
        server.Time.Advance(TimeSpan.FromDays(1));
        await server.Change(player, state => Assert.Equal(2, CountOpened(state)));
        server.Time.Advance(TimeSpan.FromDays(1));
        await server.Change(player, state => Assert.Equal(2, CountOpened(state)));

        // Counts the records of openings, which may include offers that have closed since.
        static int CountOpened(Player state) => state.Call.Documents.Get<Dictionary<string, OfferRecordModel>>($"offers/{state.Uid}").Count;
    }

    [Fact]
    public async Task Offers_out_of_the_future_are_open_no_longer_than_others_and_sold_ones_stay_sold()
    {
        await using var server = await TestServer.Start(TimeSpan.FromDays(100));
        var player = await Join(server);
        // Taken before the clock runs ahead, so that it can be set back to this moment later.
        var today = server.Time.GetUtcNow();
        server.Time.Advance(TimeSpan.FromDays(40));
        await server.Change(player, state => state.State.Village = VillageState.Empty(2));
        await player.Balances();
        Assert.True((await Buy(player, FirstPack, "a-1")).successful);
        server.Time.Advance(TimeSpan.FromDays(1));
        await server.Change(player, state => Assert.True(IsOpen(state, "common_sale_pack")));

        // The clock goes back by 41 days, so the purchase of the first pack and the opening of the
        // common one now lie in the future.
        server.Time.AdjustTime(today);

        // The sold pack stays closed although its sale is still to come, and the open one stays
        // open. Two days later that one has ended too, instead of waiting for its recorded time to
        // come round.
        await server.Change(player, state => Assert.Equal((false, true), (IsOpen(state, FirstPack), IsOpen(state, "common_sale_pack"))));
        server.Time.Advance(TimeSpan.FromDays(2));
        await server.Change(player, state => Assert.False(IsOpen(state, "common_sale_pack")));
    }

    [Fact]
    public async Task Who_has_begun_while_the_clock_ran_ahead_is_offered_something_too()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server);
        // The player's beginning lies a year ahead of the server's clock, so a time counted from
        // it would not be reached in this test.
        await server.Change(player, state =>
            (state.State.Village, state.State.Began) = (VillageState.Empty(2), state.Call.Now.AddYears(1)));

        await player.Balances();
        await player.Get("guest/profile/load");

        await server.Change(player, state => Assert.True(IsOpen(state, FirstPack)));
    }

    [Fact]
    public async Task A_chest_costs_its_price_and_waits_until_it_is_opened()
    {
        await using var server = await TestServer.Start();
        var player = await Join(server);
        // The assignment to a discard only serves to empty the purse within the same expression.
        await server.Change(player, state => (state.State.Village, _) = (VillageState.Empty(3), state.TakeCoins(state.Coins)));
        // A price that the purse cannot cover is answered with null, and no chest is put aside.
        Assert.Null(await player.Send(new GainRequest { addCoins = -1_300_000 }));
        await server.Change(player, state => state.AddCoins(1_300_001));

        // The purse held one coin more than the price, so exactly 1 is left.
        Assert.Equal(1, (await player.Send(new GainRequest { addCoins = -1_300_000 }))!.nextValueOfCoins);

        // The request has named only a sum, yet the chest now waits as a reward under its own id.
        // It can be fetched once; the second attempt fails.
        Assert.True((await player.Ask(new GetRewardRequest("shop.chest_1")))!.success);
        Assert.False((await player.Ask(new GetRewardRequest("shop.chest_1")))!.success);
    }

    /// <summary>
    /// An offer is open if its opening is on record and its own rule still holds at the server's
    /// time. Without a record the answer is false before the tuning is asked; with one, Single
    /// throws if the tuning does not have the offer.
    /// </summary>
    private static bool IsOpen(Player player, string id) =>
        player.Call.Documents.Get<Dictionary<string, OfferRecordModel>>($"offers/{player.Uid}").TryGetValue(id, out var record)
        && player.Call.Tuning.Settings<Offers>().offers.Single(offer => offer.Id == id).IsOpened(record, player.Call.Now);

    /// <summary>
    /// Lets the player load the main model once, as a game that starts up, before the test changes
    /// his state. The answer itself is not needed.
    /// </summary>
    private static async Task<TestPlayer> Join(TestServer server)
    {
        var player = await server.Join();
        await player.Ask(new GameModelMainRequest());
        return player;
    }

    private static async Task<PurchaseResponse> Buy(TestPlayer player, string product, string transaction) =>
        (await player.Send(new PurchaseRequest(product, transaction)))!;
}
