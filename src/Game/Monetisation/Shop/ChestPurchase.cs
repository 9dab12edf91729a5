using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Buys chests with coins.</summary>
public sealed class ChestPurchase(
    IInternetController internet,
    IRESTService restService,
    ISyncDataManager sync,
    Live<IPlayerController> player,
    LoaderScreenManager loader,
    Deliveries deliveries,
    IAnalyticsController analytics)
{
    /// <summary>Buys a chest; done when the player has seen what was in it, or can't have it now.</summary>
    public async Task Buy(string chestId, long price)
    {
        await internet.RequireInternetAvailable(true);
        using (await loader.Hold())
        {
            long coins = player.Value.Model.MoneyAmount.CurrentValue;
            if (await restService.Post(new GainRequest { addCoins = -price }) is null)
            {
                // The player may have spent the coins on another computer.
                sync.SyncAll();
                return;
            }

            // The server's balances may be held back, as while the wheel turns. The price is taken off all the same.
            player.Value.SetCoinsValue(coins - price);
            sync.SyncAll();
            analytics.LogAppEvent(
                AnalyticsAppEvent.CoinsChanged, ("value", -price), ("category", "purchase_chest"), ("item_id", chestId));
            AnalyticsHelper.LogSpentGoodEvent(analytics, -price, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.CollectionChest);
            await deliveries.Receive(chestId);
        }

        await deliveries.Seen;
    }
}
