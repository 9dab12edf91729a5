using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

// What the player does on the map, and what the server answers. The catapult doesn't wait for it, but the city shows nothing before the stone lands.
public sealed partial class CampaignController
{
    private const float BannerPause = 0.7f;
    private const int HitsOfCatapult = 4;

    private bool _waitForAction;

    private bool CanAct => !_waitForAction && !hud.Taxes.CollectionStart && model.AvailableAttacks > 0;

    public void Attack(int cityId)
    {
        var city = map.GetCity(cityId)!;
        if (!CanAct || city.IsUnderFire)
        {
            return;
        }

        if (!IsVillageComplete)
        {
            hud.Message.Show(Texts.CampaignUpgradeMessage);
            return;
        }

        _waitForAction = true;
        analytics.LogAppEvent(AnalyticsAppEvent.MapAttackCity, ("city_id", cityId), ("number_of_attack", HitsOfCatapult - city.Model.Health));
        city.IsTarget = false;
        city.VisualAttackState(true);
        Besiege(city);
        SendAttack(cityId).Forget();
    }

    public void Defeat(int cityId)
    {
        if (CanAct)
        {
            _waitForAction = true;
            analytics.LogAppEvent(AnalyticsAppEvent.MapAttackRiot, ("city_id", cityId));
            SendDefeat(cityId).Forget();
        }
    }

    private void Tap(CityView city)
    {
        ShowCityHint(city.Model.Id);
        if (city.Model.State == CityState.Resistance)
        {
            Defeat(city.Model.Id);
        }
        else if (city.Model.State == CityState.Enemy)
        {
            Attack(city.Model.Id);
        }
    }

    private void Besiege(CityView city)
    {
        var road = map.GetWaypointTo(city.Model.Id);
        if (road.PreparedToAttack)
        {
            Throw(city, road);
            return;
        }

        camera.StartFollowing(() => road.Start);
        road.SetOut(map.Units, catapult => camera.StartFollowing(() => catapult.Position), () => Throw(city, road));
    }

    private void Throw(CityView city, SiegeRoad road)
    {
        camera.StartFollowing(() => (city.Position + road.Camp) / 2);
        road.Catapult!.Attack(city.Position, () =>
        {
            camera.StopFollowing();
            city.VisualAttackState(false);
            ShowAttacks(model.AvailableAttacks);
        });
    }

    private async Task SendAttack(int cityId)
    {
        var answer = await restService.Get(new AttackRequest(cityId));
        _waitForAction = false;

        // The attack stays in the player's hand if it came to nothing, and he may go home with it.
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        if (answer is { campaign.cities.Count: > 0 })
        {
            state.Energy = answer.energy;
            TakeOver(PlayerCampaignResponseToCampaignModelAdapter.Convert(answer.campaign, loop.RealTime.GetUtcNow()));
            if (answer.isVillageUpdated)
            {
                await newVillage.Begin(answer);
            }

            Report(answer.isVillageUpdated ? "conquer" : "attack", cityId);
        }

        ShowWays();
    }

    private async Task SendDefeat(int cityId)
    {
        var answer = await restService.Get(new DefeatRequest(cityId));
        _waitForAction = false;
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        if (answer is { cities.Count: > 0 })
        {
            TakeOver(CampaignDefeatResponseToCampaignModelAdapter.Convert(answer, loop.RealTime.GetUtcNow()));
            Report("defeat", cityId);
        }

        ShowWays();
    }

    private void TakeOver(CampaignModel news)
    {
        model.UpdateCities(news.Cities);
        model.SetAvailableAttacks(news.AvailableAttacks);
        model.SetCoins(news.Coins);
        hud.Taxes.Reinit(model.Coins);
    }

    private void Report(string action, int cityId) => analytics.LogAppEvent(
        AnalyticsAppEvent.MapCityAttacked,
        ("action_type", action),
        ("city_id", cityId),
        ("owner", model.Cities.Any(city => city.Id == cityId && city.State == CityState.Player) ? "true" : "false"));

    /// <summary>Asks whether walls were mended or cities have risen, and asks again when the next may rise.</summary>
    private async Task UpdateCities()
    {
        if (await restService.Get(new CheckForAttacksRequest()) is not { campaign.cities.Count: > 0 } answer)
        {
            return;
        }

        var news = PlayerCampaignResponseToCampaignModelAdapter.Convert(answer.campaign, loop.RealTime.GetUtcNow());
        TakeOver(news);
        _attackReseted = answer.reset;
        if (answer.timeToRebel > 0)
        {
            _startRebelRoutine?.Kill();
            _startRebelRoutine = loop.Motions.Wait(answer.timeToRebel, () => UpdateCities().Forget());
        }
    }

    private async Task CollectTaxes()
    {
        if (hud.Taxes.CollectionStart || _waitForAction)
        {
            return;
        }

        // The coins are counted when they arrive.
        hud.Taxes.Collect();
        sync.PauseForSync();
        var answer = await restService.Get(new CollectTaxesRequest());
        if (answer is not { successful: true })
        {
            sync.RestoreSyncing();
            hud.Taxes.End(model.Coins);
            return;
        }

        analytics.LogAppEvent(AnalyticsAppEvent.MapTakeTaxes, ("taxes_count", model.Coins));
        model.SetCoins(0);
        hud.DeliverCoins(() => hud.Taxes.End(model.Coins));
        sync.RestoreSyncing();
    }

    private void React(CityModel city, CityState previous)
    {
        if (map.GetCity(city.Id) is not { } view)
        {
            return;
        }

        if (previous == CityState.Closed)
        {
            map.Reveal(view);
        }
        else if (previous == CityState.Enemy && city.State == CityState.Player)
        {
            _cityCaptured = true;
            Celebrate(view).Forget();
        }
    }

    private async Task Celebrate(CityView city)
    {
        await AsyncHelper.WaitUntilAsync(() => !city.IsUnderFire, 100);
        map.GetWaypointTo(city.Model.Id).End(() => loop.Motions.Wait(BannerPause, () =>
        {
            map.OpenBorders(city.Model.Id);
            hud.CityCapturedCongrats.Show();
        }).OwnedBy(hud));
    }
}
