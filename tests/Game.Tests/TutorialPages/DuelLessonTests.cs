/*
 * Takes a new player through his first duel and interrupts the lesson in many ways: he closes the
 * game, leaves, lets the computer sleep, presses too early or waits too long. In most tests a
 * Pupil follows the lesson until a condition holds, the test then disturbs it, and a Pupil has to
 * finish the "duel" page or reach the next step. DuelGame does what the lesson doesn't, such as
 * leaving, collecting and searching again. Calls to the server are counted to tell whether a throw
 * really went out.
 */
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Tests.Duel;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class DuelLessonTests
{
    [Fact]
    public void The_first_token_opens_the_door_also_for_who_duels_later() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<DuelFirstWindow>() is not null, 300, "he is invited");

            Assert.True(game.See<DuelButtonController>()!.Opened);
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// The hand must go while the search is under way, since the button doesn't take a press then.
    /// </summary>
    [Fact]
    public void The_hand_at_FIND_is_there_only_while_a_press_counts() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<DuelWindow>() is { } window && game.See<LessonView>()?.Pointed == window.FindButton,
                300, "he is to look for a rival");
            var find = game.See<DuelWindow>()!.FindButton;
            game.Decline("duel/join");
            // The refusal takes 3 seconds, which leaves time to look at the screen while the
            // button is off.
            game.DelayAnswers(TimeSpan.FromSeconds(3), to: "duel/join");
            pupil.LearnUntil(() => !find.Interactable, 10, "he has pressed");
            // Gives the hand time to vanish, but stays well within the 3 seconds.
            game.Run(0.6);
            Assert.Null(game.See<FingerPointer>());

            // After the refusal the button works again, and the lesson must lead to it once more.
            game.Until(() => find.Interactable, what: "no rival can be looked for");
            game.MendNetwork();
            pupil.LearnUntil(() => game.See<DuelScreen>() is not null, 60, "the duel begins");
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// The server's clock moves on by a day while the game is closed, and yet the duel must neither
    /// be lost nor go on without him.
    /// </summary>
    [Fact]
    public void The_first_duel_waits_for_who_closes_the_game() => PlayedGame.Play(
        static game =>
        {
            // Every second answer to the search is lost, so the duel may have to be found again by
            // a repeated call.
            game.LoseAnswers(to: "guest/duel/join", every: 2);
            new Pupil(game).LearnUntil(
                () => game.See<DuelScreen>() is { Arena.Player2.HP: < 100, DiceButton.Interactable: true },
                300, "the rival is hit");
            // Kept to compare after the restart: the rival must have the same health, neither
            // healed nor hit again.
            int rival = game.See<DuelScreen>()!.Arena.Player2.HP;
            game.ServerTime.Advance(TimeSpan.FromDays(1));
            game.StartAgain();
            game.Enter();

            game.Until(() => game.Stage.Scene is DuelSceneController { Ready.CurrentValue: true }, what: "the duel goes on");
            Assert.Equal(rival, game.See<DuelScreen>()!.Arena.Player2.HP);
            new Pupil(game).LearnUntil("duel", 300);
            Assert.NotNull(game.WaitFor<DuelResultWindow>());
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// Closes the game as soon as the first or third throw has been sent, before its result has
    /// been played.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Who_closes_the_game_while_the_dice_of_his_first_duel_roll_can_throw_again(int throws) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(() => game.Network.Count("duel/dice") == throws, 300, "the dice roll");
            game.StartAgain();
            game.Enter();

            new Pupil(game).LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void Whose_first_duel_ends_while_he_is_away_learns_the_rest_in_the_next_one() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            // The rival has been hit, and the lesson neither points at anything nor shows a
            // message, so it is not the pupil's move.
            pupil.LearnUntil(
                () => game.See<DuelScreen>() is { Arena.Player2.HP: < 100 } && game.See<LessonView>() is { Pointed: null, MessageView.Alpha: 0 },
                300, "he waits for his turn");
            // Long enough for the duel to end on the server without him.
            game.ServerTime.Advance(TimeSpan.FromMinutes(5));
            pupil.LearnUntil(() => game.See<DuelResultWindow>() is not null, 60, "he is home");

            DuelGame duel = new(game);
            duel.Collect(game);
            duel.Search(game);
            // The page wasn't finished in the first duel, so the second has to teach the rest.
            pupil.LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void The_first_throw_waits_for_the_lesson_about_it() => PlayedGame.Play(
        static game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => game.See<DuelScreen>() is not null, 300, "the duel begins");
            // Presses the dice again and again until the page begins. A throw let through in this
            // gap would show in the count below.
            while (tutorials.CurrentPageId != "duel")
            {
                game.Click(game.See<DuelScreen>()!.DiceButton);
            }

            game.Run(3);
            Assert.Equal(0, game.Network.Count("duel/dice"));
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// The numbers are steps of the page: the lesson is broken off after the early, middle and late
    /// ones. Sleep is tried at the ends of that range.
    /// </summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(5, false)]
    [InlineData(7, false)]
    [InlineData(7, true)]
    public void Who_leaves_the_first_duel_or_lets_the_computer_sleep_learns_the_rest(int step, bool sleeps) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Pupil pupil = new(game);
            DuelGame duel = new(game);
            // The step is done and the lesson points at something again, so the break falls into
            // an explanation that is on the screen.
            pupil.LearnUntil(
                () => tutorials.IsPageCompleteUntil("duel", step) && game.See<LessonView>() is { Pointed: not null }, 300, "the lesson is on");
            if (sleeps)
            {
                game.ServerTime.Advance(TimeSpan.FromSeconds(12));
                // Sleep is one single frame of 12 seconds, with the server's clock moved by the
                // same amount.
                game.Game.Loop.Step(12);
            }
            else
            {
                duel.Leave(game);
                duel.Until(() => game.See<DuelResultWindow>() is not null, 30, "he is home");
                // Leaving must not count as having learned the page, or the next duel would
                // explain nothing.
                Assert.False(tutorials.IsPageFinished("duel"));
                duel.Collect(game);
                duel.Search(game);
            }

            pupil.LearnUntil("duel", 300);
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// The exit has to work in the short time between the countdown and the first explanation.
    /// </summary>
    [Fact]
    public void Who_wants_to_leave_as_the_first_duel_begins_can_say_so_before_it_is_explained() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.GoToFirst(game);
            duel.Until(() => game.See<StartCounterController>() is not null, 30, "the duel is counted down");
            // Four seconds after the counter appears, measured on the loop's real time.
            double last = game.Game.Loop.RealTime.Seconds + 4;
            duel.Until(() => game.Game.Loop.RealTime.Seconds > last, 10, "it is about to begin");

            game.Click(DuelGame.ScreenOf(game)!.ExitButton);
            game.Run(1);
            game.Press(Texts.CommonYes);

            duel.Until(() => game.See<DuelResultWindow>() is not null, 20, "he is home");
        },
        DuelGame.PrepareFirst);

    /// <summary>
    /// The clock of the turn runs down as usual but stops in the last seconds while the lesson
    /// waits for the throw.
    /// </summary>
    [Fact]
    public void The_first_throw_can_be_thought_over_for_as_long_as_it_takes() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(
                () => game.See<DuelScreen>() is { } screen && game.See<LessonView>()?.Pointed == screen.DiceButton, 300, "he is to throw");
            var duel = (DuelController)game.Container.Resolve<IDuelController>();
            DuelGame clock = new(game);

            // Seeing the 4 first proves that the clock was running and didn't stand still from the
            // start.
            clock.Until(() => duel.CurrentTime.CurrentValue == 4, 20, "the clock runs");
            clock.Until(() => duel.TimerIsPaused, 2, "it stops in the last seconds");
            double end = game.Game.Loop.RealTime.Seconds + 30;
            clock.Until(() => game.Game.Loop.RealTime.Seconds > end, 40, "half a minute has passed");

            // Half a minute later it still shows 3, so the turn hasn't run out.
            Assert.Equal(3, duel.CurrentTime.CurrentValue);
            clock.In(game, () => game.Click(game.See<DuelScreen>()!.DiceButton));
            // The throw must count after the long wait, and damage to the rival shows that it did.
            clock.Until(() => game.See<DuelScreen>()!.Arena.Player2.HP < 100, 15, "the throw has hit");
        },
        newcomer: Course.Named("duel").Prepare);

    /// <summary>
    /// While the message about the gate is on the screen, a press on the dice must not become a
    /// throw.
    /// </summary>
    [Fact]
    public void The_dice_wait_until_he_has_read_of_his_gate() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<LessonView>()?.MessageView is { Alpha: > 0, Message: var words } && words == Texts.TutorialDuelGateText,
                300, "there is a gate");
            // Makes sure that the lesson hasn't moved past the gate already, or the press below
            // would prove nothing.
            Assert.False(game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil("duel", 6));
            int throws = game.Network.Count("duel/dice");

            game.Click(game.See<DuelScreen>()!.DiceButton);
            game.Run(2);

            Assert.Equal(throws, game.Network.Count("duel/dice"));
            // Once the pupil has read on, the same dice must work within 5 seconds.
            pupil.LearnUntil(() => game.Network.Count("duel/dice") > throws, 5, "the dice roll");
        },
        newcomer: Course.Named("duel").Prepare);

    [Fact]
    public void It_stays_dark_between_the_invitation_to_the_first_duel_and_the_way_there() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<DuelFirstWindow>() is not null, 300, "he is invited");
            game.Run(1);

            game.Press(Texts.DuelFirstPlay);

            // Looked at straight after the press, with no time run in between. A missing Dusk
            // counts as 0, so it fails just as a faded one does.
            Assert.InRange(game.See<Dusk>()?.Alpha ?? 0, 0.8f, 1);
        },
        newcomer: Course.Named("duel").Prepare);
}
