/*
 * Plays the guided spins on the slot machine and checks that a lesson ends only with its spin,
 * goes on after lost answers, missing energy or a restart, and shows its hand at the right moment.
 * The scripts run in a PlayedGame, with a Pupil doing what the lessons ask. Progress is mostly
 * read from two sources: the number of spin calls on the network, and SpinIsRoll, which tells
 * whether the reels are turning. The prepared course decides where the newcomer stands, from his
 * very first spins to the news of auto spin.
 */
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class SpinLessonTests
{
    /// <summary>
    /// Address by which spin calls are counted and made to fail. It has to match what the game
    /// sends, or the counts stay at zero and no call is given up.
    /// </summary>
    private const string Spin = "guest/random_debug";

    [Fact]
    public void Where_the_hand_points_after_a_message_the_button_can_be_pressed() => PlayedGame.Play(
        static game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(
                () => tutorials.IsPageCompleteUntil("spin_until_raid", 4) && game.See<LessonView>()?.Pointed is SpinButtonViewController,
                900, "he spins for a raid");

            // The click goes to the pointer's own origin, turned into window coordinates, and not
            // to the button. It therefore fails if the hand is drawn beside what it should point
            // at.
            game.Click(game.WaitFor<FingerPointer>().ToWindow(default));
            game.Run(0.5);

            Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void The_first_reels_turn_within_a_minute_for_who_reads_everything()
    {
        // Opened by hand rather than through Play, because the start button belongs to the test:
        // the minute is counted from pressing it. A Pupil that reads spends time on the messages,
        // so it covers the slow player.
        using var game = PlayedGame.Open(Course.Named("first").Prepare);
        game.PressStart();
        new Pupil(game) { Reads = true }.LearnUntil(() => game.Network.Count(Spin) > 0, 60, "the first spin");
    }

    [Fact]
    public void Who_has_neither_coins_nor_energy_learns_to_spin_all_the_same() => PlayedGame.Play(
        static game => new Pupil(game).LearnUntil("attack", 300),
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            // Taken after Prepare, so that whatever the course gives is gone too and both amounts
            // are zero when the game begins.
            player.TakeCoins(player.Coins);
            player.TakeEnergy(player.Energy);
        });

    [Fact]
    public void Guided_spins_go_on_as_soon_as_there_is_energy_again() => PlayedGame.Play(
        static game =>
        {
            const string Page = "spin_until_attack1";
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 1, 300, "the first spin");
            // The first spin has already been sent, so it still plays out; it is the next one that
            // finds no energy. The lesson must then fall silent without being marked as finished.
            game.Change(static player => player.TakeEnergy(player.Energy));
            game.Until(() => !tutorials.TutorialIsActive, what: "nobody asks for another spin");
            game.Run(3);
            Assert.False(tutorials.TutorialIsActive || tutorials.IsPageFinished(Page));

            game.Change(static player => player.AddEnergy(5));
            new Pupil(game).LearnUntil("attack", 300);

            // One spin before the energy ran out and three after it came back. A higher count
            // would mean that the break made the player repeat a spin.
            Assert.Equal(4, game.Network.Count(Spin));
        },
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            // With this set, a player without energy is left waiting. Without it, as in
            // Who_has_neither_coins_nor_energy_learns_to_spin_all_the_same, the lessons carry him
            // through.
            player.State.Gifts.GuidedEnergy = 1000;
        });

    [Fact]
    public void A_lesson_whose_spin_got_no_answer_goes_on_when_the_player_comes_back_to_the_machine() => PlayedGame.Play(
        static game =>
        {
            const string Page = "spin_until_attack1";
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.IsPageCompleteUntil(Page, 2), 300, "the second spin");
            // Two steps are complete, so the call given up here is that of a later spin. The
            // lesson has to break off with its progress kept and its page unfinished.
            game.GiveUpFirstCall(Spin, isHeard: false);
            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");
            game.Run(10);
            Assert.False(tutorials.TutorialIsActive || tutorials.IsPageFinished(Page));

            game.MendNetwork();
            // Closes the last open window, if there is one, so that nothing lies over the machine
            // when the player leaves and comes back.
            game.Container.Resolve<IWindowManager>().GetWindows().LastOrDefault()?.Close();
            game.Run(1);
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            // The way back starts only when the village has been reached and the transition is
            // over; the name alone might already be set while the screens are still moving.
            game.Until(() => game.Screens is { IsInTransition: false, CurrentSectorName: ChunksSettings.PlayerVillage });
            game.Run(1);
            game.Screens.MoveToSectorByName(ChunksSettings.SlotGame);
            game.Until(() => tutorials.CurrentPageId == Page, 10, "the lesson goes on");

            // The page resumes behind its second step instead of beginning anew.
            Assert.True(tutorials.IsPageCompleteUntil(Page, 2));
            new Pupil(game).LearnUntil("attack", 300);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_lesson_that_is_told_again_isnt_over_without_its_spin() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Game.Container.Resolve<ITutorialManager>().CurrentPageId == "attack", 300, "the visit");
            game.StartAgain();
            game.Enter();
            // Set up after the restart, so it hits the repeated spin and not those that led to the
            // visit. Steps recorded by the first game must not be enough to finish the page when
            // this spin fails.
            game.GiveUpFirstCall(Spin, isHeard: false);
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            game.Until(() => tutorials.CurrentPageId == "spin_until_attack1", what: "the last spin is to come again");

            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");

            Assert.False(tutorials.IsPageFinished("spin_until_attack1"));
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_lesson_that_was_killed_at_its_last_words_isnt_over_without_its_spin() => PlayedGame.Play(
        static game =>
        {
            game.GiveUpFirstCall(Spin, isHeard: false);
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            game.Until(() => tutorials.CurrentPageId == "spin_until_attack1", what: "the last spin is to come again");

            new Pupil(game).LearnUntil(() => !tutorials.TutorialIsActive, 60, "the lesson breaks off");

            Assert.False(tutorials.IsPageFinished("spin_until_attack1"));
        },
        newcomer: static player =>
        {
            Course.Named("first").Prepare(player);
            // Replaces the pages of the course. The first two are finished, while
            // "spin_until_attack1" stands at step 4 without being finished, as if the game had
            // ended during its last words. Its spin must still be made before it counts.
            player.State.TutorialPages =
                [new("build_tutor_page", 1, IsFinished: true), new("swipe_to_slots_tutor_page", 2, IsFinished: true), new("spin_until_attack1", 4)];
        });

    [Fact]
    public void Auto_spin_comes_before_the_first_siege() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            // The same Pupil is asked throughout, because Seen gathers the pages that this one has
            // met. The check comes when the way to the siege first shows up, and by then auto spin
            // must be done.
            pupil.LearnUntil(() => pupil.Seen.Contains("spin_until_campaign"), 300, "a siege is due");
            Assert.True(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("spin_until_autospin"));
        },
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.Spins.Count = 10;
            player.State.TutorialPages = [.. player.State.TutorialPages.Where(static page => page.PageId != "spin_until_autospin")];
        });

    [Fact]
    public void The_last_spins_before_auto_spin_bring_single_coins_at_any_bet() => PlayedGame.Play(
        static game =>
        {
            game.Until(() => game.See<LessonView>()?.Pointed is SpinButtonViewController, what: "the reels are shown");
            // Read before the bet is changed and before any guided spin, as the starting point for
            // the cost below.
            long energy = game.ReadPlayer().energy;
            game.Click(game.See<BetButton>()!);
            new Pupil(game).LearnUntil("spin_until_autospin", 300);

            int singleCoins = game.Booked(static player => player.State.Spins.Chosen[SlotType.SingleCoin]);
            // Two spins, both booked as single coins, cost four energy together, so two each. This
            // shows that the raised bet was really played and didn't change the kind of win.
            Assert.Equal((2, 2, energy - 4), (singleCoins, game.Network.Count(Spin), game.ReadPlayer().energy));
        },
        newcomer: Course.Named("autospin").Prepare);

    [Fact]
    public void Who_has_spun_enough_is_only_told_of_auto_spin() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("spin_until_autospin", 60);
            Assert.Equal(0, game.Network.Count(Spin));
        },
        newcomer: static player =>
        {
            Course.Named("autospin").Prepare(player);
            // With this many spins behind him no guided ones are left, so the page ends with its
            // message and no spin call is sent.
            player.State.Spins.Count = 20;
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_comes_when_a_great_win_has_been_seen(bool minimises) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 2, 300, "he spins for chests");
            // Time spent minimised must not use up the win: after the window returns, the effect
            // still has to be seen playing before the hand may come.
            if (minimises)
            {
                game.Window.Minimise();
                game.Run(10);
                game.Window.Restore();
            }

            var win = game.Container.Resolve<ISlotGameController>().View.Effects.CoinWinEffect;
            // The win must first be seen playing. Otherwise the final check would also pass if it
            // had never been shown.
            game.Until(() => win.IsPlaying, what: "he has won");

            game.WaitFor<FingerPointer>();

            Assert.False(win.IsPlaying);
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void A_guided_spin_waits_for_the_hand() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 1, 300, "he spins");
            game.Run(0.5);
            var machine = game.Container.Resolve<SlotGameModel>();
            game.Until(() => !machine.SpinIsRoll.Value, what: "the reels stand");
            game.Run(0.5);

            // The reels stand but the hand isn't there yet, so this press must do nothing. The
            // same press after the hand has come turns the reels, which proves that the first was
            // held back and didn't simply miss the button.
            game.Click(game.See<SpinButtonViewController>()!);
            game.Run(0.5);
            Assert.False(machine.SpinIsRoll.Value);

            game.WaitFor<FingerPointer>();
            game.Click(game.See<SpinButtonViewController>()!);
            game.Until(() => machine.SpinIsRoll.Value, 0.5, "the reels turn");
        },
        newcomer: Course.Named("first").Prepare);

    [Fact]
    public void News_of_auto_spin_comes_when_the_last_reel_stands() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count(Spin) == 2, 300, "he spins for the last time");
            var machine = game.Container.Resolve<SlotGameModel>();
            game.Until(() => !machine.SpinIsRoll.Value, what: "the reels stand");

            // A quarter of a second leaves no room for a pause between the last reel and the news.
            game.Until(() => game.See<UnlockMessageViewController>() is not null, 0.25, "he is told");
        },
        newcomer: Course.Named("autospin").Prepare);
}
