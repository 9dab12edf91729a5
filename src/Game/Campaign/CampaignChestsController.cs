using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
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

namespace HoardQuest.Game.Campaign;

/// <summary>Lays the chests on the map, and opens them one at a time.</summary>
public sealed class CampaignChestsController(
    MapItemsController map,
    CampaignHud hud,
    IRESTService restService,
    Purse purse,
    Turns turns,
    IAnalyticsController analytics)
{
    private const int CoinsInIcon = 5000;
    private const float FlightTime = 3;

    private static readonly Vector2 ChestPlace = new(540, 1040);

    private bool _isOpening;

    public async Task Show()
    {
        if (await restService.Get(new GetCampaignChestsRequest()) is not { } answer || !map.Exists)
        {
            return;
        }

        foreach (var quad in map.Map.Quads.Where(quad => answer.chests.ElementAtOrDefault(quad.QuadID) && quad.CityID.Any(IsOpen)))
        {
            var chest = map.ChestsContainer.Add(new CampaignChest(quad.QuadID, quad.FreeSpots[0]));
            chest.Clicked += () => Open(chest).Forget();
            chest.Show();
        }
    }

    private bool IsOpen(int city) => map.GetCity(city) is { Model.State: not CityState.Closed };

    private async Task Open(CampaignChest chest)
    {
        if (_isOpening || hud.Find<ChestRewardController>() is not null)
        {
            return;
        }

        _isOpening = true;
        chest.Shake();
        hud.HoldCoins();
        string? player = restService.UserId.CurrentValue;
        var answer = await restService.Get(new OpenCampaignChestsRequest(chest.Quad));
        _isOpening = false;
        if (!chest.Exists)
        {
            await TakeElsewhere(answer?.reward, player);
            return;
        }

        if (answer?.reward is { count: > 0 } coins && RewardItem.Of(coins) is { Type: ResourceType.Coins })
        {
            analytics.LogAppEvent(
                AnalyticsAppEvent.CoinsChanged, ("value", coins.count), ("category", "campaign_chest"), ("item_id", ""));
        }

        chest.Hide();
        _ = GameLoop.Current.Motions.Wait(answer?.timeToNext ?? 1, chest.Show).OwnedBy(chest);
        await Reveal(answer?.reward);
    }

    // The player has left the map before the response came. A chest of cards still has to be opened; all else comes with the balances.
    private async Task TakeElsewhere(CampaignChestData? data, string? player)
    {
        if (RewardIn(data) is not { ChestId: not null } chest)
        {
            return;
        }

        using var turn = await turns.Take(Turn.Chest);
        if (restService.IsHere(player))
        {
            await Take(chest);
        }
    }

    private async Task Reveal(CampaignChestData? data)
    {
        var reward = RewardIn(data);
        if (reward is { ChestId: not null } chest)
        {
            hud.ReleaseCoins();
            await Take(chest);
            return;
        }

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

    private static RewardItem? RewardIn(CampaignChestData? data) => data is { count: > 0 } ? RewardItem.Of(data) : null;

    private Task Take(RewardItem reward) =>
        purse.AddBesideBalances(reward, ZAnalyticsMovementReasonType.MapChest, ChestUnlockGamePlacement.Campaign);
}
