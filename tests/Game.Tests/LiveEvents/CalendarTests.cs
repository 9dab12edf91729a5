/*
 * Plays whole games against a test server and checks when the calendar window opens, that its
 * presents are paid once, and that the game's counters agree with what the server has booked. The
 * usual path is to move ServerTime, make an empty Change, wait for HasPresent and collect through
 * MarathonWindow. Unwrap holds the collecting part; TakePresents wraps it with a reading of what
 * is due, some trouble on the network and a comparison of the books. The newcomer function puts
 * the player in the village that a test needs.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Calendar;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents;

/// <summary>The calendar pays once for each day played, and opens by itself at a start.</summary>
public sealed class CalendarTests
{
    [Fact]
    public void Forty_days_are_paid_once_each_whatever_befalls_them()
    {
        // The around function at the end captures this variable and adds it to Now, so it must be
        // set before StartAgain for the new start to go astray.
        var astray = TimeSpan.Zero;
        PlayedGame.Play(
            game =>
            {
                var midnight = new DateTimeOffset(game.ServerTime.GetUtcNow().Date, TimeSpan.Zero);
                for (int day = 0; day < 40; day++)
                {
                    // Now and then the player stays away for some days, or travels.
                    midnight += TimeSpan.FromDays(day % 9 == 4 ? 3 : 1);
                    // The remainder runs from 0 to 26, so the offset runs from -12 to 14 hours and
                    // stays within the 14 that TimeZoneInfo allows. Day 0 gives -12, day 1 gives
                    // -7 and day 10 gives 11.
                    game.ServerTime.SetLocalTimeZone(
                        TimeZoneInfo.CreateCustomTimeZone("journey", TimeSpan.FromHours((day * 5 % 27) - 12), null, null));
                    bool isYearAhead = day % 10 == 7;
                    // The present is taken at one o'clock on the new day; on days 7, 17, 27 and 37
                    // the clock stands 365 days too far ahead while that happens.
                    game.ServerTime.AdjustTime(midnight + TimeSpan.FromHours(1) + TimeSpan.FromDays(isYearAhead ? 365 : 0));
                    if (day % 6 == 5)
                    {
                        // Days 5, 17 and 29 start 31 hours ahead and days 11, 23 and 35 start 31
                        // hours behind, so the game's date is wrong by more than a day either way.
                        astray = TimeSpan.FromHours(day % 12 == 5 ? 31 : -31);
                        game.StartAgain();
                        game.Enter();
                    }

                    TakePresents(game, day);

                    // The clock is set right, or back by some hours. Nothing is paid again, and the next day must still come soon.
                    game.ServerTime.AdjustTime(midnight - TimeSpan.FromHours(isYearAhead ? -2 : 3));
                    game.Change(static _ => { });
                    game.Run(2);
                    var calendar = game.Container.Resolve<IMarathonService>();
                    Assert.False(calendar.HasPresent);
                    // Mostly the clock now stands three hours before the midnight of the day just
                    // paid, so the next one is at most 3 + 24 = 27 hours off. After a year ahead
                    // it stands two hours past that midnight, and 24 is enough. A calendar that
                    // still counted from the far date would exceed both bounds.
                    Assert.InRange(calendar.TimeOfNextUpdate.CurrentValue.TotalHours, 0, isYearAhead ? 24 : 27);
                }

                var reached = game.Container.Resolve<IMarathonService>();
                // Both numbers are where the calendar stands after the whole loop, so a lost or
                // doubled day would shift them. Only six short days are claimed after forty rounds
                // because the short row starts over when it is through.
                Assert.Equal(11, reached.LongMarathonProgress);
                Assert.Equal(6, reached.ShortRewards.Values.Count(static day => day.State == MarathonRewardState.Claimed));
            },
            newcomer: static player => player.State.Village = VillageState.Empty(9),
            around: around => around with { Now = around.Now + astray });
    }

    [Fact]
    public void It_opens_by_itself_at_each_start_with_a_present_but_not_while_the_player_plays() => PlayedGame.Play(
        static game =>
        {
            // The calendar has opened at the start already, and was closed.
            game.Run(2);
            // Without this check a window left from the first start could be mistaken for one that
            // opened later.
            Assert.Null(game.See<MarathonWindow>());

            game.ServerTime.Advance(TimeSpan.FromDays(1));
            game.Change(static _ => { });
            game.Until(() => game.Container.Resolve<IMarathonService>().HasPresent, what: "there is a new day");
            // A present waits at this point, so the window stays shut only because the return to
            // the machine doesn't count as a start.
            ReturnToMachine(game);
            Assert.Null(game.See<MarathonWindow>());

            game.StartAgain();
            // SignIn is used here because the window must still be open for the test; Enter, used
            // below, goes on past the windows that greet the player.
            game.SignIn();
            var window = game.WaitFor<MarathonWindow>();
            game.Run(1);
            game.Press(Texts.CommonCollect);
            game.Until(() => !window.Exists, what: "all presents are taken");
            game.StartAgain();
            game.Enter();
            Assert.False(game.Container.Resolve<IMarathonService>().HasPresent);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(1));

    [Fact]
    public void Whoever_gets_it_while_he_plays_sees_it_once() => PlayedGame.Play(
        static game =>
        {
            // The next village brings the calendar, and the machine is built anew.
            game.Change(static player => player.State.Village = VillageState.Empty(1));
            // The window is closed without collecting, so the return to the machine is what could
            // bring it up a second time.
            game.WaitFor<MarathonWindow>().Close();
            ReturnToMachine(game);
            Assert.Null(game.See<MarathonWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(0));

    [Fact]
    public void Whoever_waits_at_it_until_midnight_sees_the_new_day_come() => PlayedGame.Play(
        static game =>
        {
            var calendar = game.Container.Resolve<IMarathonService>();
            // The present of the first day is taken before the window opens, so the HasPresent
            // awaited below can only mean the new day.
            game.Await(calendar.ReceiveRewards());
            game.Await(calendar.ShowWindow());
            var window = game.WaitFor<MarathonWindow>();

            game.ServerTime.Advance(TimeSpan.FromDays(1));
            game.Change(static _ => { });
            game.Until(() => calendar.HasPresent, what: "there is a new day");
            game.Run(2);

            // The open window must take up the new day itself; a second window in its place would
            // be another object and fail here.
            Assert.Same(window, game.See<MarathonWindow>());
            game.Press(Texts.CommonCollect);
            game.Until(() => !window.Exists, what: "its present is taken");
            Assert.False(calendar.HasPresent);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(1));

    [Fact]
    public void Whoever_is_called_away_while_days_are_stamped_has_their_presents() => PlayedGame.Play(
        static game =>
        {
            for (int day = 0; day < 2; day++)
            {
                game.ServerTime.Advance(TimeSpan.FromDays(1));
                game.Change(static _ => { });
            }

            var calendar = game.Container.Resolve<IMarathonService>();
            // More than one day has to be in the Rewarded state, or the window would have just a
            // single present to stamp and there would be nothing to interrupt.
            game.Until(
                () => calendar.ShortRewards.Values.Count(static day => day.State == MarathonRewardState.Rewarded) > 1,
                what: "two days wait");
            game.Await(calendar.ShowWindow());
            game.WaitFor<MarathonWindow>();
            game.Press(Texts.CommonCollect);
            game.Until(() => !calendar.HasPresent, what: "they are taken");
            // HasPresent is false as soon as the presents are taken, while the window may still be
            // busy showing it. A tenth of a second later CloseAll cuts that short, and the coins
            // shown must still match the booked ones.
            game.Run(0.1);
            game.Container.Resolve<IWindowManager>().CloseAll();
            game.Run(3);

            Assert.Null(game.See<MarathonWindow>());
            Assert.Equal(game.BookedCoins, game.Coins);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(1));

    [Fact]
    public void Whoever_leaves_before_his_coins_have_flown_sees_them_on_his_counter() => PlayedGame.Play(
        static game =>
        {
            // The windows are closed at once, after 0.4 and after 1.2, to catch the coins at
            // different points of their way. Each round needs a new day, since the one before has
            // used up its present.
            foreach (double wait in (double[])[0, 0.4, 1.2])
            {
                game.ServerTime.Advance(TimeSpan.FromDays(1));
                game.Change(static _ => { });
                game.Until(() => game.Container.Resolve<IMarathonService>().HasPresent, what: "there is a new day");
                game.Await(game.Container.Resolve<IMarathonService>().ShowWindow());
                game.WaitFor<MarathonWindow>();
                long before = game.BookedCoins;
                game.Press(Texts.CommonCollect);
                game.Run(wait);
                game.Container.Resolve<IWindowManager>().CloseAll();
                game.Run(3);

                // This shows that coins were really paid; otherwise the next line would also hold
                // for a press that did nothing.
                Assert.NotEqual(before, game.BookedCoins);
                Assert.Equal(game.BookedCoins, game.CountedCoins);
            }
        },
        newcomer: static player => player.State.Village = VillageState.Empty(1));

    /// <summary>
    /// Villages count from zero, so VillageState.Empty(19) is the twentieth. Once the tuning has
    /// only 19 levels left, the player stands in a village that has no entry of its own, and the
    /// calendar must still hold its seven days.
    /// </summary>
    [Fact]
    public void It_keeps_its_days_if_the_village_is_taken_out_of_the_game_meanwhile()
    {
        using ChangedTuning tuning = new();
        PlayedGame.Play(
            game =>
            {
                // Follow keeps this number up to date with the settings the game has received,
                // which tells the test when the game, and not just the server, knows of the
                // change.
                int villages = 0;
                using var following = game.Await(game.Container.Resolve<ISettingsRepository>()
                    .Follow<MarathonSettings>(settings => villages = settings.ShortMarathon.Levels.Count));
                // The tuning is changed while the server is down, and the restart brings the new
                // files into play.
                game.StopServer();
                tuning.TakeOutLastVillage();
                game.RestartServer();
                game.Until(() => villages == 19, PlayedGame.AnyTime, "the game hears of it");

                Assert.Equal(7, game.Container.Resolve<IMarathonService>().ShortRewards.Count);
            },
            newcomer: static player => player.State.Village = VillageState.Empty(19),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void A_chest_in_it_opens_when_it_has_closed()
    {
        using ChangedTuning tuning = new();
        // Level 9 is the village that the newcomer gets, and entry 1 is the second day, the one
        // that comes when the clock moves on by a day. The value is written as JSON, hence the
        // inner quotes. This is done before Play starts the server on that folder.
        tuning.Change("marathons", "ShortMarathon/Levels/9/DaysRewardListId/1", "\"shop.chest_1\"");
        PlayedGame.Play(
            static game =>
            {
                game.ServerTime.Advance(TimeSpan.FromDays(1));
                game.Change(static _ => { });
                game.Until(() => game.Container.Resolve<IMarathonService>().HasPresent, what: "there is a new day");

                Unwrap(game, game.Container.Resolve<IMarathonService>());

                // Unwrap returns only when the calendar window is gone, so the chest is looked for
                // after the closing.
                game.WaitFor<ChestWindow>();
            },
            newcomer: static player => player.State.Village = VillageState.Empty(9),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    /// <summary>
    /// Takes all presents due on a day, with trouble on the way, and compares three things: what
    /// was due, what the server booked and what the game shows.
    /// </summary>
    private static void TakePresents(PlayedGame game, int day)
    {
        var calendar = game.Container.Resolve<IMarathonService>();
        game.Change(static _ => { });
        game.Until(() => calendar.HasPresent, what: $"day {day} has a present");
        // The lookup is built before collecting, because collecting changes the states it filters
        // by. Several days or both rows may be due at once, so amounts are summed by type; a type
        // that is missing gives an empty group and a sum of 0.
        var due = calendar.ShortRewards.Values.Concat(calendar.LongRewards.Values)
            .Where(static present => present.State == MarathonRewardState.Rewarded)
            .SelectMany(static present => present.Goods)
            .ToLookup(static item => item.Type, static item => item.Amount);
        (long coins, int food) = (game.BookedCoins, Food(game));

        Befall(game, day);
        Unwrap(game, calendar);
        // The network is mended before the books are compared, so that the trouble touches the
        // claim and not the check.
        game.MendNetwork();

        // More than the due sum would mean a present paid twice, less would mean one lost.
        Assert.Equal((coins + due[ResourceType.Coins].Sum(), food + due[ResourceType.Food].Sum()), (game.BookedCoins, Food(game)));
        Assert.Equal((game.BookedCoins, Food(game)), (game.Coins, game.Container.Resolve<IPetsModel>().CountFeed.CurrentValue));
    }

    /// <summary>
    /// Days whose remainder by 4 is 3 have an undisturbed network, so the plain case is played
    /// among the troubled ones.
    /// </summary>
    private static void Befall(PlayedGame game, int day)
    {
        switch (day % 4)
        {
            case 0:
                game.LoseAnswers(to: "guest/marathon", every: 2);
                break;
            case 1:
                game.DelayAnswers(TimeSpan.FromSeconds(3), to: "guest/marathon");
                break;
            case 2:
                game.DoubleCalls(to: "guest/marathon");
                break;
        }
    }

    /// <summary>
    /// Opens the calendar, collects and waits until the window has closed by itself. SeeAtLast
    /// closes other active windows meanwhile, because after a new start news or offers may stand
    /// before the calendar.
    /// </summary>
    private static void Unwrap(PlayedGame game, IMarathonService calendar)
    {
        game.Await(calendar.ShowWindow());
        var window = game.SeeAtLast<MarathonWindow>();
        game.Run(1);
        game.Press(Texts.CommonCollect);
        game.Until(() => !window.Exists, what: "all presents are taken");
        Assert.False(calendar.HasPresent);
    }

    /// <summary>
    /// Publishes the event that the machine has loaded, as if its scene had been built again,
    /// without leaving the scene. The time after it gives a window that wrongly opens the chance to
    /// appear before the caller looks.
    /// </summary>
    private static void ReturnToMachine(PlayedGame game)
    {
        game.Container.Resolve<GlobalEventsModel>().OnSlotGameControllerLoaded.OnNext(new SlotGameControllerLoadedData(
            game.Container.Resolve<ISlotGameController>(), game.Container.Resolve<ICameraMovementController>()));
        game.Run(2);
    }

    private static int Food(PlayedGame game) => game.Booked(static player => player.State.Pets.ShownFood);
}
