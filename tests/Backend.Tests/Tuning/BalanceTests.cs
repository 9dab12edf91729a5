/*
 * Checks the shipped numbers against each other, so that prices, prizes, unlock levels, duels,
 * pets and bots fit together in play. Most tests read one of two views from ShippedTuning: Server,
 * the typed tuning the loader returns, and Files, the raw JSON entries by document name. Some
 * compare the two, such as the first price in Server with the starting coins in Files. The tests
 * change nothing and can run in any order; a failure usually means that an amount in a tuning file
 * must change along with another.
 */
using System.Text.Json;
using HoardQuest.Backend.Tuning;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using static HoardQuest.Backend.Tests.Tuning.ShippedTuning;

namespace HoardQuest.Backend.Tests.Tuning;

/// <summary>What the shipped amounts must keep to, beyond what a server start checks.</summary>
public sealed class BalanceTests
{
    private static readonly string[] Prizes =
        ["singleCoinMoney", "doubleCoinMoney", "tripleCoinMoney", "singleChestMoney", "doubleChestMoney", "tripleChestMoney", "energy"];

    [Fact]
    public void Villages_grow_dearer_step_by_step()
    {
        long total = 0;
        foreach (var village in Server.Villages)
        {
            var costs = village.Costs;
            IReadOnlyList<long>[] buildings = [costs.TownHall, costs.Home, costs.MarketPlace, costs.Statue, costs.Wall];
            // Filtering and sorting must leave the list as it was, which proves two things at
            // once: no price is 0 or less, and no price is lower than the one before. Equal
            // neighbours pass; 100, 300, 200 fails.
            Assert.All(buildings, prices => Assert.Equal(prices.Where(price => price > 0).Order(), prices));
            long before = total;
            total = buildings.Sum(prices => prices.Sum());
            // The first village has nothing to be compared with, so a before of 0 passes. After a
            // village that costs 1000 in all, the next may cost 1001 to 3999.
            Assert.True(before == 0 || (total > before && total < 4 * before), $"Village {village.Level} costs {total} after {before}.");
        }

        Assert.True(Server.Villages.Count >= 11);
        // Sorting must change nothing, so the factor may stay level from one village to the next
        // but may not fall.
        Assert.Equal(Server.Villages.Select(village => village.CoinFactor).Order(), Server.Villages.Select(village => village.CoinFactor));
        // The starting coins must pay for the first stage of the first town hall, or a new player
        // could build nothing there.
        Assert.InRange(Server.Villages[0].Costs.TownHall[0], 1, Files["init"]["coins"].Number);
    }

    [Fact]
    public void Each_village_looks_different()
    {
        string[] skins = [.. Files["village"]["levelSettings"].Items.Select(level => level["skin"].Text)];

        Assert.Equal("Default", skins[0]);
        Assert.Equal(skins.Distinct(), skins);
        // Only the last village is compared, because this skin is shown right after it; an earlier
        // skin may be used again.
        Assert.NotEqual(skins[^1], Server.Building.NextSkinAfterLastVillage);
        Assert.DoesNotContain(
            skins.Append(Server.Building.NextSkinAfterLastVillage), static skin => skin.StartsWith("temp", StringComparison.Ordinal));
    }

    [Fact]
    public void Reels_and_wheel_always_pay_something()
    {
        var slot = Files["slot"];
        foreach (string prize in Prizes)
        {
            // One check covers both ends: the minimum is at least 1, and it can't exceed the
            // maximum.
            Assert.InRange(slot[prize + "Min"].Number, 1, slot[prize + "Max"].Number);
        }

        Assert.True(slot["numSpinsForAutospinEnabled"].Number > 9, "The nine guided spins come before auto-spin.");
        Assert.True(slot["debugSpinsLimit"].Number > 30, "Guided spins must not run out.");
        Assert.All(
            Files["wheel"]["levelSectorsSettings"].Items.SelectMany(level => level["sectorsSettings"].Items),
            sector => Assert.True(sector["reward"].Number > 0, sector.Place));
    }

    [Fact]
    public void Cards_and_chests_come_in_time()
    {
        var unlock = Files["mechanicsUnlockSettings"].Members;
        // A lookup gives an empty group for an unknown key, so a collection without cards counts 0
        // below and fails the comparison instead of throwing.
        var cards = Files["collections"]["cards"].Members.Values.ToLookup(card => card["collectionId"].Number);

        // Levels count from 0, so with 20 villages the highest level that unlocks anything is 19.
        Assert.All(unlock.Values, level => Assert.InRange(level.Number, 0, Server.Villages.Count - 1));
        Assert.All(
            Files["collections"]["collections"].Items,
            collection => Assert.Equal(cards[collection["id"].Number].Count(), collection["needCount"].Number));
        long cardsOpen = unlock["unlockCardCollectionsNecessaryLevel"].Number;
        long shopOpens = unlock["unlockChestsInShopNecessaryLevel"].Number;
        // Each card chest must open no earlier than the card collections and no later than the
        // chests in the shop, so the shop never sells a chest that is still closed.
        Assert.All(ChestLevels.Values, level => Assert.InRange(level, cardsOpen, shopOpens));
        // A row whose reward is no chest has no ChestId and passes; any other row must start at or
        // after the level that opens its chest.
        Assert.All(
            Server.Campaign.MapChests,
            row => Assert.True(
                RewardItem.Of(new CampaignChestData { reward = row.Reward }).ChestId is not { } chest
                || row.FromLevel >= ChestLevels[chest],
                $"Map reward {row.Reward}"));
    }

    [Fact]
    public void Sieges_and_duels_end_as_the_tutorial_tells()
    {
        var campaign = Files["campaign"];
        var duel = Files["duel"];
        long catapults = duel["CatapultDamage"].Number;
        long rider = duel["RiderDamage"].Number;

        Assert.Equal((3, 1), (campaign["enemyHealth"].Number, campaign["resistanceHealth"].Number));
        Assert.All(Server.Campaign.CityQuads, quad => Assert.InRange(quad, 0, 35));
        Assert.Equal((100, 0), (duel["playerHp"].Number, duel["DontDicePenalty"].Number));
        // Two throws, one of each kind, must leave the opponent standing, and a second catapult
        // must finish the duel. With 40 and 30, 70 is below 100 and 110 reaches it; with 30 and
        // 30, 90 would leave the duel open.
        Assert.True(catapults + rider < 100 && (2 * catapults) + rider >= 100, "The guided duel must end with its last throw.");
        Assert.True(duel["duelCost"].Number > 0);
        // Duels can pay any chest, so they may not open before the latest chest level, nor before
        // level 3 even if all chests open sooner.
        Assert.True(duel["availableFromLevel"].Number >= Math.Max(3, ChestLevels.Values.Max()), "Duels pay chests.");
        Assert.All(duel["Rewards"].Items, reward => Assert.True(reward["Chance"].Fraction > 0, reward.Place));
        Assert.All(duel["Rewards"].Items, reward => Assert.InRange(reward["reward"].Number, 0, 5));
    }

    [Fact]
    public void Pets_can_be_fed_and_rivals_robbed_from_the_start()
    {
        var pets = Server.Pets;
        Assert.True(Files["init"]["food"].Number >= 1 && Files["init"]["petExpBooster"].Number >= pets.ExperiencePerPress);
        // The pet levels must run 1, 2, 3 and so on, in order and without gaps.
        Assert.Equal(Enumerable.Range(1, pets.Levels.Count), pets.Levels.Select(level => level.Level));
        Assert.All(pets.Levels, level => Assert.True(level.Experience > 0));

        // The shares are fractions, whose sum can miss 1 by a rounding error, so nine decimal
        // places are enough.
        Assert.Equal(1, Server.Raid.Shares.Sum(), 9);
        Assert.True(Server.Attack.BotStageMin >= 1 && Server.Attack.BotStageMax <= Server.Building.Stages);

        Assert.Equal(Server.Bots.Count, Server.Bots.DistinctBy(bot => bot.Uid).Count());

        // A server for many players has one ranking for all languages, so its names are Latin. The server inside a game has only one
        // player, and uses that player's language.
        Assert.All(Server.Bots, bot => Assert.True(bot.Name.All(char.IsAsciiLetterOrDigit) && bot.Wealth > 0, bot.Uid));
        // The shipped files are loaded a second time for Russian. The letter ё lies outside the
        // range а-я and must be named in the pattern separately.
        Assert.All(
            TuningFiles.Load(new ServerOptions { DataFolder = "" }.TuningFolder, "ru-ru").Server.Bots,
            bot => Assert.Matches("^[А-Яа-яё]{1,8}$", bot.Name));
        Assert.All(Server.Bots, bot => Assert.InRange(bot.Avatar, 0, 9));
        // A tournament needs more bots than it has rivals, so that its field can be filled without
        // using one twice.
        Assert.True(Server.Bots.Count > Server.Tournament.Rivals);
        Assert.InRange(Server.Bots.Average(bot => bot.Wealth), 0.95, 1.05);
    }

    [Fact]
    public void Whole_numbers_fit_the_clients_fields()
    {
        foreach (string name in Names)
        {
            AssertFits(Files[name]);
        }
    }

    private static void AssertFits(TuningEntry entry)
    {
        if (entry.Value.ValueKind == JsonValueKind.Object)
        {
            Assert.All(entry.Members.Values, AssertFits);
        }
        else if (entry.Value.ValueKind == JsonValueKind.Array)
        {
            Assert.All(entry.Items, AssertFits);
        }
        else if (entry.Value.ValueKind == JsonValueKind.Number)
        {
            // The bound is the same on both sides of zero, so 2147483647 passes and 2147483648
            // fails. Fractions are held to it too, while texts, booleans and nulls reach no branch
            // and pass.
            Assert.True(Math.Abs(entry.Fraction) <= int.MaxValue, $"{entry} needs more than 32 bits.");
        }
    }
}
