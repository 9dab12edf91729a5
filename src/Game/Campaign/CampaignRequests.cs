using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign;

/// <summary>
/// Tells the server what the player does on the map, and takes over what it says. Each response describes the whole map, so they are taken
/// in the order of their requests: older news would undo a hit.
/// </summary>
public sealed class CampaignRequests(
    CampaignHud hud, CampaignModel model, CampaignStateHolder state, NewVillage newVillage, IRESTService restService,
    IAnalyticsController analytics, GameLoop loop, Log log) : IDisposable
{
    private const int HitsOfCatapult = 4;

    private CampaignModel? _news;
    private Motion? _startRebelRoutine;

    /// <summary>Whether the server is about to count an attack. Meanwhile the player can do nothing else.</summary>
    public bool IsWaiting { get; private set; }

    /// <summary>Whether a siege is under way. All news waits until the player has seen how it ends.</summary>
    public bool IsBesieging { get; private set; }

    public bool IsBusy => IsBesieging || IsWaiting;

    /// <summary>Whether a city had mended its walls when the server was asked last.</summary>
    public bool AttackReseted { get; private set; }

    /// <summary>Asks whether walls were mended or cities have risen, and asks again when the next may rise.</summary>
    public async Task UpdateCities()
    {
        if (await restService.GetQueued(new CheckForAttacksRequest()) is not { campaign.cities.Count: > 0 } answer)
        {
            return;
        }

        _news = Convert(answer.campaign);
        if (!IsBesieging)
        {
            TellNews();
        }

        log.Info($"time {answer.timeToRebel}");
        AttackReseted = answer.reset;
        if (answer.timeToRebel > 0)
        {
            _startRebelRoutine?.Kill();
            _startRebelRoutine = loop.Motions.Wait(answer.timeToRebel, () =>
            {
                log.Info("time is gone");
                UpdateCities().Forget();
            }).OwnedBy(hud);
        }
    }

    /// <returns>Whether the server has counted a hit.</returns>
    public async Task<bool> Attack(CityModel city)
    {
        IsWaiting = IsBesieging = true;
        analytics.LogAppEvent(
            AnalyticsAppEvent.MapAttackCity, ("city_id", city.Id), ("number_of_attack", HitsOfCatapult - city.Health));
        try
        {
            // If the request fails, the player keeps the attack and may go home without making it.
            var answer = await restService.GetQueued(new AttackRequest(city.Id));
            state.EnterPoint.Value = EnterPoint.ReadyToExit;
            if (answer is not { campaign.cities.Count: > 0 })
            {
                log.Info("CampaignAttackResponse: something went wrong");
                return false;
            }

            var news = _news = Convert(answer.campaign);
            state.Energy = answer.energy;
            model.SetAvailableAttacks(news.AvailableAttacks);
            await newVillage.TakeOver(answer);
            Report(answer.isVillageUpdated ? "conquer" : "attack", city.Id, news);
            return news.Cities.Any(now => now.Id == city.Id && (now.State, now.Health) != (city.State, city.Health));
        }
        finally
        {
            IsWaiting = false;
        }
    }

    /// <summary>Puts down a riot.</summary>
    public async Task Defeat(int cityId)
    {
        IsWaiting = true;
        analytics.LogAppEvent(AnalyticsAppEvent.MapAttackRiot, ("city_id", cityId));
        var answer = await restService.GetQueued(new DefeatRequest(cityId));
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        IsWaiting = false;
        if (answer is not { cities.Count: > 0 })
        {
            log.Info("CampaignDefeatResponse: something went wrong");
            return;
        }

        TakeOver(CampaignDefeatResponseToCampaignModelAdapter.Convert(answer, loop.RealTime.GetUtcNow()));
        Report("defeat", cityId, model);
    }

    /// <returns>How much it was; 0 if the player has taken the taxes on another computer, or the server can't be reached.</returns>
    public async Task<long> CollectTaxes()
    {
        var answer = await restService.GetQueued(new CollectTaxesRequest());
        log.Info($"CampaignCollectTaxesResponse download: {answer is not null}");
        if (answer is { successful: false })
        {
            await UpdateCities();
        }

        if (answer is not { successful: true })
        {
            return 0;
        }

        // A response that waits for its stone to land contains these taxes, and what the city has brought.
        long taxes = (_news ?? model).Coins;
        analytics.LogAppEvent(AnalyticsAppEvent.MapTakeTaxes, ("taxes_count", taxes));
        model.SetCoins(0);
        _news?.SetCoins(0);
        return taxes;
    }

    public void EndSiege()
    {
        IsBesieging = false;
        TellNews();
    }

    /// <summary>Takes over the news that has waited, if there is any.</summary>
    public void TellNews()
    {
        var news = _news;
        _news = null;
        if (news is not null)
        {
            TakeOver(news);
        }
    }

    /// <summary>Takes over that a city has fallen, if it has. All other news waits on.</summary>
    public bool TellOfConquest(CityModel city)
    {
        if (_news?.Cities.FirstOrDefault(news => news.Id == city.Id) is not { State: CityState.Player } conquest)
        {
            return false;
        }

        city.SetValue(conquest);
        return true;
    }

    // The game goes on without the map, but with its last news.
    public void Dispose() => TellNews();

    private void TakeOver(CampaignModel news)
    {
        model.UpdateCities(news.Cities);
        model.SetAvailableAttacks(news.AvailableAttacks);
        model.SetCoins(news.Coins);
        hud.CollectAnimation.Reinit(model.Coins);
    }

    private CampaignModel Convert(CampaignParameters campaign) =>
        PlayerCampaignResponseToCampaignModelAdapter.Convert(campaign, loop.RealTime.GetUtcNow());

    private void Report(string action, int cityId, CampaignModel now) => analytics.LogAppEvent(
        AnalyticsAppEvent.MapCityAttacked,
        ("action_type", action),
        ("city_id", cityId),
        ("owner", now.Cities.Any(city => city.Id == cityId && city.State == CityState.Player) ? "true" : "false"));
}
