using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.Monetisation;

/// <summary>Keeps the packs that are on offer and counts down the time they have left.</summary>
public interface ISalesController
{
    void Init(SalesModel salesModel);

    /// <summary>Books a free pack and hands out what is in it; coins and energy come with the balances.</summary>
    /// <returns>Whether the server has given it.</returns>
    Task<bool> ReceiveRewards(SaleData sale);
}

/// <param name="restService">Knows whether the player may have a pack.</param>
/// <param name="purse">Takes what is in it.</param>
public sealed class SalesController(IRESTService restService, Purse purse) : ISalesController, IDisposable
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    private readonly CompositeDisposable _disposable = [];

    public void Init(SalesModel salesModel)
    {
        _disposable.Clear();
        foreach (var sale in salesModel.Sales)
        {
            sale.Timer.Value = sale.Duration;
            sale.Timer.Subscribe(left => sale.Enabled.Value = left > 0).AddTo(_disposable);
            Clockwork.Every(Second).Subscribe(passed => sale.Timer.Value -= (long)passed.TotalMilliseconds).AddTo(_disposable);
        }
    }

    public async Task<bool> ReceiveRewards(SaleData sale)
    {
        if (await restService.Get(new SalesBuyRequest(sale.Id)) is not { successful: true })
        {
            return false;
        }

        // Chests open last, each in its own window.
        sale.Enabled.Value = false;
        foreach (var reward in sale.Items.Select(static item => RewardItem.Of(item)).OfType<RewardItem>().OrderBy(static reward => reward.ChestId is not null))
        {
            await purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.EventReward, ChestUnlockGamePlacement.Sales);
        }

        return true;
    }

    public void Dispose() => _disposable.Dispose();
}
