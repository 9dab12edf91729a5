using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Players;

/// <summary>The rewards that the tuning defines: paid at once, or laid ready for the player to claim.</summary>
internal static class RewardBook
{
    /// <summary>Pays all that the server keeps itself. Chests are opened by the game, which claims such rewards instead.</summary>
    public static void Pay(Player player, string rewardId, int times = 1)
    {
        foreach (ResourceRewardModel reward in Resolve(player.Call.Tuning.Settings<Rewards>("rewards"), rewardId, []))
        {
            Pay(player, reward.ResourceType, reward.Amount * times);
        }
    }

    /// <summary>Pays a reward that was laid ready.</summary>
    /// <returns>Whether it was there.</returns>
    public static bool Claim(Player player, string rewardId)
    {
        string path = PathOf(player.Call);
        Dictionary<string, RewardRecord> records = player.Call.Documents.Find<Dictionary<string, RewardRecord>>(path) ?? [];
        if (records.GetValueOrDefault(rewardId) is not { IsIssued: false } record)
        {
            return false;
        }

        Pay(player, rewardId, record.Multiplier);
        records[rewardId] = record with { IsIssued = true, ReceivedAt = player.Call.Now };
        player.Call.Documents.Set(path, records);
        return true;
    }

    /// <summary>Lays a reward ready. One that still waits for its claim stays as it is.</summary>
    public static void Grant(Call call, string rewardId)
    {
        string path = PathOf(call);
        Dictionary<string, RewardRecord> records = call.Documents.Find<Dictionary<string, RewardRecord>>(path) ?? [];
        if (records.GetValueOrDefault(rewardId) is { IsIssued: false })
        {
            return;
        }

        records[rewardId] = new()
        {
            RewardId = rewardId,
            Multiplier = 1,
            ReceivedAt = call.Now,
            RewardReceivedCounter = (records.GetValueOrDefault(rewardId)?.RewardReceivedCounter ?? 0) + 1,
        };
        call.Documents.Set(path, records);
    }

    private static void Pay(Player player, ResourceType resource, long amount)
    {
        switch (resource)
        {
            case ResourceType.Coins:
                player.AddCoins(amount);
                break;
            case ResourceType.Energy:
                player.AddEnergy(amount);
                break;
            case ResourceType.Food:
                player.State.Pets.Food += amount;
                break;
            case ResourceType.Experience:
                player.State.Pets.Experience += amount;
                break;
            case ResourceType.Rating:
                player.State.Rating += amount;
                break;
            case ResourceType.WoodenChest or ResourceType.SilverChest or ResourceType.GoldenChest:
                player.State.Cards.Owe($"chest_{resource - ResourceType.WoodenChest + 1}", (int)amount);
                break;
        }
    }

    private static string PathOf(Call call) => $"rewards/{call.PlayerId}";

    // A list that names itself pays once.
    private static IEnumerable<ResourceRewardModel> Resolve(Rewards rewards, string id, HashSet<string> open) =>
        rewards.All().First(reward => reward.Id == id) switch
        {
            ResourceRewardModel resource => [resource],
            RewardListModel list when open.Add(id) => list.Rewards.SelectMany(part => Resolve(rewards, part, open)),
            PurchaseRewardModel purchase when open.Add(id) => Resolve(rewards, purchase.GoodsRewardId, open),
            _ => [],
        };
}
