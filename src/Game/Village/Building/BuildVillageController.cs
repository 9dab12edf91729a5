using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Sandbox;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Village.Building;

/// <summary>Lets the player build their own village.</summary>
public sealed class BuildVillageController(
    Container container,
    GameLoop loop,
    VillageModel village,
    IPlayerModel player,
    IWindowManagerExt windows,
    ITutorialManager tutorials,
    IAnalyticsController analytics,
    ICameraMovementController screens,
    ISyncDataManager sync,
    IRESTService rest,
    IAudioManager audio,
    Preferences preferences,
    Turns turns,
    ScriptableVillageSettings villageSettings,
    ProjectBuildSettings buildSettings,
    Log log) : IVillageController
{
    private const int SecondVillage = 1;
    private const float MapTime = 0.35f;
    private const float CoinsCountShare = 0.55f;

    private static readonly Point FromVillageToSlotMachine = new(0, 2);

    private readonly CompositeDisposable _disposables = [];
    private VillageBuildingUIView _view = null!;

    // Holds the village that the player has seen unfinished and not yet celebrated.
    private string CelebrationKey => rest.KeyOfPlayer("celebration_due");

    private bool IsCelebrationDue => preferences.GetInt(CelebrationKey, -1) == village.Level;

    public void Init(IVillageUIView view)
    {
        _view = (VillageBuildingUIView)view;
        _view.SetName(villageSettings.Find(village.Skin).Name);
        CreateOverlayButtons();
        ShowProgress();
        Follow(Observable.Merge(village.HouseModels.Values.Select(static house => house.Stage.AsUnitObservable())), _ => ShowProgress());
        container.TryResolve<CampaignModel>(out var campaign);
        _view.GoToCampaignButton.Enabled = MapButtonAlgorithm.Execute(campaign, village, _disposables, () => OpenMap().Forget());
        if (container.TryResolve<CampaignDataService>(out var campaignNews))
        {
            Follow(campaignNews.BadgeIsShowed, ShowCampaignNews);
        }

        OnClick(_view.BuildingButton, OpenBuildingWindow);
        OnClick(_view.GoToCampaignButton.Button, () => container.Resolve<CampaignEntrance>().Open());
        _view.DebugTestSceneButton.Enabled =
            container.TryResolve<RemoteFeaturesModel>(out var features) && features.TestVillageScene is { Enabled: true };
        OnClick(_view.DebugTestSceneButton, OpenTestScene);
        OnClick(_view.VillageCompleteUi.GoToSlotMachineButton, GoToSlotMachine);
        OnClick(
            _view.VillageCompleteUi.FacebookShareCompleteButton,
            () => log.Info("<color=#ffff00>POST TO FACEBOOK: I complete that village! Yeeeeeee!</color>"));
        OfferCoins();
        AwaitCompletion();
    }

    public void OnHouseClicked(HouseBonus type) => OpenList();

    public void Unload() => _disposables.Dispose();

    public void Dispose() => _disposables.Dispose();

    // The celebration isn't lost if the player goes on a visit or closes the game before the last building stands.
    private void AwaitCompletion()
    {
        if (!village.ShowedCongrats.CurrentValue)
        {
            preferences.SetInt(CelebrationKey, village.Level);
            preferences.Save();
        }

        var areWhole = village.HouseModels.Values.Select(static house => house.IsComplete);
        Follow(
            Observable.CombineLatest([village.ShowedCongrats, .. areWhole]).Where(static areTrue => !areTrue.Contains(false)),
            _ => Celebrate().Forget());
        Follow(Observable.Merge(areWhole), BreakOff);
    }

    // The button for the map appears when the last building stands, not when it is paid.
    private async Task OpenMap()
    {
        await BuildersHaveLeft();
        _view.GoToCampaignButton.Enabled = true;
        _ = _view.GoToCampaignButton.ScaleTo(1, MapTime, from: 0).SetEase(Ease.BackOut).OwnedBy(_view.GoToCampaignButton);
    }

    private Task BuildersHaveLeft() =>
        Observable.CombineLatest(village.ContainerControllers.Select(static house => house.IsImproved))
            .Until(static areImproved => !areImproved.Contains(true));

    // The player is to see the last building first.
    private async Task Celebrate()
    {
        await BuildersHaveLeft();
        await screens.Arrival(ChunksSettings.PlayerVillage);

        // Waits until the menu is shut. Through it the player could leave the celebration, which would then go on over all screens.
        using var turn = await turns.Take(Turn.Prize, () => _disposables.IsDisposed || IsWatched());

        // What somebody has hit meanwhile is repaired first.
        if (_disposables.IsDisposed || !village.IsComplete || !IsCelebrationDue)
        {
            return;
        }

        if (village.Level == SecondVillage)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSStartFinishedSecondVillage);
        }

        preferences.Delete(CelebrationKey);
        preferences.Save().Forget();
        ShowComplete();
    }

    // Damage ends the celebration. It begins again when everything is repaired.
    private void BreakOff(bool isWhole)
    {
        if (!isWhole && _view.VillageCompleteUi.IsShown)
        {
            preferences.SetInt(CelebrationKey, village.Level);
            preferences.Save().Forget();
            _view.ShowVillageCompleteUi(false);
        }
    }

    private bool IsWatched() => screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.PlayerVillage };

    // When every city is taken, there is no new village to move on to.
    private void ShowComplete()
    {
        _view.VillageCompleteUi.FacebookShareCompleteButton.Enabled =
            buildSettings.EnabledFacebookShare && player.Profile.CurrentValue?.UserType == UserType.Facebook;
        _view.VillageCompleteUi.IsLast = container.TryResolve<CampaignModel>(out var campaign) && campaign.Cities.Count > 0
            && campaign.Cities.All(static city => city.State is CityState.Player or CityState.Resistance);
        _view.ShowVillageCompleteUi(true);
    }

    private void CreateOverlayButtons()
    {
        foreach (var place in village.ContainerControllers)
        {
            _view.Follow(place.View);
            _view.GetConcreteOverlayController(place.Model.Bonus).Init(place, village);
        }
    }

    private void ShowProgress() => _view.SetProgress(village.HouseModels.Values.Sum(static house => house.Stage.CurrentValue));

    private void ShowCampaignNews(bool hasNews)
    {
        _view.GoToCampaignButton.Badge = hasNews ? "!" : null;
        _view.GoToCampaignButton.Call(hasNews);
    }

    // Until its lesson is over the button is silent and does nothing. The lesson opens the list by itself.
    private void OpenBuildingWindow()
    {
        if (tutorials.IsPageFinished(VillageBuildingUiTutorialPage.TutorialPageKey))
        {
            audio.PlaySound(Sounds.ButtonOnclick);
            OpenList();
        }
    }

    // The second half of a double click on a button that leads away can hit a building that glides by. And the list may be open already:
    // the menu opens it on arrival.
    private void OpenList()
    {
        if (!screens.HasLeft(ChunksSettings.PlayerVillage))
        {
            windows.ShowOnce<VillageBuildingWindow>(container);
        }
    }

    private void OpenTestScene() => container.Resolve<LoaderScreenManager>().Lock(ScreenType.SceneLoader, () =>
    {
        container.Resolve<SceneLoader>().Load(VillagesTestSceneController.SceneName);
        windows.CloseAll();
    });

    private void GoToSlotMachine()
    {
        screens.MoveToSectorByDirection(FromVillageToSlotMachine);
        _view.ShowVillageCompleteUi(false);
        if (village.Level == SecondVillage)
        {
            analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishFinishedSecondVillage);
        }
    }

    private void OfferCoins()
    {
        _view.AdsForMoneyButton.Enabled = false;
        if (!container.TryResolve<IADSModel>(out var ads)
            || !container.TryResolve<AdsRewardParameters>(out var parameters)
            || !ads.AdsIsEnabled)
        {
            return;
        }

        Follow(parameters.CoinRewardAds, _view.SetCoinsForAds);
        Follow(
            Observable.Merge(player.MoneyAmount.AsUnitObservable(), ads.CountShowedAdsForCoin.AsUnitObservable()),
            _ => _view.AdsForMoneyButton.Enabled = ads.CountShowedAdsForCoin.CurrentValue < parameters.CoinMaxShowedADS
                && player.MoneyAmount.CurrentValue < parameters.CoinRequiredAmountToShow.CurrentValue
                && VillageHelper.Holds(parameters.CoinsLevelRange, village.Level));
        OnClick(_view.AdsForMoneyButton, () => EarnCoins().Forget());
    }

    private async Task EarnCoins()
    {
        bool isEarned = await container.Resolve<IADSController>().ShowAdsForCoin();
        var coins = _view.CoinAdsAnimation;
        log.Info($"ShowAdsForCoin: {isEarned}, view.CoinAdsAnimation: {coins}");
        if (isEarned)
        {
            // The balance counts up when the coins are there, also if the player has left the village meanwhile.
            _ = coins.Play();
            await Task.Delay(TimeSpan.FromSeconds(coins.AnimationDuration * CoinsCountShare), loop.GameTime);
            sync.Sync(coins: true, energy: false, energyRestoringTime: false, duelTokens: true);
        }
    }

    private void Follow<T>(Observable<T> source, Action<T> act) => source.ObserveOn(loop.MainThread).Subscribe(act).AddTo(_disposables);

    // The view stays while controllers come and go.
    private void OnClick(Button button, Action act)
    {
        button.Clicked += act;
        Disposable.Create(() => button.Clicked -= act).AddTo(_disposables);
    }
}
