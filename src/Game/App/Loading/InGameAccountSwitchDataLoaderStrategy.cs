using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads the player's game anew in place of the one that is open, and puts it on the screens.</summary>
public sealed class InGameAccountSwitchDataLoaderStrategy(
    Container container,
    IRESTService restService,
    ServerErrorWindowTaskController retry,
    EventsOffersBlocker eventsOffersBlocker,
    TutorialBlocker tutorialBlocker,
    ITutorialManager tutorials,
    StartAwardModel startAward,
    ConnectOffer connectOffer,
    VisitorNews news,
    IWindowManager windows,
    Turns turns,
    Stage stage,
    GameLoop loop,
    Log log)
    : DataLoaderStrategy(retry, log, GameLoaders.CreateForAccountSwitch(container), "game data refreshed")
{
    private static readonly TimeSpan LongestRebuild = TimeSpan.FromMinutes(2);
    private static readonly TimeSpan TimeToSettle = TimeSpan.FromSeconds(0.5);

    protected override Task Prepare()
    {
        container.Resolve<IEventsService>().LeavePlayer();
        news.LeavePlayer();

        // A window that has opened since the wait began, or waits to open, would show the former player's game in the next one's. Those
        // about the server concern both players.
        var late = windows.GetWindows().SkipWhile(static window => window is not WaitBlockerWindow).Skip(1);
        foreach (var window in late.Where(static window => window is not (IRetryWindow or ILastingWindow)))
        {
            window.Canvas.Destroy();
        }

        return restService.RefreshUserData();
    }

    protected override async Task Complete()
    {
        container.Resolve<IGlobalCollectionsController>().Init();
        container.Resolve<IEventsService>().FollowPlayer();
        tutorialBlocker.Deactivate();
        eventsOffersBlocker.Deactivate();
        var screens = (stage.Scene as MainScene)?.RebuildScreens() ?? Task.CompletedTask;
        container.Resolve<IIAPController>().Initialize();
        container.Resolve<CampaignDataService>().StartService();
        await Task.WhenAny(screens, Task.Delay(LongestRebuild, loop.WakingTime));
        if (stage.Scene is MainScene { Container: var scene, Switcher: var view }
            && (!tutorials.IsPageFinished(VillageBuildingUiTutorialPage.TutorialPageKey) || !view.IsOpen(view.CurrentSector)))
        {
            view.MoveToSectorByName(scene.Resolve<IChunkController>().StartScreen.Name);
        }

        var turn = turns.TakeNow();
        await Task.Delay(TimeToSettle, loop.WakingTime);
        Welcome(turn).Forget();
    }

    // A new game begins here as it does for every new player: with an empty village, and something for the road. The offer to sign in comes
    // before the first lesson, which keeps the menu closed: the player may have another game in an account.
    private async Task Welcome(IDisposable turn)
    {
        using var ownTurn = turn;
        if (startAward.IsAvailable)
        {
            await windows.Show(new StartAwardWindow(), isUnique: true).Closed();
        }

        if (connectOffer.Open() is { } offer)
        {
            await offer.Closed();
        }
    }
}
