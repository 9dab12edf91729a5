/*
 * Follows each reward id from the place that promises it, such as an event step, a tournament, an
 * offer or a calendar day, to the resources it holds in the end. AssertCanBeOpened in
 * ShippedTuning does the walk and fails if a chest comes before the level that opens it. So each
 * test has to find the level at which its reward can first be won, mostly from the server's
 * schedules. The other checks keep ids, conditions and shop products distinct and complete.
 */
using System.Globalization;
using static HoardQuest.Backend.Tests.Tuning.ShippedTuning;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>Every reward that events, offers and the calendar promise can be paid, shown and opened.</summary>
public sealed class RewardTests
{
    /// <summary>
    /// The order matters: a list's index here is the type number that its products must carry in
    /// the shop test.
    /// </summary>
    private static readonly string[] ShopLists = ["coins", "energy", "food", "experience", "chests"];

    [Fact]
    public void Rewards_hold_something_and_chests_that_can_be_opened()
    {
        Assert.All(Files["rewards"]["resourceRewards"].Items, static reward => Assert.NotEqual(0, reward["Amount"].Number));
        Assert.All(
            Files["rewards"]["purchaseRewards"].Items,
            purchase => Assert.Contains(purchase["StorePackId"].Text, Server.Store.PricesInCents.Keys));
        // This reward is checked at level 0, the lowest, so it may hold only chests that are open
        // from the very beginning.
        AssertCanBeOpened("StartAwardReward", 0);
        AssertCanBeOpened("GreatVillageReward", Server.Events.GreatVillageLevel);
    }

    [Fact]
    public void Each_step_of_an_event_shows_its_own_reward()
    {
        // An event that is scheduled twice would throw here, since a dictionary takes each key
        // once.
        var levels = Server.Events.Schedule.ToDictionary(entry => entry.Event, entry => entry.FromLevel);
        foreach (var entry in Files["events"]["gameEvents"].Items)
        {
            var steps = entry["Steps"].Items;
            Assert.Equal(steps.Count, steps.DistinctBy(step => step["RewardId"].Text).Count());
            Assert.Equal(steps.Count, steps.DistinctBy(step => step["GroupId"].Text).Count());
            // Pairs each step with the next one, so only neighbours must differ: conditions 10,
            // 20, 10 pass and 10, 10, 20 fail.
            Assert.All(steps.Zip(steps.Skip(1)), pair => Assert.NotEqual(pair.First["Condition"].Number, pair.Second["Condition"].Number));
            foreach (var step in steps)
            {
                // An event missing from the schedule gets level 0, the strictest case, because
                // fewest chests are open then.
                AssertCanBeOpened(step["RewardId"].Text, levels.GetValueOrDefault(entry["Id"].Text));
            }
        }

        var barbarians = Files["events"]["gameEvents"].Items.Single(entry => entry["Id"].Text == "BarbarianGameEvent");
        Assert.True(barbarians["ChipsForAttack"].Number > 0);
        // A blocked attack must earn as many chips as one that succeeds.
        Assert.Equal(barbarians["ChipsForAttack"].Number, barbarians["ChipsForBlockedAttack"].Number);
    }

    [Fact]
    public void Tournaments_end_once_and_pay_each_place_its_own()
    {
        HashSet<string> triggers = [.. Files["triggers"]["timeTriggers"].Items.Select(trigger => trigger["Id"].Text)];
        List<string> paid = [];
        foreach ((string id, var tournament) in Files["tournaments"].Members)
        {
            Assert.Equal(id, tournament["Id"].Text);
            var entry = Files["events"]["gameEvents"].Items.Single(entry => entry["Id"].Text == tournament["GameEventId"].Text);
            // Exactly one of the terminating ids may be a time trigger; with none the tournament
            // would have no set end, and with two it would have more than one.
            Assert.Single(entry["TerminateGameEventIds"].Items, trigger => triggers.Contains(trigger.Text));
            int level = Server.Events.Schedule.Single(scheduled => scheduled.Event == entry["Id"].Text).FromLevel;
            foreach (var reward in tournament["RewardIds"].Items)
            {
                AssertCanBeOpened(reward.Text, level);
                paid.Add(reward.Text);
            }
        }

        // The list gathers the rewards of all tournaments, so an id may not come back in another
        // tournament either.
        Assert.Equal(paid.Distinct(), paid);
    }

    [Fact]
    public void Offers_open_by_a_schedule_and_are_told_apart()
    {
        var levels = Server.Offers.FirstOpenings.ToDictionary(opening => opening.Offer, opening => opening.FromLevel);
        string[] ids = [.. Files["offers"]["offers"].Items.Select(offer => offer["Id"].Text)];
        // Both sides are sorted, so order is free, but an offer without an opening, an opening
        // without an offer or a repeated offer id fails.
        Assert.Equal(levels.Keys.Order(), ids.Order());
        // No id may be a part of another, so "Gold" next to "GoldPack" fails: a search for the
        // first would also find the second.
        Assert.DoesNotContain(ids, id => ids.Any(other => other != id && other.Contains(id, StringComparison.Ordinal)));
        Assert.All(Files["offers"]["offers"].Items, offer => AssertCanBeOpened(offer["RewardId"].Text, levels[offer["Id"].Text]));
    }

    [Fact]
    public void The_shop_is_filled_at_every_level()
    {
        var shop = Files["dynamicIapSettings"]["shopSettings"];
        for (int type = 0; type < ShopLists.Length; type++)
        {
            foreach ((string key, var product) in shop[ShopLists[type]].Items.SelectMany(level => level.Members))
            {
                // The key must equal the product's own id, and the type must be the list's index:
                // 0 for coins up to 4 for chests.
                Assert.Equal((key, type), (product["id"].Text, (int)product["type"].Number));
                Assert.True(product["value"].Number > 0, product.Place);
                // Chests are known by their open level and need no store price; every other
                // product must have one.
                Assert.True(ChestLevels.ContainsKey(key) || Server.Store.PricesInCents.ContainsKey(key), $"{product} has no price.");
            }
        }

        // Each level must offer the full set of card chests, no more and no fewer.
        Assert.All(shop["chests"].Items, level => Assert.Equal(ChestLevels.Keys.Order(), level.Members.Keys.Order()));
        long dearest = Server.Villages.Max(village => village.Costs.TownHall.Concat(village.Costs.Wall).Concat(village.Costs.Home)
            .Concat(village.Costs.Statue).Concat(village.Costs.MarketPlace).Max());
        // The last row must reach the highest single building price, or a player short of coins
        // for that stage would find no row that covers it.
        Assert.True(Server.Store.NotEnoughCoins[^1].CoinsUpTo >= dearest);
    }

    [Fact]
    public void The_calendar_has_a_reward_for_each_of_its_days()
    {
        var calendar = Files["marathons"];
        // There is no level here, and a comparison with null is false, so any chest at all among
        // these rewards fails the check.
        Assert.All(
            calendar["ShortMarathon"]["Levels"].Items.SelectMany(level => level["DaysRewardListId"].Items),
            reward => AssertCanBeOpened(reward.Text, null));

        var months = calendar["LongMarathon"]["Levels"].Items.Select(level => level["DayRewards"]);
        foreach ((string day, var reward) in months.SelectMany(month => month.Members))
        {
            // Days count from 0, so a month of 30 days ends at key 29.
            Assert.InRange(int.Parse(day, CultureInfo.InvariantCulture), 0, 29);
            AssertCanBeOpened(reward.Text, null);
        }
    }
}
