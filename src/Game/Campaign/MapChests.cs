/*
 * Asks the server which quads hold a chest, lays one on the first free spot of each, and turns a
 * click into a reward. Show wires the click to Open, which sends the request and passes its reward
 * to Reveal. From there a chest for the collections is unlocked at once, while any other reward is
 * shown first and booked by Take when that view calls back. Open holds the hud's coins before the
 * request, and Reveal lets them go on either way.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.PetsCollections;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>Lays the chests on the map, and opens them one at a time.</summary>
public sealed class MapChests(
    MapView map,
    CampaignHud hud,
    IRESTService restService,
    IGlobalCollectionsController collections,
    Live<IPetsController> petsController,
    Live<IPetsModel> pets,
    IAnalyticsController analytics)
{
    private bool _isOpening;

    public async Task Show()
    {
        if (await restService.Get(new GetCampaignChestsRequest()) is not { } answer)
        {
            return;
        }

        // The answer is indexed by QuadID. A quad past its end reads as false and gets no chest.
        foreach (var quad in map.Map.Quads.Where(quad => answer.chests.ElementAtOrDefault(quad.QuadID)))
        {
            var chest = map.Chests.Add(new MapChest(quad.QuadID, quad.FreeSpots[0]));
            chest.Clicked += () => Open(chest).Forget();
            chest.Show();
        }
    }

    private async Task Open(MapChest chest)
    {
        // One flag serves all chests, so a second click is dropped until the server answers. After
        // that an open ChestReward in the hud blocks the next one.
        if (_isOpening || hud.Find<ChestReward>() is not null)
        {
            return;
        }

        _isOpening = true;
        chest.Shake();
        hud.HoldCoins();
        var answer = await restService.Get(new OpenCampaignChestsRequest(chest.Quad));
        _isOpening = false;
        if (!chest.Exists)
        {
            return;
        }

        chest.Hide();
        // Without an answer the chest comes back after 1, and Reveal gets null.
        _ = GameLoop.Current.Motions.Wait(answer?.timeToNext ?? 1, chest.Show).OwnedBy(chest);
        await Reveal(answer?.reward);
    }

    private async Task Reveal(CampaignChestData? data)
    {
        // Null fails this pattern too, so it goes on to ChestReward, and Take then books nothing.
        if (data is { reward: >= CampaignChestReward.Chest1 })
        {
            hud.ReleaseCoins();
            // Collection chests are numbered from one: Chest1 gives "chest_1", and the value after
            // it "chest_2".
            await collections.UnlockChest($"chest_{data.reward - CampaignChestReward.Chest1 + 1}", ChestUnlockGamePlacement.Campaign);
            return;
        }

        hud.Add(new ChestReward(data, () =>
        {
            hud.ReleaseCoins();
            Take(data);
        }));
    }

    // Coins and energy come with the balances.
    private void Take(CampaignChestData? data)
    {
        if (data is null)
        {
            return;
        }

        var goods = ZAnalyticsGoodsType.Coins;
        // The setters take a new total, so the count is added to the current one. Any reward
        // without a case of its own is logged as coins.
        switch (data.reward)
        {
            case CampaignChestReward.Food:
                goods = ZAnalyticsGoodsType.PetFood;
                petsController.Value.SetFood(pets.Value.CountFeed.CurrentValue + data.count);
                break;
            case CampaignChestReward.PetExp:
                goods = ZAnalyticsGoodsType.PetExp;
                petsController.Value.SetBoostExperience(pets.Value.CountBoosters.CurrentValue + data.count);
                break;
            case CampaignChestReward.Energy:
                goods = ZAnalyticsGoodsType.Energy;
                break;
            default:
                analytics.LogAppEvent(AnalyticsAppEvent.CoinsChanged, ("value", data.count), ("category", "campaign_chest"), ("item_id", ""));
                break;
        }

        AnalyticsHelper.LogReceiveRewardGoodEvent(analytics, data.count, goods, ZAnalyticsMovementReasonType.MapChest);
    }
}
