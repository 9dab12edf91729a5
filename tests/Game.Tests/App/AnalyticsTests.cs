/*
 * Logs events through the game's analytics and checks which of three recording services hears
 * them, under which names and with which data. Start binds what the analytics need, registers the
 * three Listeners, installs the analytics and returns the controller to which a test logs. What
 * gets through lands in the lists of the Listeners, in order of arrival, and the asserts read them
 * there. Time, window and popups are driven by hand, so a test decides when a minute passes or the
 * focus goes.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.App.Reports;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.TutorialPages;

namespace HoardQuest.Game.Tests.App;

/// <summary>What the game reports to analytics services.</summary>
public sealed class AnalyticsTests : IDisposable
{
    /// <summary>
    /// The game gets this window in the constructor, so minimising and restoring it here is what
    /// the analytics report as focus_lost and focus.
    /// </summary>
    private readonly ImaginaryWindow _window = new();
    private readonly HeadlessGame _game;
    private readonly Listener _appsFlyer = new(ZAnalytics.AppsFlyer);
    private readonly Listener _orbis = new(ZAnalytics.Orbis);
    private readonly Listener _onboarding = new(LocalEventLog.Onboarding);

    public AnalyticsTests() => _game = new HeadlessGame(new Surroundings { WindowEvents = _window });

    public void Dispose()
    {
        _game.Dispose();
    }

    [Fact]
    public void Nobody_hears_of_a_game_that_is_only_tried_out()
    {
        // Not for real means that the build file doesn't say production.
        var analytics = Start(isForReal: false);

        AnalyticsHelper.LogSpentGoodEvent(analytics, 3, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);
        // The same 61 seconds bring two pings in a production build, so silence here isn't for
        // want of time.
        _game.Run(61);

        Assert.Empty(_orbis.Heard);
        // The installation is noted all the same, which shows that the analytics did run and only
        // the services were left out.
        Assert.True(_game.Systems.Preferences.HasKey("_ANALYTICS_INSTALLED"));
    }

    [Fact]
    public void A_game_tells_of_its_start_its_minutes_and_its_breaks()
    {
        Start(isForReal: true);
        // Start resolves the controller but leaves the initialization open, so the test has to
        // finish it before time runs.
        _game.Container.Resolve<ZInitializationPipeline>().Finish();
        _game.Run(61);
        _window.Minimise();
        _window.Restore();
        var guard = _game.Container.Resolve<ZPolicyGuard>();
        guard.PopupShowed();
        // Closing the popup without consent adds nothing: three calls to the guard give two
        // events, gdpr_displayed and gdpr_accepted.
        guard.PopupClosed(isAccepted: false);
        guard.PopupClosed(isAccepted: true);

        Assert.Equal(
            ["installation", "launch", "ping", "ping", "focus_lost", "focus", "gdpr_displayed", "gdpr_accepted"],
            _orbis.Heard.Select(static told => told.EventName));
        Assert.Equal(["launch"], _appsFlyer.Heard.Select(static told => told.EventName));
    }

    [Fact]
    public void Goods_are_reported_with_their_reason_and_the_funnel_that_was_opened_last()
    {
        var analytics = Start(isForReal: true);
        var funnels = _game.Container.Resolve<IFunnelController>();
        // Opened first and then overtaken by "iap". If the event carried this funnel's id, the
        // check below would fail.
        funnels.GetOrCreate("monetization");
        string funnel = funnels.GetOrCreate("iap").Id;

        AnalyticsHelper.LogSpentGoodEvent(analytics, 250, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.SlotSpinResult);

        var data = _orbis.Heard[^1].EventData;
        string[] named = ["name", "st1", "st2", "movement_reason_name", "value", "funnel_instance_id", "resource1_balance"];
        // What is spent is reported as a positive 250. This test binds no player model, and the
        // balance is then -1, whereas the test of new players binds one and sees its 40.
        Assert.Equal(["buy", "spent", "energy", "slot_spin_result", 250L, funnel, -1L], named.Select(name => data[name]));
    }

    [Fact]
    public void A_purchase_is_reported_with_its_price()
    {
        // Bound before Start, so that the store is there when the controller is resolved.
        _game.Container.Bind<ZPurchases>().FromInstance(new Store());
        Start(isForReal: true).LogAppEvent(
            AnalyticsAppEvent.ZIAP,
            ("name", "completed"), ("iap_product_id", "gold_1"), ("iap_placement", null), ("iap_transaction_id", "t1"));

        var data = _orbis.Heard[^1].EventData;
        string[] named = ["st1", "st2", "offer_id", "store_iap_id", "iap_amount", "iap_currency_id", "offer_price_point", "value"];
        // All the amounts come from the store's 199 cents: 1.99 as the amount, 199.0 as the price
        // point and 199 as the value. The product id serves both as st2 and as the offer's id.
        Assert.Equal(["iap_purchase", "gold_1", "gold_1", "t1", 1.99, "EUR", 199.0, 199L], named.Select(name => data[name]));
        // The purchase goes outside under the name it was logged with, "completed". Single also
        // fails if it is told twice.
        Assert.Equal(199, _appsFlyer.Heard.Single(static told => told.EventName == "completed").EventData["cents"]);
    }

    [Theory]
    [InlineData("session_20", 1)]
    [InlineData("session_7", 0)]
    [InlineData("level_30", 0)]
    public void Only_milestones_are_worth_a_word_outside(string name, int times)
    {
        Start(isForReal: true).LogAppEvent(AnalyticsAppEvent.ZAppsFlyerEvent, ("name", name));

        // The name given as data becomes the name of the event. Session 20 counts as a milestone,
        // while session 7 and level 30 don't.
        Assert.Equal(times, _appsFlyer.Heard.Count(told => told.EventName == name));
        Assert.DoesNotContain(_orbis.Heard, told => told.EventName == name);
    }

    [Theory]
    [InlineData(2, "profile 17 start_event_BET 40 7")]
    [InlineData(3, "")]
    public void New_players_are_followed_for_two_sessions(int session, string expected)
    {
        // The build isn't for production, so the analytics have to be switched on below. Start
        // comes first because it binds the settings and the model that are changed next.
        var analytics = Start(isForReal: false);
        _game.Container.Bind<IPlayerModel>().FromInstance(new PlayerModel
        {
            EnergyAmount = { Value = 40 }, MoneyAmount = { Value = 7 }, Profile = { Value = new ProfileModel("Ann", "17", null, false) },
        });
        _game.Container.Resolve<ProjectBuildSettings>().SetAnalyticsEnabled(true);
        _game.Container.Resolve<ZAnalyticsModel>().SetSessionId(session);
        // Made last, so that the new controller finds the player, the switch and the session
        // number in place.
        _game.Container.Rebind(_game.Container.Create<AppMetricaAnalyticsController>());

        analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBET);

        var heard = _onboarding.Heard.Select(static step =>
            $"{step.EventName} {step.EventData["resource1_balance"]} {step.EventData["resource2_balance"]}");
        // Profiles are put before events whatever the order in which they came. In session 2 that
        // gives "profile 17", then the event with the player's 40 energy and 7 coins; in session 3
        // both lists are empty, and so is the text.
        Assert.Equal(expected, string.Join(' ', _onboarding.Profiles.Select(static id => $"profile {id}").Concat(heard)));
    }

    [Fact]
    public void The_tutorial_is_completed_by_the_player_who_finishes_it_and_not_by_another_players_progress()
    {
        using TutorialManager tutorials = new(
            _game.Stage, _game.Loop, new TutorialBlocker(), new TestRest(), new TestAnalytics(), _game.Systems.Log);
        tutorials.Initialize([Array.Empty<CompletedTutorialPagesDataRecord>()]);
        _game.Container.Bind<ITutorialManager>().FromInstance(tutorials);
        Start(isForReal: true);
        _game.Container.Resolve<ZAnalyticsController>().Initialize();
        // Counts anew at each call, since the list grows while the test runs.
        int Told() => _appsFlyer.Heard.Count(static told => told.EventName == "tutorial_completed");

        // When another player signs in, their progress is loaded before the reports start over.
        tutorials.Initialize([new[] { new CompletedTutorialPagesDataRecord("raid", 1, IsFinished: true) }]);
        _game.Run(0.1);
        Assert.Equal(0, Told());

        // The progress is emptied again, so that "raid" isn't finished yet when the player comes
        // to it. The page then ends at once, and that is the one completion to be told.
        tutorials.Initialize([Array.Empty<CompletedTutorialPagesDataRecord>()]);
        tutorials.SetCurrentPage(new TestPage("raid") { IsOverAtOnce = true });
        _game.Run(0.1);
        Assert.Equal(1, Told());
    }

    [Fact]
    public void Counts_never_go_back()
    {
        Start(isForReal: false);
        var counts = _game.Container.Resolve<ZAnalyticsModel>();
        counts.SetGameplayStarted(9);
        counts.SetGameplayStarted(7);
        counts.SetGameplayCountVillageRaid(3);

        // The 7 doesn't replace the 9, so recording one more start gives 10. Setting one count
        // leaves the others at 0.
        Assert.Equal((10, 0), (counts.RecordGameplayStarted(), counts.GameplayFinished));
        Assert.Equal(3, counts.GameplayCountVillageRaid);
        Assert.Equal(0, counts.GameplayCountDuel);
    }

    /// <summary>
    /// Binds the settings, the pipeline, the guard, the log and the services before it installs the
    /// analytics and resolves the controller from them. The three listeners are registered in every
    /// case, so an empty list means that nothing was sent and not that nobody listened.
    /// </summary>
    private IAnalyticsController Start(bool isForReal)
    {
        var container = _game.Container;
        container.Bind<ProjectBuildSettings>()
            .FromInstance(new ProjectBuildSettings(_game.Systems.Preferences, new BuildFile { IsProduction = isForReal }));
        container.Bind<ZInitializationPipeline>().ToSelf();
        container.Bind<ZPolicyGuard>().ToSelf();
        container.Bind<ZLog>().FromInstance(new ZLog(_game.Systems.Log, new ZLogConfig()));
        ZAnalytics services = new(_game.Systems.Log);
        Array.ForEach([_appsFlyer, _orbis, _onboarding], services.Register);
        container.Bind<ZAnalytics>().FromInstance(services);
        AnalyticsInstaller.Install(container);
        return container.Resolve<IAnalyticsController>();
    }

    private sealed class Store : ZPurchases
    {
        public override string Currency => "EUR";

        public override void Init(string? player)
        {
        }

        public override void BuyProduct(ProductInfo product)
        {
        }

        public override string? GetLocalizedPrice(string productId) => null;

        /// <summary>
        /// The same price for any product, so that the reported amounts can be worked out from one
        /// number.
        /// </summary>
        public override int? GetPriceInCents(string productId) => 199;

        public override Task Finish(string transactionId) => Task.CompletedTask;
    }

    private sealed class Listener(string name) : IAnalyticsService
    {
        public List<AnalyticsEvent> Heard { get; } = [];

        public string Name => name;

        public string UserId => "";

        public List<string?> Profiles { get; } = [];

        /// <summary>
        /// Keeps events in the order in which they come. Tests that take the last one rely on that.
        /// </summary>
        public void LogEvent(AnalyticsEvent analyticsEvent) => Heard.Add(analyticsEvent);

        public void ReportUserProfile(string? profileId) => Profiles.Add(profileId);
    }
}
