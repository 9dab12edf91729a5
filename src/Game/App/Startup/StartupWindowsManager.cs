using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using R3;

namespace HoardQuest.Game.App.Startup;

/// <summary>Greets the player after a start with gifts, news and offers, one window after the other.</summary>
public sealed class StartupWindowsManager(
    StartupWindowsData data,
    IWindowManager windowManager,
    Turns turns,
    Live<IPlayerModel> playerModel,
    ITutorialManager tutorialManager,
    GlobalEventsModel globalEventsModel,
    IMarathonService marathonService,
    IEventsOffersManager eventsOffersManager,
    ISalesController salesController,
    StartAwardModel startAwardModel,
    GreatVillageGameEventService greatVillageService,
    VisitorNews news,
    ConnectOffer connectOffer,
    CloudAuth auth,
    Stage stage,
    GameLoop loop,
    Log log)
{
    private readonly string? _player = auth.CurrentUser?.Uid;

    private bool NeedsEnergy =>
        tutorialManager.IsPageFinished(RaidTutorialPage.TutorialPageKey)
        && playerModel.Value is { IsZeroEnergyRewardReceived: false, EnergyAmount.CurrentValue: 0 };

    /// <summary>Shows everything that there is to show. One window that fails doesn't keep the others from the player.</summary>
    public async Task Show()
    {
        salesController.Init(SalesDataResponseToSalesModelAdapter.Convert(data.Sales));

        // Loaded before the offer to sign in: the player may go on with another game there, and these visits belong to this one.
        var visitors = Try(() => news.Load(data.Interactions));
        bool knowsGame;
        using (await TakeTurn())
        {
            await Try(ShowStartAward);
            await Try(() => Closed(greatVillageService.ShowRewardWindow()));
        }

        // A turn of its own, so that the great village's chest can open before it.
        using (await TakeTurn())
        {
            await Try(() => Closed(connectOffer.Open()));
        }

        // Another turn, so that the present for signing in can open before these windows.
        using (await TakeTurn())
        {
            knowsGame = !tutorialManager.TutorialIsActive && tutorialManager.IsPageFinished(SpinUntilAutoSpinTutorialPage.TutorialPageKey);
            if (knowsGame)
            {
                log.Info("Trying to show 'Receive Free Rewards'");
                await Try(ShowConnectReward);
                await visitors;
                log.Info("Trying to show 'Interactions'");
                await Try(ShowInteractions);
                log.Info("Trying to show 'Invited Users'");
                await Try(ShowNewcomers);
                await Try(ShowMarathon);
            }
        }

        await Try(eventsOffersManager.CheckForNewOffers);
        if (knowsGame)
        {
            await Try(HelpOut);
        }

        greatVillageService.Init();
        globalEventsModel.OnStartupWindowsShowed.OnNext(Unit.Default);
        if (knowsGame)
        {
            log.Info("Ended showing startup windows");
        }
    }

    // A player who goes to the map or to a duel at once is greeted after coming back, and one who spins at once after seeing the win.
    private Task<IDisposable> TakeTurn() =>
        turns.Take(Turn.Greeting, () => stage.Scene is MainScene && stage.Find<CoinWinEffect>() is not { IsPlaying: true });

    private Task ShowStartAward() =>
        startAwardModel.IsAvailable ? Closed(windowManager.Show(new StartAwardWindow(), isUnique: true)) : Task.CompletedTask;

    // The energy flows into the slot machine of the present scene, which is a new one if the player has been on the map since the start.
    private Task ShowConnectReward() =>
        playerModel.Value.Profile.CurrentValue is { UserType: UserType.Facebook, ReceivedConnectReward: false }
        && stage.Scene is MainScene { Container: var scene }
            ? windowManager.Show(new FacebookReceiveFreeRewardsWindow(
                new(scene.Resolve<ISlotGameController>(), scene.Resolve<ICameraMovementController>()))).Closed()
            : Task.CompletedTask;

    private Task ShowInteractions() =>
        news.Visitors.Length > 0 ? windowManager.Show(new VillageInteractionsWindow(news.Visitors)).Closed() : Task.CompletedTask;

    // Players who have signed in with Apple first, and then linked Facebook, aren't told. Neither is somebody else who has signed in while
    // the greeting waited.
    private async Task ShowNewcomers()
    {
        if (auth.CurrentUser is { Providers: [{ ProviderId: AuthProviders.Facebook }, ..] } user && user.Uid == _player)
        {
            foreach (string friend in data.Newcomers)
            {
                await windowManager.Show(new FacebookFreeSpinsRewardWindow(friend)).Closed();
            }
        }
    }

    private async Task ShowMarathon()
    {
        if (marathonService is { Enabled.CurrentValue: true, HasPresent: true })
        {
            await (await marathonService.ShowWindow()).Closed();
        }
    }

    private async Task HelpOut()
    {
        if (!NeedsEnergy)
        {
            return;
        }

        // Before this turn begins, the slot machine may have handed out the same gift, or the player may have bought energy.
        using var turn = await TakeTurn();
        if (NeedsEnergy)
        {
            await windowManager.Show(new ZeroEnergyRewardWindow()).Closed();
        }
    }

    // A unique window that has to wait behind another one doesn't hold up the rest. Any other window does, or the next would lie over it.
    private static Task Closed(IWindow? window) => window?.IsActiveOrActivated == true ? window.Closed() : Task.CompletedTask;

    private async Task Try(Func<Task> show)
    {
        try
        {
            await show();
        }
        catch (Exception problem)
        {
            loop.Report(problem);
        }
    }
}
