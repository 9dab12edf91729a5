using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Store;

/// <summary>
/// Hands over what the player has bought. Packs and chests wait on the server, so that they also arrive when the game was closed in the
/// middle.
/// </summary>
public sealed class Deliveries(
    IEventsService eventsService,
    IEventRewardsListener rewards,
    Purse purse,
    ISyncDataManager syncDataManager,
    IAudioManager audio,
    Turns turns,
    LoaderScreenManager overlay,
    DuelData duel,
    GameLoop loop,
    Live<IPlayerController> player,
    Live<IGlobalCollectionsController> collections)
{
    private const string ChestPrefix = "shop.";

    private static readonly TimeSpan TimeForBuyer = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(10);

    private readonly HashSet<string> _expected = [];

    /// <summary>Done when the player has seen what was in the latest chests.</summary>
    public Task Seen { get; private set; } = Task.CompletedTask;

    /// <summary>Takes charge of all packs and chests that the shop and its offers sell.</summary>
    public void Expect()
    {
        foreach (string id in eventsService.RewardsSettings
            .Select(static reward =>
                reward is PurchaseRewardModel pack ? pack.GoodsRewardId
                : reward.Id.StartsWith(ChestPrefix, StringComparison.Ordinal) ? reward.Id
                : "")
            .Where(id => id.Length > 0 && _expected.Add(id)))
        {
            rewards.AddRewardListener(id, reward =>
            {
                LeaveToBuyer(reward).Forget();
                return false;
            });
        }
    }

    /// <summary>
    /// Hands over the pack or chest that the player has just paid for; done when its sums are on the counters and its first chest is there.
    /// The caller holds the screen until then. Goods that don't come in time are handed over as soon as the player has a moment.
    /// </summary>
    public async Task Receive(string productId)
    {
        string id = eventsService.RewardsSettings.OfType<PurchaseRewardModel>().FirstOrDefault(pack => pack.StorePackId == productId)
            ?.GoodsRewardId ?? ChestPrefix + productId;
        if (_expected.Contains(id)
            && await eventsService.Rewards.Await(reward => reward.Id == id && !reward.IsClaimed, LongestWait) is { } reward)
        {
            await Deliver(reward);
        }
    }

    /// <summary>Adds goods that the server has booked. Its balances may be held back, as while the wheel turns.</summary>
    public void Add(params RewardItem[] goods)
    {
        player.Value.SetCoinsValue(player.Value.Model.MoneyAmount.CurrentValue + goods.AmountOf(ResourceType.Coins));
        player.Value.SetEnergyValue(player.Value.Model.EnergyAmount.CurrentValue + goods.AmountOf(ResourceType.Energy));
        syncDataManager.SyncAll();
        audio.PlaySound(Sounds.PurchaseArrives);
    }

    // The buyer takes the goods at once, here or on another computer. What is left after that comes when nothing else is going on.
    private async Task LeaveToBuyer(Reward reward)
    {
        await Task.Delay(TimeForBuyer, loop.RealTime);

        // How a duel has ended is told in a turn of its own, which mustn't wait for this one.
        await duel.Recalled;
        using var turn = await turns.Take(Turn.Prize);
        if (!reward.IsClaimed && eventsService.Rewards.Contains(reward))
        {
            using var hold = await overlay.Hold();
            await Deliver(reward);
        }
    }

    private async Task Deliver(Reward reward)
    {
        if (!await eventsService.GetReward(reward.Id))
        {
            return;
        }

        RewardItem[] goods = [.. reward.GetResources().ToGoods().OrderBy(static item => item.Type)];
        RewardItem[] sums = [.. goods.Where(static item => item.ChestId is null)];
        foreach (var item in sums)
        {
            await purse.AddBesideBalances(item, ZAnalyticsMovementReasonType.BuyInApp, ChestUnlockGamePlacement.Shop);
        }

        if (sums.Length > 0)
        {
            Add(sums);
        }
        else
        {
            // The price of a chest may have been paid on another computer.
            syncDataManager.SyncAll();
        }

        Seen = Open([.. goods.Select(static item => item.ChestId).OfType<string>()]);
        Seen.Forget();
    }

    private async Task Open(string[] chests)
    {
        using var turn = turns.TakeNow();
        foreach (var (place, chest) in chests.Index())
        {
            await collections.Value.UnlockChest(chest, ChestUnlockGamePlacement.Shop, isLast: place == chests.Length - 1);
        }
    }
}
