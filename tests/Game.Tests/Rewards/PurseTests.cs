/*
 * Covers the two steps by which a feature's prize reaches the player: RewardItem.Of turns each
 * protocol's own description into one common item, and Purse pays it. The first test pays beside
 * balances that the server has already sent; the second compares the readings of campaign, duel,
 * collection, sale and shop data.
 */
using System.Text.Json.Nodes;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.Tests.Rewards;

/// <summary>How rewards of all features are read and paid.</summary>
public sealed class PurseTests
{
    [Fact]
    public void What_comes_with_the_balances_is_not_added_twice() => PlayedGame.Play(game =>
    {
        var purse = game.Container.Resolve<Purse>();
        var player = game.Container.Resolve<IPlayerModel>();
        var pets = game.Container.Resolve<IPetsModel>();
        (long coins, long energy, long rating) =
            (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue, player.RaitingAmount.CurrentValue);
        (int food, int experience) = (pets.CountFeed.CurrentValue, pets.CountBoosters.CurrentValue);

        // The amount is so large that any wrongly added reward would show in the comparison.
        foreach (var type in (ResourceType[])
            [ResourceType.Coins, ResourceType.Energy, ResourceType.Food, ResourceType.Experience, ResourceType.Rating])
        {
            RewardItem reward = new(type, int.MaxValue);
            game.Await(purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.MapChest, ChestUnlockGamePlacement.Campaign));
        }

        // Rating alone grows by the reward; coins, energy, food and experience must stay as they
        // were, since they come with the balances.
        Assert.Equal(
            (coins, energy, rating + int.MaxValue),
            (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue, player.RaitingAmount.CurrentValue));
        Assert.Equal((food, experience), (pets.CountFeed.CurrentValue, pets.CountBoosters.CurrentValue));
    });

    [Fact]
    public void Every_feature_means_the_same_goods()
    {
        // Five descriptions must give Food 3, and five others must give one SilverChest.
        RewardItem food = new(ResourceType.Food, 3), chest = new(ResourceType.SilverChest, 1);

        Assert.Equal(
            [food, food, food, food, food],
            [
                RewardItem.Of(new CampaignChestData { reward = CampaignChestReward.Food, count = 3 }),
                RewardItem.Of(DuelReward.Food, 3),
                RewardItem.Of(CollectionDataRewardType.Food, "3"),
                RewardItem.Of(new SaleItemData { type = SaleItemType.Food, value = JsonNode.Parse("3") }),
                RewardItem.Of(new DynamicIapProduct { type = ProductType.Food, value = 3 }),
            ]);
        // A chest is always a single one here: the duel's amount of 0 and the product's value of
        // 90,000 don't become its amount.
        Assert.Equal(
            [chest, chest, chest, chest, chest],
            [
                RewardItem.Of(new CampaignChestData { reward = CampaignChestReward.Chest2 }),
                RewardItem.Of(DuelReward.Chest2, 0),
                RewardItem.Of(CollectionDataRewardType.Chest, "chest_2"),
                RewardItem.Of(new SaleItemData { type = SaleItemType.Chest, value = JsonNode.Parse("\"chest_2\"") }),
                RewardItem.Of(new DynamicIapProduct { type = ProductType.Chest, id = "chest_2", value = 90_000 }),
            ]);
        Assert.Equal("chest_2", chest.ChestId);
        Assert.Null(food.ChestId);
        // What can't be expressed as goods gives null and no exception: a pet to unlock, and a
        // chest with the unknown id "chest_9".
        Assert.Null(RewardItem.Of(CollectionDataRewardType.UnlockPet, "3"));
        Assert.Null(RewardItem.Of(new SaleItemData { type = SaleItemType.Chest, value = JsonNode.Parse("\"chest_9\"") }));
    }
}
