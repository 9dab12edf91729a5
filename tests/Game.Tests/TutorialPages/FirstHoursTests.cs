namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class FirstHoursTests
{
    [Fact]
    public void A_new_player_builds_spins_attacks_and_raids_by_what_he_is_shown() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil("build_tutor_page", 60);
            pupil.LearnUntil("swipe_to_slots_tutor_page", 60);
            pupil.LearnUntil("attack", 120);
            pupil.LearnUntil("raid", 180);
            pupil.LearnUntil("bet_x", 60);
        },
        newcomer: static player => player.State.TutorialPages = []);
}
