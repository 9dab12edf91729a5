/*
 * Plays the tutorial over a network that loses, refuses, doubles or delays calls, and checks that
 * the pupil still gets through. The trouble is set up first; then a Pupil learns page by page, and
 * a page that isn't finished within its time fails the test.
 */
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.TutorialPages.Village;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class BadLineLessonTests
{
    /// <summary>
    /// Every course meets every kind of trouble: 6 times 4 makes 24 cases.
    /// </summary>
    public static MatrixTheoryData<string, string> Lines => new(Course.Names, ["lost", "refused", "doubled", "lost and late"]);

    [Theory]
    [MemberData(nameof(Lines))]
    public void A_bad_line_keeps_nobody_in_a_page(string course, string line) => PlayedGame.Play(
        game =>
        {
            switch (line)
            {
                case "lost" or "refused":
                    // The two cases differ in whether the server hears the failed calls. If it
                    // does, a repeated call meets a server that has already acted.
                    game.FailFirstCalls(areHeard: line == "lost");
                    break;
                case "doubled":
                    game.DoubleCalls();
                    break;
                default:
                    game.LoseAnswers(every: 10);
                    game.DelayAnswers(TimeSpan.FromSeconds(4), every: 7);
                    break;
            }

            Course.Named(course).Take(new Pupil(game));
        },
        newcomer: Course.Named(course).Prepare);

    [Fact]
    public void A_new_player_is_asked_for_his_name_though_the_server_is_late_to_say_who_he_is()
    {
        // Opened rather than played, because the delay must be in place before the player enters.
        using var game = PlayedGame.Open(Course.Named("first").Prepare);
        game.DelayAnswers(TimeSpan.FromSeconds(45), to: "guest/profile/load");
        game.Enter();
        new Pupil(game).LearnUntil("build_tutor_page", 60);
        // Waits for whichever comes first, so that a swipe hint in place of the question for the
        // name fails at once.
        game.Until(
            () => game.See<SwipeHint>() is not null || game.See<GuestProfileCorrectionWindow>() is not null, what: "the next page begins");
        Assert.NotNull(game.See<GuestProfileCorrectionWindow>());
    }

    [Fact]
    public void A_first_house_that_the_server_refuses_can_be_built_again() => PlayedGame.Play(
        static game =>
        {
            const string Step = "village/upgrade";
            Pupil pupil = new(game);
            game.Decline(Step);
            game.DelayAnswers(TimeSpan.FromSeconds(1), Step);
            // Stops when the call is out; its refusal comes a second later.
            pupil.LearnUntil(() => game.Network.Count(Step) == 1, 300, "the first house");
            game.WaitFor<InternetDialogueWindow>();
            // Mended before the dialogue is pressed, so that the next attempt gets through.
            game.MendNetwork();
            game.Press<InternetDialogueWindow>();

            pupil.LearnUntil("build_tutor_page", 300);
        },
        newcomer: Course.Named("first").Prepare);
}
