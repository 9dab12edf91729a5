/*
 * Checks that PartsOf breaks a reward down into its resource rewards by following ids through
 * lists and purchases, comparing the summed coins and food of each id with the figures expected in
 * its row.
 */
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Tests.Protocol;

/// <summary>What a reward is made of, as the game shows it and the server pays it.</summary>
public sealed class RewardPartsTests
{
    /// <summary>
    /// Repeated ids count each time: nested gives 200 + 100 + 200 = 500 coins and 2 + 2 = 4 food.
    /// The lists endless and back lead to each other, yet the walk must stop and count coins once,
    /// 100. The purchase unsold has goods but no StorePackId, and pays nothing.
    /// </summary>
    private static readonly IRewardSettings[] Definitions =
    [
        new ResourceRewardModel { Id = "coins", Amount = 100 },
        new ResourceRewardModel { Id = "food", ResourceType = ResourceType.Food, Amount = 2 },
        new RewardListModel { Id = "twice", Rewards = ["coins", "coins", "food"] },
        new PurchaseRewardModel { Id = "pack", StorePackId = "oasis_pack", GoodsRewardId = "nested" },
        new PurchaseRewardModel { Id = "unsold", GoodsRewardId = "coins" },
        new RewardListModel { Id = "nested", Rewards = ["twice", "coins", "twice"] },
        new RewardListModel { Id = "endless", Rewards = ["coins", "endless", "back"] },
        new PurchaseRewardModel { Id = "back", StorePackId = "oasis_pack", GoodsRewardId = "endless" },
        new RewardListModel { Id = "empty" },
    ];

    [Theory]
    [InlineData("coins", 100, 0)]
    [InlineData("twice", 200, 2)]
    [InlineData("nested", 500, 4)]
    [InlineData("pack", 500, 4)]
    [InlineData("unsold", 0, 0)]
    [InlineData("endless", 100, 0)]
    [InlineData("empty", 0, 0)]
    [InlineData("unknown", 0, 0)]
    public void A_reward_is_the_sum_of_all_that_it_leads_to(string id, long coins, long food)
    {
        // An id without a definition, such as unknown, arrives here as null and must yield no
        // parts.
        ResourceRewardModel[] parts = [.. Definitions.PartsOf(Definitions.FirstOrDefault(reward => reward.Id == id))];

        Assert.Equal((coins, food), (Sum(ResourceType.Coins), Sum(ResourceType.Food)));

        long Sum(ResourceType type) => parts.Where(part => part.ResourceType == type).Sum(static part => part.Amount);
    }
}
