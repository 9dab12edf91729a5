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
    ChestShow chests,
    GameLoop loop,
    Live<IPlayerController> player,
    Live<IGlobalCollectionsController> collections)
{
    private const string ChestPrefix = "shop.";

    private static readonly TimeSpan TimeForBuyer = TimeSpan.FromSeconds(1);

    private readonly HashSet<string> _expected = [];
    private readonly OneByOne _deliveries = new();
    private TaskCompletionSource _nextPurchase = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private bool _isOverdue;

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
            rewards.AddRewardListener(id, Take);
        }
    }

    /// <summary>
    /// Done when the player has got the latest purchase. If it hasn't arrived yet, this doesn't wait, and it opens as soon as it comes.
    /// </summary>
    public Task Receive()
    {
        _isOverdue = _deliveries.Last.IsCompleted;
        return _deliveries.Last;
    }

    /// <summary>Adds goods that the server has booked. Its balances may be held back, as while the wheel turns.</summary>
    public void Add(params RewardItem[] goods)
    {
        player.Value.SetCoinsValue(player.Value.Model.MoneyAmount.CurrentValue + goods.AmountOf(ResourceType.Coins));
        player.Value.SetEnergyValue(player.Value.Model.EnergyAmount.CurrentValue + goods.AmountOf(ResourceType.Energy));
        syncDataManager.SyncAll();
        audio.PlaySound(Sounds.PurchaseArrives);
    }

    private bool Take(Reward reward)
    {
        if (_isOverdue || overlay.Current is WaitLoaderController)
        {
            // The end of a duel is told when the shop has closed, and an album is celebrated until the room of its pet has. The player who
            // has just paid doesn't wait for that.
            duel.EndRecall();
            _nextPurchase.SetResult();
            _nextPurchase = new(TaskCreationOptions.RunContinuationsAsynchronously);
        }

        // While the player buys something here, the overlay is up. Otherwise the purchase was probably made on another computer, which may
        // open it first.
        if (overlay.Locked.CurrentValue || _isOverdue)
        {
            _isOverdue = false;
            _deliveries.Do(() => Deliver(reward)).Forget();
        }
        else
        {
            LeaveToBuyer(reward).Forget();
        }

        return false;
    }

    private async Task LeaveToBuyer(Reward reward)
    {
        await Task.Delay(TimeForBuyer, loop.RealTime);

        // How a duel has ended is told in a turn of its own, which mustn't wait for this one.
        await duel.Recalled;

        // The player doesn't expect the goods now, so they wait until nothing else is going on.
        using var turn = await turns.Take(Turn.Prize);
        await _deliveries.Do(() => Deliver(reward));
    }

    private async Task Deliver(Reward reward)
    {
        await duel.Recalled;

        // Taken before the server is asked, or the next offer could open before these goods.
        using var turn = turns.TakeNow();
        if (!eventsService.Rewards.Contains(reward) || !await eventsService.GetReward(reward.Id))
        {
            return;
        }

        RewardItem[] goods =
        [
            .. reward.GetResources().OrderBy(static resource => resource.Key)
                .Select(static resource => new RewardItem(resource.Key, resource.Value)),
        ];
        RewardItem[] sums = [.. goods.Where(static item => item.ChestId is null)];
        foreach (var item in sums)
        {
            await purse.AddBesideBalances(item, ZAnalyticsMovementReasonType.BuyInApp, ChestUnlockGamePlacement.Sales);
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

        // The goods can arrive before the purchase call returns.
        await overlay.Locked.Until(static isLocked => !isLocked);

        var placement = sums.Length > 0 ? ChestUnlockGamePlacement.Sales : ChestUnlockGamePlacement.Shop;
        foreach (string chest in goods.Select(static item => item.ChestId).OfType<string>())
        {
            // What the player buys in the middle of a celebration comes after this chest, so it ends the wait.
            await Task.WhenAny(chests.EndCelebrations(), _nextPurchase.Task);
            await collections.Value.UnlockChest(chest, placement);
        }
    }
}
