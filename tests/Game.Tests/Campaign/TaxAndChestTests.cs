/*
 * Plays the campaign map in a whole game with a server behind it, and checks how taxes and the
 * contents of chests reach the player's purse. A test first prepares the server, through its state
 * or by altering or delaying its answers, and only then opens the map, because the map is built
 * from what the server says at that moment. Presses and played seconds then drive the animations.
 * The asserts compare what the server has booked (BookedCoins) with what the game counts (Coins),
 * and look at which things are still on the stage.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class TaxAndChestTests
{
    /// <summary>
    /// Three won sieges, each followed by a hit on city 0 that goes straight to the server, bring
    /// the city to the player, and with it the taxes.
    /// </summary>
    [Fact]
    public void Taxes_go_into_the_purse_once() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        for (int siege = 0; siege < 3; siege++)
        {
            player.WinSiege();
            player.Await(player.Rest.Get(new AttackRequest(0)));
        }

        player.OpenMap(EnterPoint.UserEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        // Read after the sieges, so that whatever they paid is already in it and the difference
        // holds the taxes alone.
        long before = player.BookedCoins;

        player.Click(hud.CollectAnimation);
        // The second press comes before the first has been played out. If it were booked too, the
        // purse would rise by 200,000.
        player.Click(hud.CollectAnimation);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");

        // Both purses are compared, since a sum booked once could still be counted twice in the
        // game, or the other way round.
        Assert.Equal((before + 100_000, before + 100_000), (player.BookedCoins, player.Coins));
        player.Until(() => !hud.CollectAnimation.IsOn, what: "the empty tower has gone");
    });

    [Fact]
    public void Taxes_are_counted_when_their_first_coin_arrives() => PlayedGame.Play(player =>
    {
        player.Change(static server =>
        {
            // Gives the player city 0 directly, which saves playing the sieges. It must happen
            // before the map opens.
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        long before = player.Coins;
        player.Click(player.Stage.Find<CampaignHud>()!.CollectAnimation);
        player.Until(() => player.Stage.Find<UIRewardDeliverySystem>() is not null, what: "the coins are on their way");

        // The purse has to stand still for 1.2 seconds after the coins set out and hold the full
        // 100,000 at 1.4 seconds, so the sum is added in one go when the first coin lands and
        // doesn't wait for the last.
        player.Run(1.2);
        Assert.Equal(before, player.Coins);
        player.Run(0.2);
        Assert.Equal(before + 100_000, player.Coins);
    });

    [Fact]
    public void What_was_taken_from_the_map_on_another_computer_is_offered_no_more_after_a_press() => PlayedGame.Play(static player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        var (chest, taxes) = (player.Stage.FindAll<CampaignChest>().Single(), player.Stage.Find<CampaignHud>()!.CollectAnimation);
        // Both requests go past the map, straight to the server, so the map goes on offering a
        // tower and a chest that the server has already emptied.
        player.Await(player.Rest.Get(new CollectTaxesRequest()));
        player.Await(player.Rest.Get(new OpenCampaignChestsRequest(chest.Quad)));

        player.Click(taxes);
        player.Until(() => !taxes.IsOn, what: "the empty tower has gone");
        player.Click(chest);
        // The chest still comes up when pressed, though there is nothing left in it. It has to
        // leave by itself: it is there 6.4 seconds after the second press and gone 5 seconds
        // later.
        var stuck = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(stuck);
        player.Run(6.4);
        Assert.True(stuck.Exists);
        player.Run(5);

        // Equal purses show that the game has also caught up with the coins taken elsewhere, and a
        // scale of 0 that the chest on the map is hidden.
        Assert.Equal((false, 0, player.BookedCoins), (stuck.Exists, chest.Scale, player.Coins));
    });

    [Fact]
    public void No_chest_lies_in_the_fog() => PlayedGame.Play(static player =>
    {
        // The server's answer is made to claim 36 chests, so that what keeps the others off the
        // map can only be the game itself.
        player.Alter("getCampaignChests", $$"""{"chests":[{{string.Join(',', Enumerable.Repeat("true", 36))}}]}""");
        player.OpenMap(EnterPoint.UserEnter);

        // For a player who has won nothing yet, the quad of city 0 is the one that lies clear.
        // Single also demands that no second quad holds this city.
        var firstCity = player.Stage.Find<MapItemsController>()!.Map.Quads.Single(static quad => quad.CityID.Contains(0));
        Assert.Equal(firstCity.QuadID, Assert.Single(player.Stage.FindAll<CampaignChest>()).Quad);
    });

    [Fact]
    public void The_next_chest_comes_in_time_though_the_last_was_opened_on_an_earlier_visit() => PlayedGame.Play(static player =>
    {
        // A short wait of 60 seconds, counted from the opening of the chest. It has to outlive the
        // map on which it began.
        player.Alter("OpenCampaignChest", """{"timeToNext":60}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var reward = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(reward);
        player.Until(() => !reward.Exists, what: "the player has taken what was in it");
        player.LeaveMap();
        player.OpenMap(EnterPoint.UserEnter);
        // Back on the map the next chest isn't due yet, so whatever chest lies there must be
        // hidden with a scale of 0.
        Assert.All(player.Stage.FindAll<CampaignChest>(), static chest => Assert.Equal(0, chest.Scale));

        // Some of the 60 seconds have already gone by on the way out and in, so another full 60
        // are enough if the wait went on meanwhile.
        player.Run(60);

        Assert.Equal(1, Assert.Single(player.Stage.FindAll<CampaignChest>()).Scale);
    });

    [Fact]
    public void A_chest_opens_although_the_taxes_are_still_on_their_way() => PlayedGame.Play(static player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.Find<CampaignHud>()!.CollectAnimation);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        // Half a second is well within the flight of the taxes, whose first coin takes more than
        // 1.2 seconds, so both animations must be on the stage together.
        player.Run(0.5);

        Assert.NotNull(player.Stage.Find<UIRewardDeliverySystem>());
        Assert.NotNull(player.Stage.Find<ChestRewardController>());
    });

    [Fact]
    public void The_way_home_opens_when_the_taxes_are_counted() => PlayedGame.Play(player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        long before = player.BookedCoins;

        player.Click(hud.CollectAnimation);
        // Pressed while the coins are in the air, the button must not take the player away: the
        // map has to be there still, 3 seconds after they have arrived.
        player.Click(hud.ButtonToMap.Button);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");
        player.Run(3);

        Assert.Equal((before + 100_000, true), (player.Coins, hud.Exists));
        // The second half of the test: now that the taxes are counted, leaving has to work.
        player.LeaveMap();
    });

    [Fact]
    public void Taxes_that_are_taken_during_a_siege_are_gone_after_it() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Change(static server => server.State.Campaign.Taxes = 100_000);
        player.OpenMap(EnterPoint.SlotEnter);
        var (city, hud) = (player.Stage.Find<MapItemsController>()!.GetCity(0)!, player.Stage.Find<CampaignHud>()!);
        player.Click(city);
        // The order matters here. The hit is booked while the server still holds the taxes, and
        // they are collected only afterwards.
        player.Until(() => player.Network.Count("campaign/attack") == 1, what: "the server has booked the hit");
        player.Run(0.2);

        player.Click(hud.CollectAnimation);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");
        // Makes sure that the case is really met: the taxes have been paid out and the stone is
        // still flying.
        Assert.True(city.IsUnderFire);
        player.Until(() => !city.IsUnderFire, what: "the stone has landed");

        // The end of the siege must not bring back the 100,000 that were still there when the hit
        // was booked, or the tower would offer them again.
        Assert.Equal(0, player.Container.Resolve<CampaignModel>().Coins);
    });

    [Fact]
    public void Taxes_that_are_taken_while_a_city_falls_are_told_with_what_it_has_brought() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            // City 1 has taken two hits, so the one that follows is the third and makes it fall.
            server.State.Campaign.Change(1, new CityRecord(CityState.Enemy, Hits: 2, AttackedAt: server.Call.NowMilliseconds));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.SlotEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        // Read before the hit, so that the difference covers what the city brings as well as the
        // taxes.
        long before = player.BookedCoins;
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(1)!);
        player.Until(() => player.Network.Count("campaign/attack") == 1, what: "the server has booked the hit");
        player.Run(0.2);

        player.Click(hud.CollectAnimation);
        player.Until(() => hud.Find<SumPlate>() is not null, what: "the coins have arrived");

        // The plate has to show the whole rise, not just the 100,000. Taking the expected text
        // from the booked coins keeps the test free of what a city is worth.
        Assert.Equal($"{player.BookedCoins - before}", hud.Find<SumPlate>()!.Find<GlyphNumber>()!.Text);
    });

    [Fact]
    public void Who_leaves_the_map_before_its_chests_have_come_isnt_held_up() => PlayedGame.Play(static player =>
    {
        player.DelayAnswers(TimeSpan.FromSeconds(20), to: "getCampaignChests");
        player.OpenMap(EnterPoint.UserEnter);
        player.LeaveMap();
        // Lets the delayed answer arrive when the map it was meant for has gone. That must not
        // leave a problem in the game's list.
        player.Run(20);

        Assert.Empty(player.Game.Problems);
    });

    [Fact]
    public void A_chest_of_cards_opens_though_its_finder_has_left_the_map_meanwhile()
    {
        using ChangedTuning tuning = new();
        // With a single reward in the table, the draw can't give anything but one Chest2, so the
        // test doesn't hang on chance.
        tuning.Change("server", "campaign/mapChests", """[{"reward": "Chest2", "weight": 1, "min": 1, "max": 1}]""");
        PlayedGame.Play(
            static player =>
            {
                player.DelayAnswers(TimeSpan.FromSeconds(5), to: "OpenCampaignChest");
                player.OpenMap(EnterPoint.UserEnter);
                player.Click(player.Stage.FindAll<CampaignChest>().First());
                // The answer is held back for 5 seconds, so the player is off the map before the
                // game learns what was in the chest. The window has to open all the same.
                player.LeaveMap();

                player.WaitFor<ChestWindow>();
            },
            static player => player.State.Village = VillageState.Empty(3),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void The_coins_of_a_chest_are_reported_though_its_finder_has_left_the_map_meanwhile() => PlayedGame.Play(static player =>
    {
        TestAnalytics reports = new();
        // Rebound before the map opens, so that what is made for the map gets this list and not
        // the usual controller.
        player.Game.Container.Rebind<IAnalyticsController>(reports);
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.DelayAnswers(TimeSpan.FromSeconds(5), to: "OpenCampaignChest");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().First());
        player.LeaveMap();

        // The limit of 10 leaves room for the answer, which is 5 seconds late. Only the start of
        // the line is compared, whatever else is reported after the sum.
        player.Until(
            () => reports.Events.Exists(static told => told.StartsWith("CoinsChanged 12000", StringComparison.Ordinal)), 10, "it is reported");
    });

    [Fact]
    public void A_chest_gives_its_coins_away_and_then_their_sum_rises_in_its_place() => PlayedGame.Play(static player =>
    {
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var chest = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(chest);
        // Times from the press on the chest: at 0.5 seconds two coins are in flight, at 3.2 the
        // sum is still hidden, at 3.9 it has its full size, at 6.4 the chest is still there, and
        // at 6.6 it has gone.
        player.Run(0.5);
        Assert.Equal(2, player.Stage.Find<UIRewardDeliverySystem>()!.FindAll<Picture>().Count());

        player.Run(2.7);
        var sum = chest.Find<SumPlate>()!;
        Assert.Equal(0, sum.Scale);
        player.Run(0.7);
        Assert.Equal(1, sum.Scale);
        player.Run(2.5);
        Assert.True(chest.Exists);
        player.Run(0.2);
        Assert.False(chest.Exists);
    });

    [Fact]
    public void Further_presses_bring_on_the_sum_of_a_chest_and_then_the_map() => PlayedGame.Play(static player =>
    {
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var chest = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(chest);
        // This press follows at once on the one that opens the chest, and a second later the sum
        // must still be hidden.
        player.Click(chest);
        player.Run(1);
        Assert.Equal(0, chest.Find<SumPlate>()!.Scale);

        // One press brings the sum at 1.6 seconds instead of some time after 3.2, and the next one
        // ends it all at 2.0 instead of about 6.5.
        player.Click(chest);
        player.Run(0.6);
        Assert.Equal(1, chest.Find<SumPlate>()!.Scale);

        player.Click(chest);
        player.Run(0.4);
        Assert.False(chest.Exists);
    });

    [Fact]
    public void A_chest_shows_what_the_server_has_booked() => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        var chest = player.Stage.FindAll<CampaignChest>().Single();
        long coins = player.Coins;

        player.Click(chest);
        player.Until(() => player.Stage.Find<ChestRewardController>() is not null, what: "the chest is here");
        player.Run(1);
        player.Click(player.Stage.Find<ChestRewardController>()!);
        player.Until(() => player.Stage.Find<ChestRewardController>() is null, what: "the reward has gone");

        Assert.Equal(player.BookedCoins, player.Coins);
        // The reward is left to the server here and needn't be coins, so the purse may stay as it
        // was but must not shrink.
        Assert.True(player.Coins >= coins);
        Assert.Equal(0, chest.Scale);
    });
}
