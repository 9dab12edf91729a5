/*
 * Runs the countdowns of the packs on offer and gives out free ones. Init fills in price, time and
 * state of each pack and starts its timer. ReceiveRewards first has Confirm book the pack with the
 * server, and only then switches it off, syncs and adds the goods to the purse.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Monetisation.Sales;

/// <summary>Counts down the time for which packs can still be had, and hands out the goods of free ones.</summary>
public interface ISalesController
{
    void Init(SalesModel salesModel);

    /// <summary>Books a free pack and hands out what is in it; coins and energy come with the balances.</summary>
    /// <returns>Whether the server has given it.</returns>
    Task<bool> ReceiveRewards(SaleData sale);
}

public sealed class SalesController(
    IRESTService restService,
    Purse purse,
    ZPurchases purchases,
    ISyncDataManager syncDataManager,
    GameLoop loop,
    Log log) : ISalesController, IDisposable
{
    private const int MostTries = 3;

    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    private readonly CompositeDisposable _disposable = [];

    public void Init(SalesModel salesModel)
    {
        // Stops the countdowns of an earlier Init, or a pack passed in twice would lose time twice
        // as fast. Clear leaves the collection usable, which Dispose wouldn't.
        _disposable.Clear();
        foreach (var sale in salesModel.Sales)
        {
            sale.Cost = purchases.GetLocalizedPrice(sale.ProductId) ?? "";
            sale.Timer.Value = sale.Duration;
            sale.Enabled.Value = true;
            // Subscribing delivers the current time at once, so a pack with a duration of 0 is
            // switched off here. Time and state must therefore be set before.
            sale.Timer.Where(static left => left <= 0).Subscribe(_ => sale.Enabled.Value = false).AddTo(_disposable);
            // Each second takes 1000 off: 2500 becomes 1500, 500 and then -500, which ends the
            // pack.
            Observable.Interval(Second).Subscribe(_ => sale.Timer.Value -= (long)Second.TotalMilliseconds).AddTo(_disposable);
        }
    }

    // Chests come last, since they take time to open.
    public async Task<bool> ReceiveRewards(SaleData sale)
    {
        // Nothing changes on the player's side until the server has agreed.
        if (!await Confirm(sale))
        {
            return false;
        }

        sale.Enabled.Value = false;
        syncDataManager.SyncAll();
        RewardItem[] goods = [.. sale.Items.Select(RewardItem.Of).OfType<RewardItem>()];
        // Things without a chest go in reverse order, then chests in their own: coins, chest, food
        // are handed out as food, coins, chest.
        foreach (var item in goods.Where(static item => item.ChestId is null).Reverse()
            .Concat(goods.Where(static item => item.ChestId is not null)))
        {
            // Awaited one at a time, so that one thing is finished before the next begins.
            await purse.AddBesideBalances(item, reason: null, ChestUnlockGamePlacement.Sales);
        }

        return true;
    }

    public void Dispose() => _disposable.Dispose();

    /// <summary>
    /// Sends the same request up to three times. No answer and an unsuccessful one both count as a
    /// failure, and each failure is followed by a second's pause, the last one too.
    /// </summary>
    private async Task<bool> Confirm(SaleData sale)
    {
        BuyRequest request = new(sale.Id);
        for (int tries = 0; tries < MostTries; tries++)
        {
            if (await restService.Get(request) is { successful: true })
            {
                return true;
            }

            log.Error("BuyResponse fault, trying again...");
            await Task.Delay(Second, loop.RealTime);
        }

        return false;
    }
}
