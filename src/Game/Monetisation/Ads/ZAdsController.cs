/*
 * Runs a rewarded ad from the click to the updated balances, one at a time. Each public method
 * gives Show an ad and a function that claims its reward; Show covers the screen, holds back
 * syncing, waits for Watch, pays through Claim or Build, uncovers and then syncs. Follow mutes the
 * game according to the ad's state. Refresh keeps the counts in the current ADSModel up to date
 * and plans its own next run. SetupAdsModel comes first, since it connects Follow and supplies the
 * model that others read.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Shows an ad, lets the server pay for it, and only then returns to the feature that offered it.</summary>
public sealed class ZAdsController(
    ZAdsManager adsManager,
    PromisedReward promisedReward,
    IRESTService restService,
    IInternetController internet,
    LoaderScreenManager loader,
    IAnalyticsController analytics,
    IFunnelController funnelController,
    Live<AdsRewardParameters> parameters,
    Live<IPlayerController> playerController,
    Live<VillageModel> village,
    VillageNews villageNews,
    ISyncDataManager syncDataManager,
    ISpeakers speakers,
    GameLoop loop,
    Log log) : IADSController, IDisposable
{
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Assigning a new timer disposes the one before, so at most one refresh is pending.
    /// </summary>
    private readonly SerialDisposable _refresh = new();
    private readonly ReactiveProperty<AdState> _adResult = new(AdState.Finish);
    private IDisposable? _listener;
    private ADSModel _adsModel = new();
    private bool _isShowing;
    /// <summary>
    /// Remembers whether the speakers were paused here, so that Pause and Resume alternate.
    /// </summary>
    private bool _isQuiet;

    public void SetupAdsModel(ADSModel model)
    {
        // Later calls bring a new model but keep the one subscription, so a state isn't followed
        // twice.
        _listener ??= _adResult.Subscribe(Follow);
        _adsModel = model;
        // The numbers from the parameters fill the model at once; Refresh replaces them when the
        // server answers.
        var shown = parameters.Value;
        model.CountShowedAdsForEnergy.Value = shown.AdsShowedCountForEnergy;
        model.CountShowedAdsForCoin.Value = shown.AdsShowedCount;
        model.CountShowedAdsForBuildingFix.Value = shown.AdsBuildingFixShowedCount;
        model.CountShowedAdsForBuildingUpgrade.Value = shown.AdsBuildingUpgradeShowedCount;
        model.CountShowedAdsForEnergyOnEmptyEnergy.Value = shown.AdsShowedCountForEnergyOnEmptyEnergy;
        Refresh().Forget();
    }

    public Task<bool> ShowAdsForEnergy() => Show(
        new SlotEnergyAd(parameters.Value.EnergyRewardAds),
        () => Claim(new EnergyRewardForAdsRequest(), reward => _adsModel.CountShowedAdsForEnergy.Value = reward.adsShowedCount));

    public Task<bool> ShowAdsForCoin() => Show(
        new VillageCoinsAd(parameters.Value.CoinRewardAds.CurrentValue),
        () => Claim(new CoinRewardForAdsRequest(), reward => _adsModel.CountShowedAdsForCoin.Value = reward.adsShowedCount));

    public Task<bool> ShowAdsForBuildingUpgrade(HouseBonus building) => Show(
        new BuildingUpgradeAd(),
        () => Build(building, new BuildingUpgradeRewardForAdsRequest(building), _adsModel.CountShowedAdsForBuildingUpgrade));

    public Task<bool> ShowAdsForBuildingFix(HouseBonus building) => Show(
        new BuildingFixAd(),
        () => Build(building, new BuildingFixRewardForAdsRequest(building), _adsModel.CountShowedAdsForBuildingFix));

    public Task<bool> ShowAdsForDuelReward(string duelId) => Show(
        new DuelAd(parameters.Value.EnergyRewardOnEmptyEnergy),
        () => Claim(new DuelRewardForAdsRequest(duelId), reward => _adsModel.DuelRewardAdsResult.OnNext(reward.duelId)));

    public Task<bool> ShowAdsForEnergyOnEmptyEnergy() => Show(
        new EmptyEnergyAd(parameters.Value.EnergyRewardOnEmptyEnergy),
        () => Claim(
            new EnergyRewardOnEmptyEnergyForAdsRequest(),
            reward => _adsModel.CountShowedAdsForEnergyOnEmptyEnergy.Value = reward.adsShowedCount));

    public void Dispose()
    {
        // A disposed SerialDisposable disposes whatever is assigned to it later, so a Refresh that
        // is still waiting can't leave a timer behind.
        _refresh.Dispose();
        _listener?.Dispose();
        _adsModel.DuelRewardAdsResult.OnCompleted();
    }

    // All is quiet while an ad is on the screen.
    private void Follow(AdState state)
    {
        // True only when the sound has to change. Showing gives false != true and pauses;
        // StartFinish gives true != false and resumes; the Finish after it gives false != false
        // and does nothing.
        if (_isQuiet != (state == AdState.Showing))
        {
            _isQuiet = !_isQuiet;
            if (_isQuiet)
            {
                speakers.Pause();
            }
            else
            {
                speakers.Resume();
            }
        }

        log.Info($"AdState: {state}");
    }

    /// <summary>
    /// Returns true only if the ad was seen to its end and the server didn't refuse the reward. The
    /// order of the steps matters: the cover stays until the payment is settled, and the balances
    /// move after it has gone.
    /// </summary>
    private async Task<bool> Show(BaseAd ad, Func<Task<bool>> pay)
    {
        // A second request during an ad gets false at once and changes nothing.
        if (_isShowing)
        {
            return false;
        }

        _isShowing = true;
        try
        {
            Report(ad.Start);

            // If the player did something else now, the ad would hide what comes of it.
            loader.Lock(ScreenType.WaitLoader);
            await internet.RequireInternetAvailable(false);
            bool isReady = adsManager.IsAdReady(ad.PlacementId);
            log.Info($"[{ad.GetType().FullName}]: isAvailable - {isReady}");
            if (!isReady)
            {
                // Syncing hasn't been paused yet and the state hasn't changed, so the cover is all
                // that must be undone here.
                loader.Unlock();
                return false;
            }

            funnelController.GetOrCreate(ZAnalyticsEventConstants.FunnelMonetizationKey);
            // Has to be set before Watch, because TeaBreak reads it while it builds the screen.
            // Null clears the promise of an earlier ad.
            promisedReward.Item = ad.Promise;

            // The balances change only when the player can see them again.
            syncDataManager.PauseForShow();
            bool isSeen = await Watch(ad.PlacementId);
            // Without a seen ad the server isn't asked to pay.
            bool isPaid = isSeen && await Pay(pay);
            if (isPaid)
            {
                ReportPayment(ad);
                Report(ad.Finish);
            }

            // Leaves Showing even if the payment failed, so the sound is back before the cover
            // lifts. After a skipped ad it returns with Failed, further down.
            if (isSeen)
            {
                _adResult.Value = AdState.StartFinish;
            }

            await Uncover();
            syncDataManager.RestoreSyncing();
            if (isSeen)
            {
                // Coins are left out only for a paid VillageCoinsAd. If that ad was seen but not
                // paid, no coins will fly, so they are synced here as with the other ads.
                TakeOverBalances(withCoins: !isPaid || ad is not VillageCoinsAd);
            }

            _adResult.Value = isSeen ? AdState.Finish : AdState.Failed;
            return isPaid;
        }
        finally
        {
            // Runs on the early return and after an error as well; otherwise _isShowing would
            // block all later ads.
            funnelController.Close(ZAnalyticsEventConstants.FunnelMonetizationKey);
            _isShowing = false;
        }
    }

    // The response may be lost although the reward is booked, or come late. So the balances come from the player's document. The village
    // takes its coins over itself, when they have flown to their counter.
    private void TakeOverBalances(bool withCoins) =>
        syncDataManager.Sync(withCoins, energy: true, energyRestoringTime: true, duelTokens: false);

    private async Task<bool> Watch(string placementId)
    {
        // The rest of Watch then doesn't run inside the provider's callback, which can return
        // first.
        TaskCompletionSource<AdManagerCallback> ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
        // SetResult throws on a second call, so a provider must call back once at most.
        // BreakScreen raises Ended once for this reason to hold.
        adsManager.ShowRewarded(placementId, ended.SetResult);
        ReportAd(ZAnalyticsEventNames.VideoStarted, placementId, null);
        _adResult.Value = AdState.Showing;
        var end = await ended.Task;
        // Any other result counts as not seen: there is no finish event and no claim.
        if (end.Result != AdResult.Completed)
        {
            return false;
        }

        ReportAd(ZAnalyticsEventNames.VideoFinished, placementId, end.ProviderId);
        return true;
    }

    // The screen is still covered, so an error must not end the break here.
    private async Task<bool> Pay(Func<Task<bool>> pay)
    {
        try
        {
            return await pay();
        }
        catch (Exception problem)
        {
            log.Error(problem, "[ZAdsController]: The reward can't be paid.");
            // To Show this looks like a refusal, so it still uncovers the screen and syncs the
            // balances.
            return false;
        }
    }

    /// <summary>
    /// Turns the loader's callback into a task, so that Show goes on only when the loader reports
    /// that it is done.
    /// </summary>
    private Task Uncover()
    {
        TaskCompletionSource gone = new(TaskCreationOptions.RunContinuationsAsynchronously);
        loader.Unlock(gone.SetResult);
        return gone.Task;
    }

    /// <summary>
    /// Asks the server for the reward and hands the response to count. No response gives false and
    /// leaves the counts alone. A refused one is still passed to count before false is returned.
    /// </summary>
    private async Task<bool> Claim<T>(IRequest<T> request, Action<T> count)
        where T : class, IAdReward
    {
        if (await restService.Get(request) is not { } reward)
        {
            return false;
        }

        count(reward);
        Refresh().Forget();
        return !reward.refused;
    }

    // The building's new state comes with the village's document, before the response. Until the response the building can't be pressed.
    private async Task<bool> Build(HouseBonus building, IRequest<BuildingRewardForAdsResponse> request, ReactiveProperty<int> count)
    {
        var house = village.Value.HouseModels[building];
        // Kept so that the status can be put back after the request, whether or not a response
        // came.
        var status = house.Status.CurrentValue;
        house.SetStatus(HouseStatus.WaitOk);
        house.Change();
        var reward = await restService.Get(request);
        // Without a response the count keeps its value: 2 stays 2 until a later Refresh corrects
        // it.
        count.Value = reward?.adsShowedCount ?? count.Value;
        // The old status goes back before Repeat. In the other order it would overwrite the status
        // that the repeated news brings.
        house.SetStatus(status);
        villageNews.Repeat();
        house.Change();
        if (reward is null)
        {
            return false;
        }

        if (village.Value.IsComplete)
        {
            village.Value.SetShowedCongrats(true);
        }

        // A response without a rating leaves the player's rating as it is.
        if (reward.rating is { } rating)
        {
            playerController.Value.SetRatingValue(rating);
        }

        Refresh().Forget();
        return !reward.refused;
    }

    // Only the server knows when an ad stops counting. If its response is lost, it is asked again later.
    private async Task Refresh()
    {
        // Drops the pending timer first, since this run will plan the next one itself.
        _refresh.Disposable = null;
        var model = _adsModel;
        var data = await restService.Get(new AdsDataRequest(), showError: false);
        // SetupAdsModel has changed the model during the request. The answer may belong to another
        // player, and the new model has its own Refresh.
        if (model != _adsModel)
        {
            return;
        }

        var next = PauseAfterFailure;
        if (data is not null)
        {
            model.CountShowedAdsForEnergy.Value = data.adsShowedCountForEnergy;
            model.CountShowedAdsForCoin.Value = data.adsShowedCount;
            model.CountShowedAdsForBuildingFix.Value = data.adsBuildingFixShowedCount;
            model.CountShowedAdsForBuildingUpgrade.Value = data.adsBuildingUpgradeShowedCount;
            model.CountShowedAdsForEnergyOnEmptyEnergy.Value = data.adsShowedCountOnEmptyEnergy;
            next = TimeSpan.FromMilliseconds(data.nextChange);
        }

        // With nextChange 90000 the next run comes after 90 seconds, and after a lost response it
        // comes after one minute. Zero or less plans nothing, so the counts then wait for the next
        // claim or SetupAdsModel.
        if (next > TimeSpan.Zero)
        {
            _refresh.Disposable = Observable.Timer(next, loop.RealTime).Subscribe(_ => Refresh().Forget());
        }
    }

    private void Report(AnalyticsAppEvent? step)
    {
        if (step is { } known)
        {
            analytics.LogAppEvent(known);
        }
    }

    /// <summary>
    /// The network is null when the video starts, because the provider's id comes only with its
    /// callback.
    /// </summary>
    private void ReportAd(string name, string placementId, string? network) =>
        analytics.LogAppEvent(
            AnalyticsAppEvent.ZMonetization,
            (ZAnalyticsEventConstants.NameField, name),
            (ZAnalyticsEventConstants.AdsPlacementParam, placementId),
            (ZAnalyticsEventConstants.AdsNetworkParam, network));

    // The ad after a duel doesn't count among the goods that ads bring.
    private void ReportPayment(BaseAd ad)
    {
        // Building ads carry no promise and are left out here too, as is a reward whose type has
        // no matching kind of goods.
        if (ad is not DuelAd && ad.Promise is { } paid && AnalyticsHelper.GoodsTypeOf(paid.Type) is { } goods)
        {
            AnalyticsHelper.LogReceiveFromAdGoodEvent(analytics, paid.Amount, goods, ZAnalyticsMovementReasonType.WatchAd);
        }
    }
}
