/*
 * Follows one tournament through its greeting, the prizes for its marks, the flight of chips to
 * its icon, its rating and its end. Most tests play as a newcomer in village index 6, change the
 * server's records through Earn and Change, and then watch windows, chips and locks in the game.
 * Begin leads up to a running tournament with its greeting out of the way, and Running finds it
 * among the active events. The last test needs no game and checks the clock calculation by itself.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.Tournaments;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents;

/// <summary>A tournament from its greeting to the prize.</summary>
public sealed class TournamentTests
{
    /// <summary>
    /// The id of the event. The documents of the tournament are stored under the shorter name
    /// PowerTournament.
    /// </summary>
    private const string Race = "PowerTournamentGameEvent";

    /// <summary>
    /// The clock is on during May 1, off on May 2 and 3, and on again on May 4. While it is on, the
    /// end is the next midnight. While it is off, or before its first start as on April 30, there
    /// is no end to find.
    /// </summary>
    public static TheoryData<string, string?> Clocks => new()
    {
        { "2026-05-01T12:00", "2026-05-02T00:00" },
        { "2026-05-02T06:00", null },
        { "2026-05-04T06:00", "2026-05-05T00:00" },
        { "2026-04-30T00:00", null },
    };

    [Fact]
    public void It_greets_once_pays_each_mark_and_the_place_also_to_one_who_comes_back_late() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        var greeting = game.SeeAtLast<PowerTournamentStartWindow>();
        game.Press(Texts.TournamentRules);
        game.Press<PowerTournamentRulesWindow>();
        game.Step();
        Assert.Null(game.See<PowerTournamentRulesWindow>());
        Assert.True(greeting.Close());

        Assert.DoesNotContain(nameof(PowerTournamentStartWindow), game.StartAgainAndWatch());

        // Every second answer to a claim is lost, so claims have to be repeated without paying
        // twice.
        game.LoseAnswers(to: "guest/GetReward", every: 2);
        // Enough for all five marks at once; their prizes then come one after the other.
        Earn(game, 5000);
        for (int mark = 0; mark < 5; mark++)
        {
            var prize = game.SeeAtLast<GameEventRewardWindow>();
            // Eleven seconds without a press must not claim the prize: its record is still not
            // issued.
            game.Run(11);
            Assert.True(Waits(game));
            Take(game, prize);
        }

        Earn(game, 10);
        game.Until(() => Flies(game), what: "chips fly although all marks are reached");

        // The rivals have only just begun as well, so the player leads.
        var rows = game.Await(game.Container.Create<TournamentRating>().Load(Race));
        // 5000 and 10 chips. IsSelf is false although this is the player, who stands among the
        // leaders here; it is true for the extra row of somebody further down.
        Assert.Equal((1, false, 5010L), (rows[0].Place, rows[0].IsSelf, rows[0].Coins));
        Assert.Equal(5, rows.Count);

        game.MendNetwork();
        // The tournament ends while the game has not noticed, so the prize for the place is found
        // only at the next sign-in.
        game.ServerTime.Advance(TimeSpan.FromDays(5));
        game.StartAgain();
        game.SignIn();
        Take(game, game.SeeAtLast<PowerTournamentFullRewardWindow>());
        game.Until(() => !Waits(game), what: "the prize is claimed");
        Assert.DoesNotContain(nameof(PowerTournamentFullRewardWindow), game.StartAgainAndWatch());
        Assert.DoesNotContain(game.Container.Resolve<IGameEventsManager>().ActiveGameEvents, static running => running.Id == Race);
    });

    [Fact]
    public void It_also_greets_if_it_begins_anew_while_its_event_goes_on() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        game.SeeAtLast<PowerTournamentStartWindow>().Close();

        // A finish one minute after the start ends the tournament. Moving the start up to that
        // finish then opens it again with a new start time, which calls for a new greeting.
        Change(game, static record => record with { FinishTime = record.StartTime.AddMinutes(1) });
        Assert.Empty(game.Container.Resolve<ITournamentsManager>().ActiveTournaments);
        Change(game, static record => record with { StartTime = record.FinishTime });

        game.SeeAtLast<PowerTournamentStartWindow>();
    });

    /// <summary>
    /// The answer about the triggers is held back while the tournament is finished on the server.
    /// When it arrives at last, it must not bring the tournament back.
    /// </summary>
    [Fact]
    public void One_that_ends_while_its_end_is_worked_out_is_over() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        TaskCompletionSource answer = new();
        bool isAsked = false;
        game.Network.Trouble = async (request, pass, cancellation) =>
        {
            if (request.RequestUri!.AbsolutePath.Contains("triggers", StringComparison.Ordinal))
            {
                isAsked = true;
                // Held until the answer is released, so the game's time can go on while this
                // request is pending.
                using var pause = game.Game.Loop.LetTimePass();
                await answer.Task;
            }

            return await pass(request, cancellation);
        };
        using var rival = game.Join();
        // An estimated finish that already lies in the past makes the end be worked out anew,
        // which leads to the request that is held back.
        Change(rival, static record => record with { EstimatedFinishTime = record.StartTime });
        // The finish may be written only after the clocks have been asked for, or the two would
        // not overlap.
        game.Until(() => isAsked, PlayedGame.AnyTime, "the clocks are read");

        Change(game, static record => record with { FinishTime = record.StartTime.AddMinutes(1) });
        answer.SetResult();
        game.Run(2);

        Assert.Empty(game.Container.Resolve<ITournamentsManager>().ActiveTournaments);
    });

    [Fact]
    public void The_time_left_goes_on_as_it_was_when_the_tournament_is_over_and_its_event_is_not() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        var race = Running(game);
        Change(game, static record => record with { EstimatedFinishTime = record.StartTime.AddHours(9) });
        var left = race.EventTimesLeft.CurrentValue;
        Assert.InRange(left, TimeSpan.FromHours(1), TimeSpan.FromHours(9));

        Change(game, static record => record with { FinishTime = record.StartTime.AddMinutes(1) });
        game.Run(2);

        // The time left goes on from the estimate of nine hours. It may shrink, but must neither
        // jump up nor fall below zero.
        Assert.InRange(race.EventTimesLeft.CurrentValue, TimeSpan.Zero, left);
    });

    [Fact]
    public void While_chips_fly_to_its_icon_the_next_spin_is_free_and_new_chips_only_count() => Play(static game =>
    {
        Begin(game);
        var race = Running(game);
        Earn(game, 5);
        game.Until(() => Flies(game), what: "the chips fly");
        // Three different symbols without coins or energy, so the spin itself adds nothing that
        // could disturb the count.
        game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":0,"middleTarget":1,"rightTarget":2,"coins":0,"energy":0}}""");

        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
        game.Step();
        Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        Earn(game, 3);
        game.Until(() => race.SeenChips > 0);

        // The 5 chips that were flying and the 3 new ones are counted together, and for the next
        // five seconds no second flight may start.
        Assert.Equal(8, race.SeenChips);
        for (int i = 0; i < 50; i++)
        {
            game.Run(0.1);
            Assert.False(Flies(game));
        }
    });

    [Fact]
    public void Spins_in_a_row_go_on_while_chips_fly_to_its_icon() => PlayedGame.Play(
        static game =>
        {
            Begin(game);
            var machine = game.Container.Resolve<SlotGameModel>();
            game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":0,"middleTarget":1,"rightTarget":2,"coins":0,"energy":0}}""");
            // Holding the button for 1.2 seconds starts spins in a row, where a short click starts
            // a single one.
            game.Click(game.See<SlotGameView>()!.SpinButtonViewController, 1.2);
            Assert.True(machine is { IsAutoSpin.Value: true, SpinIsRoll.Value: true });

            Earn(game, 5);
            game.Until(() => Flies(game), what: "the chips fly");
            game.Run(0.5);

            // Both have to hold at the same moment: had the machine waited for the chips, the
            // reels would stand while they fly.
            Assert.True(machine.SpinIsRoll.Value && Flies(game));
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(6);
            // Plenty of spins, so that the row does not end for want of them.
            player.State.Spins.Count = 300;
        });

    [Fact]
    public void Chips_that_come_while_others_fly_to_a_mark_only_count() => Play(static game =>
    {
        Begin(game);
        var race = Running(game);
        // 50 chips reach the first mark. The 3 that follow during the flight are added to make 53,
        // but get no flight of their own after the prize.
        Earn(game, 50);
        game.Until(() => Flies(game), what: "the chips fly");
        Earn(game, 3);
        Take(game, game.SeeAtLast<GameEventRewardWindow>());

        for (int i = 0; i < 50; i++)
        {
            game.Run(0.1);
            Assert.False(Flies(game));
        }

        Assert.Equal(53, race.SeenChips);
    });

    [Fact]
    public void A_prize_that_a_spin_wins_while_earlier_chips_fly_waits_until_the_reels_stand() => Play(static game =>
    {
        Begin(game);
        var machine = game.Container.Resolve<SlotGameModel>();
        game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":0,"middleTarget":1,"rightTarget":2,"coins":0,"energy":0}}""");
        Earn(game, 5);
        game.Until(() => Flies(game), what: "the chips fly");
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
        // 5 and 45 make the 50 chips of the first mark, so the prize is won while the reels still
        // turn.
        Earn(game, 45);

        // Stops at whichever comes first. If it was the window, the next assertion fails; if the
        // reels stand, the prize may follow.
        game.Until(() => !machine.SpinIsRoll.Value || game.See<GameEventRewardWindow>() is not null);

        Assert.Null(game.See<GameEventRewardWindow>());
        Take(game, game.SeeAtLast<GameEventRewardWindow>());
    });

    [Fact]
    public void While_chips_fly_to_its_icon_others_for_the_bar_hold_the_next_spin()
    {
        using ChangedTuning tuning = new();
        // Moves the start of the third time trigger, so that an event with a progress bar runs
        // beside the tournament. The changed folder has to exist as long as the server of this
        // game uses it.
        tuning.Change("triggers", "timeTriggers/2/InitialTime", "\"2024-01-12T00:00:00Z\"");
        PlayedGame.Play(
            static game =>
            {
                Begin(game);
                var isLocked = game.Container.Resolve<IGameEventCoinsProcessor>().LockedByGetCoinsWindow;
                Earn(game, 5);
                game.Until(() => Flies(game), what: "the chips fly to the icon");
                Assert.False(isLocked.CurrentValue);

                // Every running event gets 3 chips, including the one with the bar. Its chips lock
                // the machine until they are counted, while those for the icon alone left it free.
                game.Change(static player => new GameEventBook(player).AddChips(static _ => 3));
                game.Run(0.1);
                Assert.True(isLocked.CurrentValue);

                game.Until(() => !isLocked.CurrentValue, what: "the machine may spin again");
                Assert.Equal("3 / 25", game.See<ViewControllerEventProgress>()!.Find<Label>()!.Text);
            },
            newcomer: static player => player.State.Village = VillageState.Empty(6),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void A_lesson_that_ends_while_chips_fly_to_the_icon_leaves_the_machine_free() => Play(static game =>
    {
        Begin(game);
        Earn(game, 5);
        game.Until(() => Flies(game), what: "the chips fly to the icon");
        var tutorials = game.Container.Resolve<ITutorialManager>();
        TestPage lesson = new("lesson");
        tutorials.SetCurrentPage(lesson);
        Assert.True(tutorials.TutorialIsActive);

        // The end of a lesson must not lock the machine on account of the chips still in flight,
        // and must not stop them either.
        lesson.Complete(1);

        Assert.True(Flies(game));
        Assert.False(game.Container.Resolve<IGameEventCoinsProcessor>().LockedByGetCoinsWindow.CurrentValue);
    });

    [Fact]
    public void Whoever_is_busy_is_greeted_the_next_time_and_can_look_the_rules_up_later() => Play(static game =>
    {
        // An open window keeps the greeting away. It must not count as given, so it comes after
        // the restart.
        game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
        game.PassUntil("PowerTournamentTime");
        game.Run(3);
        game.StartAgain();
        game.SignIn();
        game.SeeAtLast<PowerTournamentStartWindow>().Close();

        var race = Running(game);
        var rating = game.Container.Create<TournamentRating>().Load(Race);
        game.Container.Resolve<IWindowManager>().Show(new PowerTournamentWindow(race, GameEventIconRecord.Of(Race)!, rating));
        game.SeeAtLast<PowerTournamentWindow>();
        game.Press<Button>("rules");

        Assert.Equal(3, game.WaitFor<PowerTournamentRulesWindow>().FindAll<EventWindowMainLineView>().Count());
    });

    [Fact]
    public void The_chest_of_a_prize_comes_right_after_it() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        game.SeeAtLast<PowerTournamentStartWindow>().Close();
        // Written straight into the rating, so the player leads without reaching any marks, and no
        // prize for a mark comes between the windows.
        game.Change(static player => player.Call.Documents.Set(
            $"tournaments/PowerTournament/rating/{player.Uid}", new TournamentUserRecord { coins = 10_000 }));
        var race = Running(game);
        var rating = game.Container.Create<TournamentRating>().Load(Race);
        game.Await(rating);
        game.Container.Resolve<IWindowManager>().Show(new PowerTournamentWindow(race, GameEventIconRecord.Of(Race)!, rating));
        List<string> windows = [];
        // Listens only after the tournament window has been shown, so the list holds just what
        // opens later.
        game.Container.Resolve<IWindowManager>().WindowOpenedEvent += window => windows.Add(window.WindowId);

        game.ServerTime.Advance(TimeSpan.FromDays(3));
        game.Change(static _ => { });
        // The tournament ends while its own window is open; the prize has to wait until that is
        // closed.
        game.Run(5);
        game.WaitFor<PowerTournamentWindow>().Close();
        var prize = game.WaitFor<PowerTournamentFullRewardWindow>();
        // The text names the place, which is 1 here.
        Assert.Contains(prize.FindAll<Label>(), static label => label.Key == Texts.TournamentRewardText && label.Text.Contains('1'));
        Take(game, prize);
        game.WaitFor<ChestWindow>();

        Assert.Equal([nameof(PowerTournamentFullRewardWindow), nameof(ChestWindow)], windows);
    });

    /// <summary>
    /// 120 others with at least 10,000 chips stand before a player with 7. The rating gives five
    /// leaders and adds the player as a sixth row, without a place.
    /// </summary>
    [Fact]
    public void Somebody_far_behind_sees_his_chips_all_the_same() => Play(static game =>
    {
        game.PassUntil("PowerTournamentTime");
        game.Change(static player =>
        {
            new GameEventBook(player).AddChips(static running => running.Id == Race ? 7 : 0);
            for (int i = 0; i < 120; i++)
            {
                player.Call.Documents.Set(
                    $"tournaments/PowerTournament/rating/crowd{i}", new TournamentUserRecord { coins = 10_000 + i });
            }
        });

        var rows = game.Await(game.Container.Create<TournamentRating>().Load(Race));

        Assert.Equal(6, rows.Count);
        Assert.Equal((null, true, 7L), (rows[^1].Place, rows[^1].IsSelf, rows[^1].Coins));
    });

    [Theory]
    [MemberData(nameof(Clocks))]
    public void The_end_is_read_from_the_clock_that_governs_the_tournament(string now, string? end)
    {
        // The clock is on for a day, then off for two. The race ends with an offer. The offer refers back to the race, and to a reward
        // that depends on the clock.
        Triggers triggers = new()
        {
            timeTriggers =
            [
                new() { Id = "Clock", InitialTime = At("2026-05-01T00:00"), Intervals = [TimeSpan.FromDays(1), TimeSpan.FromDays(2)] },
            ],
        };
        // The search has to follow the offer to its reward and to the clock, and must not go round
        // for ever between the race and the offer. The reward's condition holds once the clock
        // goes off, which is the end of the race.
        Events events = new()
        {
            gameEvents = [new() { Id = Race, TerminateGameEventIds = ["Offer"] }],
            offerEvents = [new() { Id = "Offer", OpenOfferEventIds = [Race, "Reward"] }],
            rewardEvents = [new() { Id = "Reward", EventCondition = ["!Clock"] }],
        };

        Assert.Equal(end is null ? null : At(end), TournamentClock.FindEnd(Race, events, triggers, At(now)));
    }

    /// <summary>
    /// The added Z makes the time UTC, so the result does not depend on the time zone of the
    /// machine.
    /// </summary>
    private static DateTimeOffset At(string time) => DateTimeOffset.Parse(time + "Z", null);

    private static void Play(Action<PlayedGame> play) =>
        PlayedGame.Play(play, newcomer: static player => player.State.Village = VillageState.Empty(6));

    /// <summary>
    /// Throws if the tournament is not active, so it can only be used while it runs.
    /// </summary>
    private static IGameEvent Running(PlayedGame game) =>
        game.Container.Resolve<IGameEventsManager>().ActiveGameEvents.First(static running => running.Id == Race);

    /// <summary>
    /// Rewrites the server's record, keeping the fields that are not named in the change, and gives
    /// the game a moment to hear of it. The record must exist, so the tournament has to have begun.
    /// </summary>
    private static void Change(PlayedGame game, Func<TournamentRecord, TournamentRecord> change)
    {
        game.Change(player => player.Call.Documents.Set(
            "tournaments/PowerTournament", change(player.Call.Documents.Find<TournamentRecord>("tournaments/PowerTournament")!)));
        game.Run(0.1);
    }

    private static void Begin(PlayedGame game)
    {
        game.PassUntil("PowerTournamentTime");
        game.SeeAtLast<PowerTournamentStartWindow>().Close();
        game.Run(2);
    }

    /// <summary>
    /// All other events get zero chips, so none of their prizes can come in between.
    /// </summary>
    private static void Earn(PlayedGame game, long chips) =>
        game.Change(player => new GameEventBook(player).AddChips(running => running.Id == Race ? chips : 0));

    /// <summary>
    /// The node for the flight is there all the time; only the pictures in it tell whether chips
    /// are on their way.
    /// </summary>
    private static bool Flies(PlayedGame game) => game.See<ChipFlight>()!.Find<Picture>() is not null;

    /// <summary>
    /// Asks the server's records, not the windows, whether a prize of the current user is still
    /// unissued.
    /// </summary>
    private static bool Waits(PlayedGame game) =>
        game.Await(game.Documents.Get<Dictionary<string, RewardRecord>>($"rewards/{game.Rest.UserId.CurrentValue}"))!
            .Values.Any(static reward => !reward.IsIssued);

    /// <summary>
    /// Clicks every half second until the window is gone, since one press may come too early or its
    /// answer may be lost. The window can vanish during the wait, so it is checked again before
    /// each click.
    /// </summary>
    private static void Take(PlayedGame game, Node prize) => game.Until(
        () =>
        {
            game.Run(0.5);
            if (prize.Exists)
            {
                game.Click(prize);
            }

            return !prize.Exists;
        },
        what: "the prize is taken");
}
