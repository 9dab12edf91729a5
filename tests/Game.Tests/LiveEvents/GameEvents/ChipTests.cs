/*
 * Plays the chip event in a running game and checks the bar, the prize windows, the lock on the
 * machine and the books. Play brings the player to a time at which the event runs and then hands
 * over to the test. Earn books chips on the server, after which they fly into the bar; a full bar
 * opens a GameEventRewardWindow, which TakePrize closes. SeenChips tells what the bar has shown so
 * far, and IsLocked whether the machine must still wait. Tests that change balances mostly end in
 * AssertBooksAgree, which compares the server with the game.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Tests.LiveEvents.GameEvents;

/// <summary>What a player sees of the chips, and what they bring. The first bar of the event takes 25, and pays energy.</summary>
public sealed class ChipTests
{
    [Fact]
    public void Chips_fly_into_the_bar_and_a_full_bar_pays_before_the_next_spin() => Play(game =>
    {
        Earn(game, 10);
        Earn(game, 10);
        game.Until(() => Running(game).SeenChips == 20, what: "the chips are in the bar");
        game.Run(0.5);
        Assert.False(IsLocked(game));
        // Chips can also be taken away: 20 - 5 leaves 15 in the bar. The 5 that follow bring it
        // back to 20, still short of the 25 that pay.
        Earn(game, -5);
        game.Run(0.5);
        Assert.Equal("15 / 25", game.See<ViewControllerEventProgress>()!.Find<Label>()!.Text);
        Earn(game, 5);
        game.Until(() => Running(game).SeenChips == 20, what: "the chips are in the bar");
        game.Run(0.5);

        // The energy is read before the bar fills, so that the checks below can tell the moment of
        // payment: unchanged while the window has just opened, higher once the prize is taken.
        long energy = game.ReadPlayer().energy;
        Earn(game, 10);
        var window = game.WaitFor<GameEventRewardWindow>();
        Assert.True(IsLocked(game));
        Assert.Equal(energy, game.ReadPlayer().energy);
        var icon = game.See<ViewControllerEventProgress>()!.RewardIcon;
        // The icon is off the bar while the window shows the prize, and comes back for the next
        // one.
        Assert.False(icon.IsOn);
        TakePrize(game, window);

        game.Until(() => !IsLocked(game), what: "the machine may spin again");
        // SeenChips counts over all bars, so it is 20 + 10 = 30 here and doesn't start over at 25.
        Assert.Equal(30, Running(game).SeenChips);
        Assert.True(icon.IsOn);
        Assert.True(game.ReadPlayer().energy > energy);
        AssertBooksAgree(game);
    });

    [Fact]
    public void Whoever_presses_while_chips_fly_spins_when_they_are_in_the_bar() => Play(game =>
    {
        var machine = game.Container.Resolve<SlotGameModel>();
        LetChipsFly(game, 3);

        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);
        // The two runs bracket the start of the spin: not yet after 2.9, but by 3.2 in all.
        game.Run(2.9);
        Assert.False(machine.SpinIsRoll.Value);
        game.Run(0.3);
        Assert.True(machine.SpinIsRoll.Value);
    });

    [Fact]
    public void A_spin_pressed_before_a_prize_waits_for_all_that_opens_by_itself_after_it() => Play(game =>
    {
        var machine = game.Container.Resolve<SlotGameModel>();
        LetChipsFly(game, 3);
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);

        // Holding the turn stands for something else that opens by itself. The chip lock is
        // awaited inside the block, so when the machine still doesn't roll, it's the held turn
        // that keeps it back.
        using (game.Container.Resolve<Turns>().TakeNow())
        {
            game.Until(() => !IsLocked(game), what: "the chips are in the bar");
            game.Run(2);
            Assert.False(machine.SpinIsRoll.Value);
        }

        game.Run(0.2);
        Assert.True(machine.SpinIsRoll.Value);
    });

    [Fact]
    public void Who_presses_for_a_duel_without_a_token_while_chips_fly_no_longer_spins_after_them() => Play(game =>
    {
        LetChipsFly(game, 3);
        game.Click(game.See<SlotGameView>()!.SpinButtonViewController);

        game.Click(game.See<DuelButtonController>()!);
        game.WaitFor<DuelHintWindow>().Close();
        // Long enough for the chips to land, since a spin that was still waiting would start about
        // 3 after the press.
        game.Run(5);

        Assert.False(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
    });

    [Fact]
    public void Several_full_bars_pay_one_after_the_other_and_a_tick_lies_on_the_last_prize() => Play(game =>
    {
        // The bars take 25, 40 and 60, so 10 chips are left over in the fourth. The next call adds
        // 70 to fill it at 80, then fills the fifth with 100 and the last with 120.
        EarnPrizes(25 + 40 + 60 + 10, prizes: 3);
        Assert.False(HasTick());
        EarnPrizes(70 + 100 + 120, prizes: 3);
        Assert.True(HasTick());
        AssertBooksAgree(game);

        void EarnPrizes(long chips, int prizes)
        {
            Earn(game, chips);
            for (int prize = 0; prize < prizes; prize++)
            {
                TakePrize(game, game.WaitFor<GameEventRewardWindow>());
            }

            // The lock may be open before the chips have landed, so both are awaited: an unlocked
            // machine and a bar that has caught up with the collected chips.
            game.Until(() => !IsLocked(game) && Running(game).SeenChips == Running(game).Progress.CurrentValue.CollectedChips);
            game.Run(5);
            // After the expected number of prizes no further window may follow.
            Assert.Null(game.See<GameEventRewardWindow>());
        }

        bool HasTick() => game.See<ViewControllerEventProgress>()!.FindAll<Picture>()
            .Any(static picture => picture.IsOn && picture.Id == Pictures.CalendarCollected);
    });

    [Fact]
    public void A_prize_that_was_left_when_the_game_was_closed_is_paid_at_the_next_start_without_a_window() => Play(game =>
    {
        Earn(game, 25);
        game.WaitFor<GameEventRewardWindow>();
        // The prize is still unclaimed here, so any gain after the new start comes from that
        // start.
        long energy = game.ReadPlayer().energy;

        Assert.DoesNotContain(nameof(GameEventRewardWindow), game.StartAgainAndWatch());

        Assert.True(game.ReadPlayer().energy > energy);
        AssertBooksAgree(game);
    });

    [Fact]
    public void When_the_event_ends_the_open_prize_closes_and_all_prizes_are_paid() => Play(game =>
    {
        // The chips fill two bars, but only the first prize has its window when the event ends;
        // the second must be paid without having been shown.
        Earn(game, 25 + 40);
        var window = game.WaitFor<GameEventRewardWindow>();
        game.Run(1);

        game.ServerTime.Advance(TimeSpan.FromDays(2));
        game.Change(static _ => { });
        var events = game.Container.Resolve<IGameEventsManager>().ActiveGameEvents;
        game.Until(() => events.All(static running => running.Id != "TropicalGameEvent"), what: "the event is over");
        // A single step is all the window gets to close once the event has left the list.
        game.Step();
        Assert.False(window.Exists);

        game.Until(() => !IsLocked(game), what: "the machine may spin again");
        Assert.Null(game.See<GameEventRewardWindow>());
        // The records are read straight from the stored documents, which also covers the prize
        // that had no window.
        Assert.All(
            game.Await(game.Documents.Get<Dictionary<string, RewardRecord>>($"rewards/{game.Rest.UserId.CurrentValue}"))!.Values,
            static reward => Assert.True(reward.IsIssued));
        AssertBooksAgree(game);
    });

    [Fact]
    public void When_the_event_ends_its_chips_vanish_and_the_machine_is_free() => Play(game =>
    {
        // Three chips are too few for a prize, so the lock checked next comes from the flight
        // alone.
        LetChipsFly(game, 3);
        Assert.True(IsLocked(game));

        game.ServerTime.Advance(TimeSpan.FromDays(2));
        game.Change(static _ => { });
        var events = game.Container.Resolve<IGameEventsManager>().ActiveGameEvents;
        game.Until(() => events.All(static running => running.Id != "TropicalGameEvent"), what: "the event is over");
        game.Run(0.1);

        // LetChipsFly uses the same search to see that chips are in the air, so finding no picture
        // means that none is left.
        Assert.Null(game.Stage.Find<ChipFlight>()!.Find<Picture>());
        Assert.False(IsLocked(game));
    });

    [Fact]
    public void What_is_won_on_the_map_is_there_without_a_word_when_the_player_is_back() => Play(game =>
    {
        var scenes = game.Container.Resolve<SceneLoader>();
        long energy = game.ReadPlayer().energy;
        scenes.Load(CampaignSceneController.SceneName);
        game.Run(1);
        // The 30 chips fill the bar of 25 while the player is on the map, and the 5 left over show
        // as 5 of 40 on return.
        Earn(game, 30);
        game.Until(() => game.ReadPlayer().energy > energy, what: "the prize is paid");

        scenes.Load(SceneLoader.MainSceneName);
        game.Until(() => game.See<ViewControllerEventProgress>() is not null, what: "the bar hangs there");
        Assert.Equal("5 / 40", game.See<ViewControllerEventProgress>()!.Find<Label>()!.Text);
        game.Run(5);
        Assert.Null(game.See<GameEventRewardWindow>());
    });

    [Fact]
    public void A_player_who_looks_away_gets_the_prize_all_the_same_and_finds_it_on_the_screen() => Play(game =>
    {
        Earn(game, 25);
        var window = game.WaitFor<GameEventRewardWindow>();
        long energy = game.ReadPlayer().energy;
        // Nobody presses during this time, yet the prize is paid and the window stays for the
        // player to find.
        game.Run(12);

        Assert.True(game.ReadPlayer().energy > energy);
        Assert.Same(window, game.See<GameEventRewardWindow>());
        TakePrize(game, window);

        // The next prize grows first.
        game.Run(0.5);
        // The press has closed the window, but the machine stays locked for a while longer.
        Assert.True(IsLocked(game));
        game.Until(() => !IsLocked(game), what: "the machine may spin again");
        Assert.Null(game.See<GameEventRewardWindow>());
        AssertBooksAgree(game);
    });

    [Fact]
    public void A_prize_waits_for_a_player_who_goes_elsewhere_while_its_chips_fly() => Play(game =>
    {
        LetChipsFly(game, 25);
        game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
        game.Run(8);
        // The bar is full and its chips have had time to land, so only the player's absence from
        // the machine holds the window back.
        Assert.Null(game.See<GameEventRewardWindow>());

        game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        TakePrize(game, game.WaitFor<GameEventRewardWindow>());
        game.Until(() => !IsLocked(game), what: "the machine may spin again");
        AssertBooksAgree(game);
    });

    [Fact]
    public void Who_has_taken_the_prizes_on_another_computer_soon_spins_on_this_one() => Play(game =>
    {
        // These are the sizes of all six bars, so six prizes wait at once.
        LetChipsFly(game, 25 + 40 + 60 + 80 + 100 + 120);
        TakeElsewhere(game, prizes: 6);

        // The limit of 18 is for all six together, 3 for each on average, so the game can't spend
        // a full showing on prizes that are already claimed.
        game.Until(() => !IsLocked(game), 18, "the machine may spin again");
    });

    [Fact]
    public void A_full_bar_whose_prize_is_taken_on_another_computer_makes_room_for_the_next() => Play(game =>
    {
        LetChipsFly(game, 25);
        game.Screens.MoveToSectorByName(ChunksSettings.Wheel);
        game.Run(8);
        TakeElsewhere(game, prizes: 1);

        game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
        game.Run(5);

        // The claimed bar gives way to the next one, empty, because exactly 25 chips were earned.
        Assert.Equal("0 / 40", game.See<ViewControllerEventProgress>()!.Find<Label>()!.Text);
    });

    [Fact]
    public void A_prize_that_waits_behind_a_window_doesnt_open_in_the_next_players_game() => Play(game =>
    {
        LetChipsFly(game, 25);
        // A window in front keeps the prize waiting, and the same window is then handed to the
        // account switch, so the prize is still pending when the player changes.
        var wait = game.Container.Resolve<IWindowManager>().ForceShow(new WaitBlockerWindow());
        game.Run(5);
        game.Await(game.Container.Resolve<CloudAuth>().CreateUser("ben@players.example", "a secret of his own"));
        game.Await(game.Container.Resolve<IAccountSwitch>().Run(wait), 300);
        wait.Close();
        game.Run(1);

        Assert.Null(game.See<GameEventRewardWindow>());
        // The window of the new player shows that the switch went through, so the missing prize
        // isn't due to a game that stands still.
        game.WaitFor<StartAwardWindow>();
    });

    [Fact]
    public void A_prize_is_paid_once_whatever_befalls_its_claim() => Play(game =>
    {
        // Each amount fills exactly one bar, the first, second and third in turn, so every kind of
        // trouble meets one claim of its own. The trouble is set before the chips are earned, as
        // the claim may follow at any time after.
        foreach (var (trouble, chips) in (IReadOnlyList<(Action Trouble, int Chips)>)
            [
                (() => game.LoseAnswers(to: "GetReward", every: 2), 25),
                (() => game.DelayAnswers(TimeSpan.FromSeconds(9), to: "GetReward"), 40),
                (() => game.DoubleCalls(to: "GetReward"), 60),
            ])
        {
            trouble();
            Earn(game, chips);
            TakePrize(game, game.WaitFor<GameEventRewardWindow>());
            game.Until(() => !IsLocked(game), 120, "the prize is paid");
            game.MendNetwork();
            AssertBooksAgree(game);
        }
    });

    /// <summary>
    /// Waits both for the server's schedule and for the game to list the event, since Running fails
    /// if the event isn't there.
    /// </summary>
    private static void Play(Action<PlayedGame> play) => PlayedGame.Play(
        game =>
        {
            game.PassUntil("TropicalTime");
            game.Until(
                () => game.Container.Resolve<IGameEventsManager>().ActiveGameEvents
                    .Any(static running => running.Id == "TropicalGameEvent"),
                what: "the event runs");
            game.Run(1);
            play(game);
        },
        newcomer: EventTimes.InSixthVillage);

    /// <summary>
    /// Single throws when the event is missing or listed twice, so this is only for the time while
    /// it runs. Tests that end the event search the list themselves.
    /// </summary>
    private static IGameEvent Running(PlayedGame game) =>
        game.Container.Resolve<IGameEventsManager>().ActiveGameEvents.Single(static running => running.Id == "TropicalGameEvent");

    private static bool IsLocked(PlayedGame game) => game.Container.Resolve<IGameEventCoinsProcessor>().LockedByGetCoinsWindow.CurrentValue;

    /// <summary>
    /// The function passed to AddChips ignores its argument and gives a fixed number, which may be
    /// negative to take chips away.
    /// </summary>
    private static void Earn(PlayedGame game, long chips) => game.Change(player => new GameEventBook(player).AddChips(_ => chips));

    /// <summary>
    /// Returns as soon as the first chip picture is on its way, so that the caller can act while
    /// chips are in the air.
    /// </summary>
    private static void LetChipsFly(PlayedGame game, long chips)
    {
        Earn(game, chips);
        game.Until(() => game.Stage.Find<ChipFlight>()!.Find<Picture>() is not null, what: "the chips fly");
    }

    /// <summary>
    /// Claims the prizes in the server's book in a single change, past the game and its windows.
    /// Steps count from 1, so three prizes would be TropicalStep1 to TropicalStep3.
    /// </summary>
    private static void TakeElsewhere(PlayedGame game, int prizes) => game.Change(player =>
    {
        for (int step = 1; step <= prizes; step++)
        {
            RewardBook.Claim(player, $"TropicalStep{step}");
        }
    });

    private static void TakePrize(PlayedGame game, GameEventRewardWindow window)
    {
        game.Run(1);
        game.Click(window);
        game.Until(() => !window.Exists, what: "the window is closed");
    }

    /// <summary>
    /// The game gets a second to hear of the latest booking; then coins and energy must both equal
    /// the server's.
    /// </summary>
    private static void AssertBooksAgree(PlayedGame game)
    {
        game.Run(1);
        var player = game.Container.Resolve<Game.Player.IPlayerModel>();
        var booked = game.ReadPlayer();
        Assert.Equal((booked.coins, booked.energy), (player.MoneyAmount.CurrentValue, player.EnergyAmount.CurrentValue));
    }
}
