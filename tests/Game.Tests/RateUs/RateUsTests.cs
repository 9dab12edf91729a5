/*
 * Puts a RateUsController into a game with replaced slot, village, build settings and web pages,
 * so that each test sets the bet and the village level and sees which pages are opened. Tests
 * raise a global event as the occasion, answer through Press, and look for the window on the
 * stage's foreground. Two counters record how often the question began and finished. The helpers
 * AssertIsAskedAgain and AssertIsLeftInPeace raise further occasions to learn whether the
 * controller still asks.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.RateUs;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Tests.RateUs;

/// <summary>When players are asked whether they like the game, and what comes of their answers.</summary>
public sealed class RateUsTests : IDisposable
{
    private readonly WebPages _pages = new();
    private readonly RateUsController _rateUs;
    /// <summary>
    /// A bet of 3 is the lowest that the raid cases accept, so tests that don't care about the bet
    /// can use the raid as an occasion.
    /// </summary>
    private readonly SlotGameModel _slot = new() { CurrentRate = { Value = new BetButtonState(3, 3) } };
    private readonly VillageModel _village = new();
    private int _begun;
    private int _ended;

    public RateUsTests()
    {
        // The replacements must be bound before the controller is created from the container, or
        // it would be built with the game's own models and pages.
        var container = Game.Container;
        container.Rebind<ISlotGameModel>(_slot);
        container.Rebind<IVillageModel>(_village);
        container.Rebind<IWebPages>(_pages);
        ProjectBuildSettings build = new(
            Game.Game.Systems.Preferences,
            new BuildFile { StorePage = "https://example.org/store", SupportPage = "https://example.org/help?who={uid}" });
        build.SetServerVersion("1");
        container.Rebind(build);
        // Thirty skins keep the tested levels 19 and 20 inside the list, and skin 2 is the lowest
        // level at which a raid leads to the question.
        _village.SetSkins(Enumerable.Repeat("", 30));
        _village.SetSkin(2);
        Events.OnRateUsStarted.Subscribe(_ => _begun++);
        Events.OnRateUsFinished.Subscribe(_ => _ended++);
        _rateUs = container.Create<RateUsController>();
        Game.Await(_rateUs.Init());
    }

    private PlayedGame Game { get; } = PlayedGame.OpenServices();

    private GlobalEventsModel Events => Game.Container.Resolve<GlobalEventsModel>();

    public void Dispose()
    {
        _rateUs.Dispose();
        Game.Dispose();
    }

    /// <summary>
    /// The cases stand at the edges: levels 2 and 19 are still good and 1 and 20 are not, while a
    /// bet of 3 is enough and 2 is too low.
    /// </summary>
    [Theory]
    [InlineData(2, 3, true)]
    [InlineData(19, 5, true)]
    [InlineData(1, 3, false)]
    [InlineData(20, 3, false)]
    [InlineData(2, 2, false)]
    public void A_raid_is_a_good_moment_for_a_high_bet_in_a_middle_village(int level, int bet, bool isGood)
    {
        _village.SetSkin(level);
        _slot.CurrentRate.Value = new BetButtonState(bet, bet);

        Events.OnVillageRaidAfterFinished.OnNext(Unit.Default);
        Game.Run(1);

        Assert.Equal(isGood, Find() is not null);
        Assert.Equal(isGood ? 1 : 0, _begun);
    }

    /// <summary>
    /// The same spot is clicked twice: 0.2 seconds after the raid the click must leave the question
    /// alone, and a second later it closes it.
    /// </summary>
    [Fact]
    public void Who_goes_on_to_spin_at_once_sees_the_question_before_he_can_close_it()
    {
        Events.OnVillageRaidAfterFinished.OnNext(Unit.Default);
        Game.Run(0.2);
        Game.Click(new Vector2(540, 400));
        Game.Run(1);
        Assert.NotNull(Find());

        Game.Click(new Vector2(540, 400));
        Game.Run(1);
        Assert.Null(Find());
    }

    /// <summary>
    /// The captions follow the windows: yes to the question, sure for the present, and yes again
    /// for the store, which has a button with the same caption.
    /// </summary>
    [Fact]
    public void Who_likes_the_game_gets_a_present_and_is_shown_the_store_once()
    {
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonYes);
        Press(Texts.RateusButtonSure);
        Press(Texts.RateusButtonYes);

        Assert.Equal(1, Game.Network.Count("guest/receiveRewardBeforeReview"));
        Assert.Single(_pages.Opened);
        AssertIsLeftInPeace();
    }

    /// <summary>
    /// The page fails to open, so the first round never counts as finished: two begun and none
    /// ended.
    /// </summary>
    [Fact]
    public void Who_doesnt_get_to_the_store_is_asked_again()
    {
        var log = Game.Game.Systems.Log;
        // Logging is switched off for the expected error, and the recent lines can still be read
        // below.
        log.IsEnabled = false;
        _pages.AreOutOfReach = true;
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonYes);
        Press(Texts.RateusButtonSure);
        Press(Texts.RateusButtonYes);

        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Game.Run(1);

        Assert.NotNull(Find());
        Assert.Equal((2, 0), (_begun, _ended));
        Assert.Contains(log.Recent, static line => line.Text.Contains("Request Review caught error!", StringComparison.Ordinal));
        Assert.Contains(log.Recent, line => line.Text == $"UserId: {Game.Rest.UserId.CurrentValue}");
    }

    [Fact]
    public void Who_has_something_to_say_is_led_to_those_who_listen()
    {
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonNo);
        Press(Texts.RateusButtonContactus);

        // The {uid} in the support address has been replaced with the player's id.
        Assert.Equal($"https://example.org/help?who={Game.Rest.UserId.CurrentValue}", Assert.Single(_pages.Opened));
        AssertIsAskedAgain();
    }

    [Fact]
    public void Who_has_nothing_to_say_is_left_in_peace()
    {
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonNo);
        // The way out is the one button that is no TemplateWindowButton; Single fails if there are
        // several.
        Game.Click(Find()!.FindAll<Button>().Single(static button => button is not TemplateWindowButton));

        AssertIsLeftInPeace();
    }

    [Fact]
    public void Where_there_is_no_store_the_present_ends_it()
    {
        Game.Container.Rebind(new ProjectBuildSettings(Game.Game.Systems.Preferences, new BuildFile()));
        using var rateUs = Game.Container.Create<RateUsController>();
        // The first controller has to go before the occasion is raised, or both would answer the
        // same event.
        _rateUs.Dispose();
        Game.Await(rateUs.Init());

        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonYes);
        Press(Texts.RateusButtonSure);

        Assert.Equal(1, Game.Network.Count("guest/receiveRewardBeforeReview"));
        AssertIsLeftInPeace();
    }

    /// <summary>
    /// The present is paid in the first round only: after a second yes the later button follows
    /// directly, with no present in between, and the count of reward calls stays at 1.
    /// </summary>
    [Fact]
    public void Who_wants_to_do_it_later_is_asked_again_without_another_present()
    {
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Press(Texts.RateusButtonYes);
        Press(Texts.RateusButtonSure);
        Press(Texts.RateusButtonLater);

        Assert.Empty(_pages.Opened);
        AssertIsAskedAgain();
        Press(Texts.RateusButtonYes);
        Press(Texts.RateusButtonLater);
        Assert.Equal(1, Game.Network.Count("guest/receiveRewardBeforeReview"));
    }

    /// <summary>
    /// Expects exactly one finished round before it; the new occasion then makes two begun and one
    /// ended. It leaves the question open, so a test can go on answering.
    /// </summary>
    private void AssertIsAskedAgain()
    {
        Game.Run(1);
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Game.Run(1);
        Assert.NotNull(Find());
        Assert.Equal((2, 1), (_begun, _ended));
    }

    /// <summary>
    /// Raises both kinds of occasion, since either could bring the question back; the counters must
    /// stay at the single finished round.
    /// </summary>
    private void AssertIsLeftInPeace()
    {
        Game.Run(1);
        Events.OnGreatVillageFinished.OnNext(Unit.Default);
        Events.OnVillageRaidAfterFinished.OnNext(Unit.Default);
        Game.Run(1);
        Assert.Null(Find());
        Assert.Equal((1, 1), (_begun, _ended));
    }

    private TemplateWindow? Find() => Game.Stage.Foreground.Find<TemplateWindow>();

    /// <summary>
    /// Finds a button only while it can be pressed, so a window that is still opening or closing
    /// yields null.
    /// </summary>
    private TemplateWindowButton? Find(TextKey caption) =>
        Game.Stage.Foreground.FindAll<TemplateWindowButton>().FirstOrDefault(button =>
            button.Interactable && button.Caption?.Key == caption);

    /// <summary>
    /// Waits for the button, lets the window settle for a second and then looks the button up again
    /// for the click, so it never holds on to an old one.
    /// </summary>
    private void Press(TextKey caption)
    {
        Game.Until(() => Find(caption) is not null, what: $"{caption} is there");
        Game.Run(1);
        Game.Click(Find(caption)!);
        Game.Run(0.5);
    }

    private sealed class WebPages : IWebPages
    {
        public List<string> Opened { get; } = [];

        public bool AreOutOfReach { get; set; }

        /// <summary>
        /// The address is recorded even when the opening fails, so Opened counts attempts.
        /// </summary>
        public bool Open(string url)
        {
            Opened.Add(url);
            return !AreOutOfReach;
        }
    }
}
