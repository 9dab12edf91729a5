/*
 * Takes a signed-in player's game from loading to play, in one long ordered run started by
 * MainSceneController. Initialize keeps one LoadingWatch and one loader strategy in fields, so a
 * repeated call after a failure goes on with both, while the steps behind the loaders run again
 * from the top. A failure leaves it as an exception, and true comes back only when the last step
 * is through. From then on the balances are fetched anew whenever the window is restored or the
 * loop wakes, until Dispose takes the handlers off.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.Startup;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads the game of the player who has signed in, once for each start.</summary>
public sealed class GameModelController(
    Container container,
    GameModel gameModel,
    IRESTService restService,
    ISettingsRepository settingsRepository,
    IMarathonService marathonService,
    IAnalyticsController analyticsController,
    TutorialBlocker tutorialBlocker,
    GlobalEventsModel events,
    DynamicFrames frames,
    IWindowEvents window,
    GameLoop loop,
    Preferences preferences) : IDisposable
{
    private readonly CompositeDisposable _disposables = [];
    private LoadingWatch? _watch;
    private GameLoaderScreenDataLoaderStrategy? _strategy;
    private bool _isInitialized;

    /// <summary>Loads everything. After a failure it can be called again; loaders that are done are not repeated.</summary>
    public async Task<bool> Initialize()
    {
        if (_isInitialized)
        {
            return true;
        }

        // The watch outlives a failed attempt. Its clock therefore counts from the first try, and
        // neither the bar nor the timer that offers a way out begins again.
        if (_watch is null)
        {
            _watch = container.Create<LoadingWatch>().AddTo(_disposables);
            _watch.Begin();
        }

        await LoadPlayer(_watch);
        // This cancels the timed steps of the bar. Without it, loaders that are done after 2
        // seconds would see the full bar pulled back to 0.5 at 3 seconds.
        _watch.FillBar();
        await TakeOverSettings(_watch);
        container.Resolve<IGlobalCollectionsController>().Init();
        _watch.LogLoadingScreenEvent("global_collections_inited");
        await marathonService.Init();
        _watch.LogLoadingScreenEvent("marathon_inited");
        _watch.LogStage("started_downloading_bundles");
        tutorialBlocker.Activate();
        preferences.SetInt(GameLoaderController.FirstDownloadTextShowedKey, 1);
        preferences.Save().Forget();
        _watch.LogStage("all_game_data_inited_and_loaded");
        frames.TargetFrameRate = DynamicFrames.Resting;
        await LoadVillageSale();
        // Stops the watch's 120-second timer, so the requests for the startup windows below can't
        // bring up the way out any more. The village sale above still runs under it.
        _watch.End();
        analyticsController.LogAppEvent(AnalyticsAppEvent.ZLaunch, (ZAnalyticsEventConstants.NameField, ZAnalyticsEventNames.LaunchOpened));
        await LoadStartupWindows();
        container.Resolve<ScreensMusicManager>();
        window.Restored += RefreshBalances;
        loop.Woke += RefreshBalances;
        container.Resolve<IEventsService>().FollowPlayer();
        // The marathon has been set up above for the present player. Skip(1) drops the id that
        // comes at once on subscribing, so only a change to another id sets it up again.
        restService.UserId.DistinctUntilChanged().Skip(1).Subscribe(_ => marathonService.Init().Forget()).AddTo(_disposables);
        // Set last: an exception anywhere above leaves the flag false, and the next call does the
        // work instead of returning early.
        return _isInitialized = true;
    }

    public void Dispose()
    {
        // Taking off a handler that was never added does nothing, so this also works when loading
        // has never got that far.
        window.Restored -= RefreshBalances;
        loop.Woke -= RefreshBalances;
        _disposables.Dispose();
    }

    // While the computer slept, the game counted no energy. Any answer that sets the balances makes up for it.
    private void RefreshBalances() =>
        restService.Get(new ProfileDataRequest(), checkInternet: false, showError: false).Forget();

    private async Task LoadPlayer(LoadingWatch watch)
    {
        // The handler is added only along with a new strategy. Adding it on each attempt would
        // report every stage twice after one retry.
        if (_strategy is null)
        {
            _strategy = container.Create<GameLoaderScreenDataLoaderStrategy>();
            _strategy.OnStageChanged += watch.LogStage;
        }

        await _strategy.Initialize();
    }

    private async Task TakeOverSettings(LoadingWatch watch)
    {
        var settings = await settingsRepository.GetSettingsAsync<InitialSettings>();
        // Until here the watch judges by its own 120 seconds. The new limit affects reports only,
        // not the timer: with 60, a stage noted after 75 seconds is logged as late.
        watch.MaxLoadingTimeValue = TimeSpan.FromSeconds(settings.maxSecondsForGameStartLoader);
        gameModel.EnergyRecover = settings.energyRecover;
    }

    private async Task LoadStartupWindows()
    {
        var data = await StartupWindowsData.Load(
            restService, container.Resolve<IFacebookController>(), container.Resolve<ServerErrorWindowTaskController>());
        // The overlay goes only after Initialize has returned, so this subscription is in place in
        // time. Take(1) keeps a later signal from greeting the player again.
        events.OnMainLoaderDeactivated.Take(1).Subscribe(_ => Greet(data).Forget()).AddTo(_disposables);
    }

    // The windows hold the tutorial back until they are through.
    private async Task Greet(StartupWindowsData data)
    {
        try
        {
            await container.Create<StartupWindowsManager>(data).Show();
        }
        finally
        {
            // This undoes the Activate in Initialize. It stands in a finally so that a window that
            // fails can't keep the tutorial blocked.
            tutorialBlocker.Deactivate();
        }
    }

    // Without an answer nothing is offered to those who can't pay for a building.
    private async Task LoadVillageSale()
    {
        // The pattern fails alike for a missing response, a missing sale, and a missing or empty
        // id, and the model is then left as it is.
        if (await restService.Get(new VillageNotEnoughCoinsSaleRequest())
            is { sale.id.Length: > 0 } response)
        {
            container.Resolve<VillageModel>().SetCoinsNotEnoughSale(SaleDataResponseToSalesModelAdapter.Convert(response.sale));
        }
    }
}
