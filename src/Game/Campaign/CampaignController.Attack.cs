/*
 * Runs sieges, the defeat of risings and the collecting of taxes on the map. A siege books its hit
 * with the server while the catapult drives, then throws the stone, and only afterwards lets the
 * map take over the answer kept in _news. A conquest delays this further, until GoOn. Two flags
 * guard the order: _waitForAction covers the request, _isBesieging the whole siege with its
 * celebration. React turns changes of a city's state into what is seen on the map.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Campaign;

// What the player does on the map, and what the server answers. The response to a siege waits in _news until the stone has landed.
public sealed partial class CampaignController
{
    private const float BannerAfter = 0.7f;
    private const float CloseUpTime = 1.4f;
    private const float CoinFlightTime = 0.8f;
    private const int CoinsInTaxes = 15;
    private const float TorchAfter = 0.8f;
    private const float TimeToSee = 1.4f;
    private const int HitsOfCatapult = 4;

    private bool _waitForAction;
    private bool _isBesieging;
    /// <summary>
    /// Counts the risings whose animation still runs, so that the riot is heard once, after the
    /// last of them.
    /// </summary>
    private int _risings;
    /// <summary>
    /// The latest answer not yet shown. UpdateCities may replace it during a siege; TellNews
    /// empties it.
    /// </summary>
    private CampaignModel? _news;
    /// <summary>
    /// The city last revealed by React. GoOn clears it before it tells the news and reads it
    /// afterwards.
    /// </summary>
    private CityView? _opened;

    public bool IsBesieging => _isBesieging || _waitForAction;

    /// <summary>
    /// Taps are also refused while taxes are being collected, so the two don't run at once.
    /// </summary>
    private bool CanAct => !_waitForAction && !_isBesieging && !hud.CollectAnimation.CollectionStart && model.AvailableAttacks > 0;

    public void Attack(int cityId)
    {
        if (!CanAct)
        {
            return;
        }

        if (!village.IsComplete)
        {
            SendToVillage();
            return;
        }

        var city = map.GetCity(cityId)!;
        // Both are set before the first wait, so a second tap finds CanAct false. Book clears the
        // first, the end of the siege the second.
        _waitForAction = _isBesieging = true;
        hud.MessageView.Hide();
        // Counts the hits made before this one: a city with 4 health gives 0, one with 1 health
        // gives 3.
        analytics.LogAppEvent(
            AnalyticsAppEvent.MapAttackCity, ("city_id", cityId), ("number_of_attack", HitsOfCatapult - city.Model.Health));
        ShowTargets();
        city.VisualAttackState(true);
        Besiege(city).Forget();
    }

    public void Defeat(int cityId)
    {
        if (CanAct)
        {
            _waitForAction = true;
            hud.MessageView.Hide();
            ShowTargets();
            analytics.LogAppEvent(AnalyticsAppEvent.MapAttackRiot, ("city_id", cityId));
            SendDefeat(cityId).Forget();
        }
    }

    private void SendToVillage() => hud.MessageView.Show(Texts.CampaignUpgradeMessage);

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

    // The catapult drives while the request is on its way. If the server counts no hit, no stone is thrown.
    private async Task Besiege(CityView city)
    {
        var road = map.GetWaypointTo(city.Model.Id);
        camera.StartFollowing(() => map.SiegeOf(city));
        map.StepAside(city);
        // Started but not yet awaited, so that the drive and the request run side by side. The
        // stone needs both to be done.
        var camp = MoveIntoCamp(road);
        bool isHit = await Book(city.Model);
        await camp;
        if (isHit)
        {
            await Throw(city, road);
            city.Shatter();
            map.Tremble();
        }

        // The map may have been left during the waits. Nothing after this point may touch a city
        // that is gone.
        if (!city.Exists)
        {
            return;
        }

        camera.StopFollowing();
        // News of a conquest leaves by its own path: _isBesieging stays true and the remaining
        // news waits for GoOn.
        if (_news?.Cities.FirstOrDefault(news => news.Id == city.Model.Id) is { State: CityState.Player } conquest)
        {
            Conquer(city, conquest);
            return;
        }

        _isBesieging = false;
        _ = loop.Motions.Wait(TimeToSee, StepBack).OwnedBy(hud);
        // Told before targets and ways are drawn, so that these show the new state.
        TellNews();
        city.VisualAttackState(false);
        ShowTargets();
        ShowWays();
        // Book may have brought in a village damaged meanwhile, which explains to the player why
        // no stone flew.
        if (!isHit && !village.IsComplete)
        {
            SendToVillage();
        }
    }

    private Task MoveIntoCamp(WaypointController road)
    {
        // A catapult that already stands in its camp needs no drive, so the siege waits only for
        // the server.
        if (road.PreparedToAttack)
        {
            return Task.CompletedTask;
        }

        TaskCompletionSource arrived = new();
        road.SetOut(map.Units, arrived.SetResult);
        return arrived.Task;
    }

    // Unless the next siege has begun meanwhile.
    private void StepBack()
    {
        // This also runs from a timer, 1.4 seconds after a siege, when another may already hold
        // the camera.
        if (!_isBesieging)
        {
            map.StepAside(null);
            camera.StepBack();
        }
    }

    private static Task Throw(CityView city, WaypointController road)
    {
        TaskCompletionSource landed = new();
        road.Catapult!.Attack(city.Position, landed.SetResult);
        return landed.Task;
    }

    private async Task<bool> Book(CityModel city)
    {
        try
        {
            // If the request fails, the player keeps the attack and may go home without making it.
            var answer = await restService.Get(new AttackRequest(city.Id));
            state.EnterPoint.Value = EnterPoint.ReadyToExit;
            if (answer is null)
            {
                log.Info("CampaignAttackResponse: something went wrong");
            }

            if (answer is not { campaign.cities.Count: > 0 })
            {
                return false;
            }

            state.Energy = answer.energy;
            _news = PlayerCampaignResponseToCampaignModelAdapter.Convert(answer.campaign, loop.RealTime.GetUtcNow());
            // The number of attacks is updated at once, ahead of the cities, which wait in _news
            // for the stone.
            model.SetAvailableAttacks(_news.AvailableAttacks);

            // The player may have taken the city on another computer before.
            if (answer.isVillageUpdated || (answer.village is { } home && home.level != village.Level))
            {
                await newVillage.Begin(answer);
            }
            else if (answer.village is { } present)
            {
                // Somebody may have hit the village since the player came to the map.
                await newVillage.Refresh(present);
            }

            Report(answer.isVillageUpdated ? "conquer" : "attack", city.Id, _news);
            // A hit is a difference between the answer and the city on show: health 2 against 1
            // counts, 2 against 2 doesn't, nor does a city missing from the answer.
            return _news.Cities.Any(news => news.Id == city.Id && (news.State, news.Health) != (city.State, city.Health));
        }
        finally
        {
            // Cleared on failure as well, so that the wait for this request ends in any case.
            _waitForAction = false;
        }
    }

    // The last heart breaks, dust hides how the city changes, and then it is celebrated. The rest of the news waits until after that.
    private void Conquer(CityView city, CityModel conquest)
    {
        // Only the conquered city changes now; the others keep their old look until GoOn tells the
        // news.
        city.Model.SetValue(conquest);
        city.VisualAttackState(false);
        camera.CloseUp(city.Position, CloseUpTime);
        // The banner's own lead is taken off the first wait and added again after Show, so the
        // borders open BannerAfter, 0.7 seconds, after the road's end.
        map.GetWaypointTo(city.Model.Id).End(() => loop.Motions.Sequence()
            .Wait(BannerAfter - CityCapturedCongratsController.BannerAt)
            .Call(() =>
                hud.CityCapturedCongrats.Show(city.Model.Id, camera.Camera.ToWindow(city.Position), city.Width * camera.Camera.Zoom))
            .Wait(CityCapturedCongratsController.BannerAt)
            .Call(() => map.OpenBorders(city.Model.Id))
            .OwnedBy(hud));
    }

    // The player looks at the map once more: the fog gives way to the next city.
    private void GoOn()
    {
        // Must come before StepBack, which does nothing while a siege is on.
        _isBesieging = false;
        hud.ShowNewVillage();
        StepBack();
        _opened = null;
        TellNews();
        if (_opened is { } city)
        {
            LookAt(city);
        }

        ShowTargets();
        ShowWays();
    }

    private async Task SendDefeat(int cityId)
    {
        var answer = await restService.Get(new DefeatRequest(cityId));
        _waitForAction = false;
        state.EnterPoint.Value = EnterPoint.ReadyToExit;
        if (answer is { cities.Count: > 0 })
        {
            // No stone is in flight here, so the answer goes straight into the model and not
            // through _news.
            TakeOver(CampaignDefeatResponseToCampaignModelAdapter.Convert(answer, loop.RealTime.GetUtcNow()));
            Report("defeat", cityId, model);
        }
        else if (answer is null)
        {
            log.Info("CampaignDefeatResponse: something went wrong");
        }

        ShowTargets();
        ShowWays();
    }

    /// <summary>Takes over the news that has waited until now, if there is any.</summary>
    private void TellNews()
    {
        // Emptied before it is taken over, so the same news isn't told twice.
        var news = _news;
        _news = null;
        if (news is not null)
        {
            TakeOver(news);
        }
    }

    private void TakeOver(CampaignModel news)
    {
        model.UpdateCities(news.Cities);
        model.SetAvailableAttacks(news.AvailableAttacks);
        model.SetCoins(news.Coins);
        hud.CollectAnimation.Reinit(model.Coins);
    }

    /// <summary>
    /// The owner is looked up in the given model, because after a siege the map's own model still
    /// holds the old state.
    /// </summary>
    private void Report(string action, int cityId, CampaignModel now) => analytics.LogAppEvent(
        AnalyticsAppEvent.MapCityAttacked,
        ("action_type", action),
        ("city_id", cityId),
        ("owner", now.Cities.Any(city => city.Id == cityId && city.State == CityState.Player) ? "true" : "false"));

    /// <summary>Asks whether walls were mended or cities have risen, and asks again when the next may rise.</summary>
    private async Task UpdateCities()
    {
        if (await restService.Get(new CheckForAttacksRequest()) is not { campaign.cities.Count: > 0 } answer)
        {
            return;
        }

        _news = PlayerCampaignResponseToCampaignModelAdapter.Convert(answer.campaign, loop.RealTime.GetUtcNow());
        // During a siege the answer stays in _news and is told when the siege ends.
        if (!_isBesieging)
        {
            TellNews();
        }

        log.Info($"time {answer.timeToRebel}");
        _attackReseted = answer.reset;
        if (answer.timeToRebel > 0)
        {
            // Ends the earlier timer, so that repeated calls don't leave several chains of
            // requests running. A time of zero or less starts no new one.
            _startRebelRoutine?.Kill();
            _startRebelRoutine = loop.Motions.Wait(answer.timeToRebel, () =>
            {
                log.Info("time is gone");
                UpdateCities().Forget();
            }).OwnedBy(hud);
        }
    }

    private async Task CollectTaxes()
    {
        if (hud.CollectAnimation.CollectionStart || _waitForAction)
        {
            return;
        }

        // The coins are counted when they arrive.
        hud.CollectAnimation.Ask();
        ShowWays();
        hud.HoldCoins();
        // Syncing is resumed both after a refusal and after a success.
        sync.PauseForSync();
        var answer = await restService.Get(new CollectTaxesRequest());
        log.Info($"CampaignCollectTaxesResponse download: {answer is not null}");
        if (answer is not { successful: true })
        {
            sync.RestoreSyncing();
            hud.ReleaseCoins();
            // No answer at all is a failed request and changes nothing; a refusal means that the
            // map is out of date.
            if (answer is not null)
            {
                // The player has taken the taxes on another computer.
                await UpdateCities();
            }

            EndTaxes();
            return;
        }

        // Read before the model is set to zero, because the analytics and the sum shown on arrival
        // need the old amount.
        long taxes = model.Coins;
        analytics.LogAppEvent(AnalyticsAppEvent.MapTakeTaxes, ("taxes_count", taxes));
        model.SetCoins(0);

        // A response that waits for its stone to land still contains these taxes.
        _news?.SetCoins(0);
        audio.PlaySound(Sounds.TaxesCollected);
        hud.CollectAnimation.Collect();
        hud.Deliver(ResourceType.Coins, CoinsInTaxes, hud.CollectAnimation.Top, CoinFlightTime, () =>
        {
            hud.TellSum(taxes);
            EndTaxes();
        });
        sync.RestoreSyncing();
    }

    private void EndTaxes()
    {
        hud.CollectAnimation.End(model.Coins);
        ShowWays();
        // A player who wanted to leave during the collecting goes only now, when it has ended.
        if (_leavesWithTaxes)
        {
            Leave();
        }
    }

    private void React(CityModel city, CityState previous)
    {
        if (map.GetCity(city.Id) is not { } view)
        {
            return;
        }

        // Tested first, so a city that comes out of the fog is revealed, whatever its new state
        // is.
        if (previous == CityState.Closed)
        {
            map.Reveal(view);
            _opened = view;
        }
        else if (previous == CityState.Enemy && city.State == CityState.Player)
        {
            _cityCaptured = true;
        }
        else if (city.State == CityState.Resistance && _rivals is not null)
        {
            Rise(view, _rivals);
        }
    }

    // A rival has stirred up the city: first the rival is seen, then the city burns, and then the torch appears.
    private void Rise(CityView city, EnemyUnitsController rivals)
    {
        _risings++;
        city.VisualAttackState(true);
        rivals.Rebelion(city, () =>
        {
            city.VisualAttackState(false);
            // With two cities rising the count goes from 2 to 1 silently, and the sound plays when
            // it reaches 0.
            if (--_risings == 0)
            {
                audio.PlaySound(Sounds.RiotBegins);
            }

            loop.Motions.Wait(TorchAfter, ShowWays).OwnedBy(hud);
        });
    }
}
