using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using ServerPlayer = HoardQuest.Backend.Players.Player;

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

    [Fact]
    public void Three_guided_sieges_take_the_first_city() => PlayedGame.Play(
        static game => new Pupil(game).LearnUntil("campaign2", 600),
        newcomer: static player =>
        {
            Forget(player, "campaign", "riot");
            player.State.Village = new(0, [.. Enumerable.Repeat(new BuildingState(5), 5)]);
        });

    [Theory]
    [InlineData("collections", 3)]
    [InlineData("unlock_pet", 4)]
    [InlineData("duel", 3)]
    public void Each_later_feature_introduces_itself(string feature, int village) => PlayedGame.Play(
        game => new Pupil(game).LearnUntil(feature, 900),
        newcomer: player =>
        {
            Forget(player, feature.Split('_')[^1]);
            player.State.Village = VillageState.Empty(village);
        });

    private static void Forget(ServerPlayer player, params string[] subjects) =>
        player.State.TutorialPages = [.. KnownPages.All.Where(page => !subjects.Any(page.PageId.Contains))];
}
