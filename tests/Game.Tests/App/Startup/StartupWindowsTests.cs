/*
 * Follows what the player sees between signing in and the moment GlobalEventsModel announces that
 * the startup windows have been shown. Answers of the server are altered to set up each case,
 * usually before signing in, and the tests then press or close the windows as a player would. Two
 * kinds of evidence are collected on the way: the names of windows as they open, and a flag set by
 * OnStartupWindowsShowed. The Offers class at the end stands in for the offers where a test must
 * decide when, or whether, their check ends.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Game.Tests.Monetisation;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Visits;
using R3;

namespace HoardQuest.Game.Tests.App.Startup;

/// <summary>What greets the player when the game is loaded.</summary>
public sealed class StartupWindowsTests : IDisposable
{
    private const string Visits = """{"interactions":[{"type":2,"name":"Ann","avatar":"1"},{"type":1,"name":"Ben","avatar":"2"}]}""";

    private readonly PlayedGame _started = PlayedGame.Open();

    public void Dispose() => _started.Dispose();

    /// <summary>
    /// The visits are shown only if both conditions hold: the page spin_until_autospin is finished
    /// and there is at least one visit to tell of. The first two cases each lack one of them.
    /// </summary>
    [Theory]
    [InlineData("attack", Visits, nameof(StartAwardWindow))]
    [InlineData("spin_until_autospin", """{"interactions":[]}""", nameof(StartAwardWindow))]
    [InlineData("spin_until_autospin", Visits, $"{nameof(StartAwardWindow)} {nameof(VillageInteractionsWindow)}")]
    public void News_are_for_those_who_know_the_game(string finishedPage, string interactions, string expected)
    {
        _started.Alter("guest/gameModel", $$$"""{"tutorialData":{"completedPages":[{"PageId":"{{{finishedPage}}}","IsFinished":true}]}}""");
        _started.Alter("guest/interactions", interactions);
        List<string> opened = [];
        // Listening starts before the sign-in, so that no window is missed. The names are joined
        // in the order of opening, which makes the assertion check the order and rule out further
        // windows as well.
        _started.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => opened.Add(window.GetType().Name);

        _started.SignIn();
        _started.TakeGifts();

        Assert.Equal(expected, string.Join(' ', opened));
    }

    [Fact]
    public void Whatever_comes_next_waits_until_the_gift_has_landed()
    {
        var game = _started;
        // Stays null until the greeting is over, then keeps whether the gift was still flying at
        // that very moment. Asking the panel later would prove nothing, as the gift would have
        // landed by then anyway.
        bool? isInTheAir = null;
        game.SignIn();
        var panel = game.Stage.Find<PlayerPanel>()!;
        using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed
            .Subscribe(_ => isInTheAir = panel.IsReceiving);
        game.Press<StartAwardWindow>();
        game.Until(() => panel.IsReceiving, what: "the gift flies");

        game.Until(() => isInTheAir is not null, what: "the game goes on");
        Assert.False(isInTheAir);
    }

    [Fact]
    public void A_gift_that_was_taken_on_another_computer_doesnt_fly()
    {
        var game = _started;
        game.Alter("guest/startaward/collect", """{"successful":false}""");
        game.SignIn();
        var panel = game.Stage.Find<PlayerPanel>()!;
        game.Press<StartAwardWindow>();

        // Ends at whichever comes first, the flight or the closing of the window, so a gift that
        // flies by mistake is caught by the assertion and not missed while waiting.
        game.Until(() => panel.IsReceiving || game.See<StartAwardWindow>() is null, what: "the window goes");

        Assert.False(panel.IsReceiving);
    }

    /// <summary>
    /// The greeting is put off, not lost: no window opens during three seconds on the map, and the
    /// award still comes once the player is back.
    /// </summary>
    [Fact]
    public void Who_is_off_to_the_map_at_once_is_greeted_at_home()
    {
        _started.SignIn();
        _started.OpenMap(EnterPoint.UserEnter);
        _started.Run(3);
        Assert.Empty(_started.Container.Resolve<IWindowManager>().GetWindows());

        _started.LeaveMap();

        _started.WaitFor<StartAwardWindow>();
    }

    [Fact]
    public void Offers_that_fail_dont_hold_up_the_game()
    {
        var game = _started;
        game.PressStart();
        // The replacement has to be in place before the greeting asks for offers, hence between
        // pressing start and waiting for the screens.
        game.Game.Container.Rebind<IEventsOffersManager>(new Offers(static () => throw new InvalidOperationException("No offers today.")));
        game.Game.ToleratesProblems = true;

        game.AwaitScreens();
        game.TakeGifts();

        // The failure is reported exactly once, and the blocker has let go although the check
        // threw. A blocker left active would show that the greeting had stopped halfway.
        Assert.Single(game.Game.Problems);
        Assert.False(game.Container.Resolve<TutorialBlocker>().IsActive);
    }

    /// <summary>
    /// The check for offers hangs on a task that the test completes itself. A purchase is announced
    /// in the meantime, and the greeting must not take it for the end of the offers: it is over
    /// only once the task is done.
    /// </summary>
    [Fact]
    public void The_greeting_lasts_until_the_last_offer_has_gone_also_if_one_is_bought()
    {
        var game = _started;
        TaskCompletionSource<bool> gone = new();
        bool isAsked = false, isGreeted = false;
        game.PressStart();
        game.Game.Container.Rebind<IEventsOffersManager>(new Offers(() =>
        {
            isAsked = true;
            return gone.Task;
        }));
        using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
        game.AwaitScreens();
        game.Press<StartAwardWindow>();
        game.Until(() => isAsked, what: "the offers come");

        ((IAPModel)game.Container.Resolve<IIAPModel>()).Announce("common_sale_pack");
        game.Run(1);
        Assert.False(isGreeted);

        gone.SetResult(true);
        game.Run(1);
        Assert.True(isGreeted);
    }

    [Fact]
    public void The_gift_for_players_without_energy_comes_once_also_if_they_spin_before_they_are_greeted()
    {
        // Leaves the player one energy, to be used up by the spin below.
        using var game = PlayedGame.Open(static player => player.TakeEnergy(player.Energy - 1));
        // No start award is available and the tutorial pages are finished, so the greeting goes
        // straight on to the visits.
        game.Alter("guest/gameModel", """
            {"startAwardIsAvailable":false,"tutorialData":{"completedPages":[
                {"PageId":"swipe_to_slots_tutor_page","IsFinished":true},
                {"PageId":"raid","IsFinished":true},
                {"PageId":"spin_until_autospin","IsFinished":true}]}}
            """);
        game.Alter("guest/interactions", Visits);
        // Three different targets, without coins or energy, so the spin gives nothing back and the
        // player ends up with none.
        game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":0,"middleTarget":1,"rightTarget":2,"coins":0,"energy":0}}""");
        game.SignIn();
        List<string> opened = [];
        game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => opened.Add(window.GetType().Name);
        // A click may come too early to count, so it is repeated until the reels really turn.
        game.Until(() =>
        {
            game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
            game.Run(0.1);
            return game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value;
        });

        // From now on both the greeting and the slot machine want to help.
        game.WaitFor<VillageInteractionsWindow>();
        // The spin gets time to end while the visits are still open. After they close, both sides
        // have a reason to offer the energy, and the ten seconds further down give a second window
        // the chance to appear.
        game.Run(3);
        game.See<VillageInteractionsWindow>()!.Close();
        game.Press<ZeroEnergyRewardWindow>();
        game.Run(10);

        // Counts only the entries with this name; other windows in the list, such as the visits,
        // don't matter.
        Assert.Single(opened, nameof(ZeroEnergyRewardWindow));
    }

    [Fact]
    public void A_player_who_has_just_bought_energy_isnt_helped_out() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player => player.TakeEnergy(player.Energy));
            game.StartAgain();
            game.SignIn();
            var windows = game.Container.Resolve<IWindowManager>();
            bool isGreeted = false;
            using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
            // Clears away whatever else opens until the offer is in front. Each round runs the
            // game a little first, so that closed windows can go and the next ones come.
            game.Until(
                () =>
                {
                    game.Run(0.1);
                    foreach (var other in windows.GetWindows().Where(static window => window is { IsActive: true } and not SaleWindow))
                    {
                        other.Close();
                    }

                    return game.See<SaleWindow>() is { IsActive: true };
                },
                what: "the offer is there");
            var offer = game.See<SaleWindow>()!;
            game.Run(1);
            game.PayFor(offer);
            game.Until(
                () =>
                {
                    game.Run(0.1);
                    // The chest that the purchase may open has to be closed, or the greeting would
                    // wait behind it. The loop also ends if the energy gift appears, so that a
                    // mistake shows at once and not as a timeout.
                    game.See<ChestWindow>()?.Close();
                    return isGreeted || game.See<ZeroEnergyRewardWindow>() is not null;
                },
                what: "the greeting is over");

            Assert.Null(game.See<ZeroEnergyRewardWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));

    /// <summary>
    /// The present's window first stops taking touches and disappears only later. Another window is
    /// opened between these two moments, so the visits find the place taken and have to wait. Once
    /// it is closed they must still come, and the greeting must not be announced while they are
    /// open.
    /// </summary>
    [Fact]
    public void News_that_have_to_wait_for_another_window_belong_to_the_greeting_all_the_same() => PlayedGame.Play(
        static game =>
        {
            game.Alter("guest/interactions", Visits);
            game.StartAgain();
            game.SignInFromTitle();
            bool isGreeted = false;
            using var greeting = game.Container.Resolve<GlobalEventsModel>().OnStartupWindowsShowed.Subscribe(_ => isGreeted = true);
            var present = game.WaitFor<FacebookReceiveFreeRewardsWindow>();
            game.Press<FacebookReceiveFreeRewardsWindow>();

            // While the present's energy flows into the machine, the player can press what lies behind the window.
            game.Until(() => !present.Touchable, what: "the present is taken");
            var calendar = game.Container.Resolve<IWindowManager>().Show(new MarathonWindow(), isUnique: true);
            game.Until(() => !present.Exists, what: "the present's window has gone");
            game.Run(1);
            calendar.Close();

            game.WaitFor<VillageInteractionsWindow>();
            game.Run(1);
            Assert.False(isGreeted);
        },
        browser: new Browser());

    /// <summary>
    /// Hands the check over to the test, which can make it throw or keep it pending. The list of
    /// visible offers stays empty.
    /// </summary>
    private sealed class Offers(Func<Task<bool>> check) : IEventsOffersManager
    {
        public ILiveList<Offer> VisibleOffers { get; } = new LiveList<Offer>();

        public Task<bool> CheckForNewOffers() => check();
    }
}
