using HoardQuest.Backend.Calls;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Backend.Players;

/// <summary>The rewards that the tuning defines: paid at once, or laid ready for the player to claim.</summary>
internal static class RewardBook
{
    /// <summary>
    /// Pays a reward with all its parts. If the reward has been removed from the tuning since it was promised, this pays nothing
    /// and doesn't fail, so that the player still gets other rewards.
    /// </summary>
    public static void Pay(Player player, string rewardId, int times = 1)
    {
        var rewards = player.Settings<Rewards>().All();
        foreach (var part in rewards.PartsOf(rewards.FirstOrDefault(reward => reward.Id == rewardId)))
        {
            RewardItem goods = new(part.ResourceType, part.Amount * times);
            if (goods.ChestId is { } chest)
            {
                // The game shows the chest by the reward that it came from, even if the chest is opened only at the next start.
                OweChest(player, chest, part.Id);
            }
            else
            {
                Pay(player, goods);
            }
        }
    }

    /// <summary>Pays goods of any kind, whichever feature they come from.</summary>
    public static void Pay(Player player, RewardItem goods)
    {
        // An expression, so that the compiler tells when a kind of goods is missing here.
        Action pay = goods.Type switch
        {
            ResourceType.Coins => () => player.AddCoins(goods.Amount),
            ResourceType.Energy => () => player.AddEnergy(goods.Amount),
            ResourceType.Food => () => player.State.Pets.Food += goods.Amount,
            ResourceType.Experience => () => player.State.Pets.Experience += goods.Amount,
            ResourceType.Rating => () => player.State.Rating += goods.Amount,
            ResourceType.WoodenChest or ResourceType.SilverChest or ResourceType.GoldenChest => () => OweChest(player, goods.ChestId!),
        };
        pay();
    }

    /// <summary>Pays a reward that was laid ready, for the player or for everybody.</summary>
    /// <returns>Whether it was there.</returns>
    public static bool Claim(Player player, string rewardId)
    {
        var records = Read(player.Call, RewardRecord.PathOf(player.Uid));
        if (FindWaiting(player.Call, records, rewardId) is not { } record)
        {
            return false;
        }

        Pay(player, rewardId, record.Multiplier);
        records[rewardId] = record with { IsIssued = true, ReceivedAt = player.Call.Now };
        if (player.State.RewardsInTurn.Remove(rewardId))
        {
            records[rewardId] = Renew(player.Call, rewardId, records[rewardId]);
        }

        Write(player, records);
        return true;
    }

    /// <summary>Lays a reward ready, for the game to claim and to show. If the same one still waits, this one follows it.</summary>
    public static void Grant(Player player, string rewardId)
    {
        var records = Read(player.Call, RewardRecord.PathOf(player.Uid));
        if (records.GetValueOrDefault(rewardId) is { IsIssued: false })
        {
            player.State.RewardsInTurn.Add(rewardId);
            return;
        }

        records[rewardId] = Renew(player.Call, rewardId, records.GetValueOrDefault(rewardId));
        Write(player, records);
    }

    /// <summary>Whether a reward was laid ready for the player and hasn't been claimed yet.</summary>
    public static bool IsWaiting(Player player, string rewardId) =>
        Read(player.Call, RewardRecord.PathOf(player.Uid)).GetValueOrDefault(rewardId) is { IsIssued: false };

    /// <summary>Promises a chest that the game opens at once. If it is closed before, the chest waits for the next start.</summary>
    public static void OweChest(Player player, string chest) => OweChest(player, chest, RewardOf(chest));

    /// <summary>The reward by which the shop sells a chest; it holds nothing else.</summary>
    public static string RewardOf(string chest) => $"shop.{chest}";

    /// <summary>The game has opened a chest.</summary>
    public static void NoteOpened(Player player, string chest)
    {
        int opened = player.State.ClaimedChests.FindIndex(claimed => claimed.Chest == chest);
        if (opened >= 0)
        {
            player.State.ClaimedChests.RemoveAt(opened);
        }
    }

    /// <summary>Lays ready again the chests that were still unopened when the last game was closed.</summary>
    public static void ReturnClaimedChests(Player player)
    {
        ClaimedChest[] unopened = [.. player.State.ClaimedChests];
        player.State.ClaimedChests = [];
        foreach (var claimed in unopened)
        {
            player.State.Cards.Open(claimed.Chest);
            player.State.Visit = player.State.Visit?.Without(claimed.Chest);
            Grant(player, claimed.Reward);
        }
    }

    private static void OweChest(Player player, string chest, string rewardId)
    {
        player.State.Cards.Owe(chest);
        player.State.ClaimedChests.Add(new ClaimedChest(rewardId, chest));
    }

    private static RewardRecord Renew(Call call, string rewardId, RewardRecord? last) => new()
    {
        RewardId = rewardId,
        Multiplier = 1,
        ReceivedAt = call.Now,
        RewardReceivedCounter = (last?.RewardReceivedCounter ?? 0) + 1,
    };

    // What was laid ready for everybody waits for those who haven't been paid since.
    private static RewardRecord? FindWaiting(Call call, Dictionary<string, RewardRecord> own, string rewardId)
    {
        var last = own.GetValueOrDefault(rewardId);
        return last is { IsIssued: false }
            ? last
            : Read(call, RewardRecord.CommonPath).Values.FirstOrDefault(common =>
                common.RewardId == rewardId && !common.IsIssued && !(last?.ReceivedAt >= common.ReceivedAt));
    }

    private static Dictionary<string, RewardRecord> Read(Call call, string path) =>
        call.Documents.Find<Dictionary<string, RewardRecord>>(path) ?? [];

    private static void Write(Player player, Dictionary<string, RewardRecord> records) =>
        player.Call.Documents.Set(RewardRecord.PathOf(player.Uid), records);
}
