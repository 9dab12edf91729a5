/*
 * Places a chest in each quad with an accessible city, provided that one is ready or its time is
 * still to come, and turns a click into a request for the reward. Open asks the server and notes
 * when the next chest comes. Then Reveal shows the reward on the map, or TakeElsewhere handles it
 * if the map has gone meanwhile. Both hand goods to the purse through Take.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Campaign;

/// <summary>Lays the chests on the map, and opens them one at a time.</summary>
public sealed class CampaignChestsController(
    MapItemsController map,
    CampaignHud hud,
    CampaignModel model,
    IRESTService restService,
    Purse purse,
    Turns turns,
    IAnalyticsController analytics,
    GameLoop loop)
{
    /// <summary>
    /// One flying icon stands for this many coins, rounded down: 12,000 coins send 2.
    /// </summary>
    private const int CoinsInIcon = 5000;
    private const float FlightTime = 3;

    private static readonly Vector2 ChestPlace = new(540, 1040);

    private bool _isOpening;

    public async Task Show()
    {
        // The map is checked after the wait, because the player may have left it before the answer
        // came.
        if (await restService.Get(new GetCampaignChestsRequest()) is not { } answer || !map.Exists)
        {
            return;
        }

        var now = loop.RealTime.GetUtcNow();
        foreach (var quad in map.Map.Quads.Where(quad => quad.CityID.Any(IsOpen)))
        {
            // If the last one was opened on an earlier visit, the next may come during this one.
            bool isThere = answer.chests.ElementAtOrDefault(quad.QuadID);
            // A quad that was never noted gives the earliest possible date, which lies before now,
            // so it gets no chest.
            var comes = isThere ? now : model.NextChests.GetValueOrDefault(quad.QuadID);
            if (comes >= now)
            {
                var chest = map.ChestsContainer.Add(new CampaignChest(quad.QuadID, quad.FreeSpots[0]));
                chest.Clicked += () => Open(chest).Forget();
                ShowAfter(comes - now, chest);
            }
        }
    }

    /// <summary>
    /// The timer belongs to the chest's lifetime, so it doesn't outlast the chest that it is to
    /// show.
    /// </summary>
    private void ShowAfter(TimeSpan pause, CampaignChest chest) =>
        Observable.Timer(pause, loop.RealTime).Subscribe(_ => chest.Show()).AddTo(chest.Lifetime);

    private bool IsOpen(int city) => map.GetCity(city) is { Model.State: not CityState.Closed };

    private async Task Open(CampaignChest chest)
    {
        // A second click is refused while a request is under way, and also while the last reward
        // is still on show.
        if (_isOpening || hud.Find<ChestRewardController>() is not null)
        {
            return;
        }

        _isOpening = true;
        chest.Shake();
        hud.HoldCoins();
        // Remembered before the request, so that TakeElsewhere can tell whether the same player is
        // still here.
        string? player = restService.UserId.CurrentValue;
        var answer = await restService.Get(new OpenCampaignChestsRequest(chest.Quad));
        _isOpening = false;
        // Without an answer there is no reward, and the chest comes back after one second to be
        // tried again.
        var pause = TimeSpan.FromSeconds(answer?.timeToNext ?? 1);
        // Noted even if the chest has gone, since Show reads it to time the next one.
        model.NextChests[chest.Quad] = loop.RealTime.GetUtcNow() + pause;
        RewardItem? reward = answer?.reward is { count: > 0 } data ? RewardItem.Of(data) : null;
        if (reward is { Type: ResourceType.Coins, Amount: var coins })
        {
            analytics.LogAppEvent(AnalyticsAppEvent.CoinsChanged, ("value", coins), ("category", "campaign_chest"), ("item_id", ""));
        }

        if (!chest.Exists)
        {
            await TakeElsewhere(reward, player);
            return;
        }

        chest.Hide();
        ShowAfter(pause, chest);
        await Reveal(reward);
    }

    // The player has left the map before the response came. A chest of cards still has to be opened; all else comes with the balances.
    private async Task TakeElsewhere(RewardItem? reward, string? player)
    {
        if (reward is not { ChestId: not null } chest)
        {
            return;
        }

        using var turn = await turns.Take(Turn.Chest);
        // Checked only after the turn has come, since the account may change during that wait as
        // well.
        if (restService.IsHere(player))
        {
            await Take(chest);
        }
    }

    private async Task Reveal(RewardItem? reward)
    {
        if (reward is { ChestId: not null } chest)
        {
            // Cards bring no flight of coins, so the balance held since the click is let go before
            // the chest opens.
            hud.ReleaseCoins();
            await Take(chest);
            return;
        }

        // An empty chest is shown too. Its callback then only releases the coins, as nothing is
        // delivered.
        hud.RewardPlace.Add(new ChestRewardController(reward, () =>
        {
            if (reward is not { } goods)
            {
                hud.ReleaseCoins();
                return;
            }

            hud.Deliver(goods.Type, goods.Type == ResourceType.Coins ? (int)(goods.Amount / CoinsInIcon) : 1, ChestPlace, FlightTime);
            Take(goods).Forget();
        }));
    }

    private Task Take(RewardItem reward) =>
        purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.MapChest, ChestUnlockGamePlacement.Campaign);
}
