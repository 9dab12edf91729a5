using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;

namespace HoardQuest.Game.Tests.TutorialPages;

/// <summary>A player who leaves the game between two lessons, or in the middle of one.</summary>
public sealed class InterruptedLessonTests
{
    public static TheoryData<string> Courses => [.. Course.Names];

    [Theory]
    [MemberData(nameof(Courses))]
    public void Who_closes_the_game_after_each_page_goes_on_with_the_next(string course) => PlayedGame.Play(
        game =>
        {
            Pupil pupil = new(game);
            HashSet<string> learned = [];
            pupil.Learned += page =>
            {
                if (learned.Add(page))
                {
                    game.StartAgain();
                    game.Enter();
                }
            };
            Course.Named(course).Take(pupil);
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("first", 5)]
    [InlineData("campaign", 1)]
    [InlineData("albums", 2)]
    [InlineData("duel", 3)]
    [InlineData("pet", 2)]
    public void Who_closes_the_game_in_the_middle_of_a_page_finds_it_again(string course, int pages) => PlayedGame.Play(
        game =>
        {
            foreach (string page in Course.Named(course).Pages.Take(pages))
            {
                Pupil pupil = new(game);
                pupil.LearnUntil(() => pupil.Seen.Contains(page), 300, $"'{page}' begins");
                var log = game.Game.Systems.Log;
                game.StartAgain();
                Assert.DoesNotContain(log.Recent, static line => line.Text.Contains("broke off", StringComparison.Ordinal));
                game.Enter();
                new Pupil(game).LearnUntil(page, 300);
            }
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("albums")]
    [InlineData("duel")]
    public void What_has_been_announced_is_not_announced_again(string course) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(Course.Named(course).Pages[0], 300);
            game.StartAgain();
            game.Enter();
            game.Run(20);

            Assert.Null(game.Game.Container.Resolve<ITutorialManager>().CurrentPageId);
        },
        newcomer: Course.Named(course).Prepare);

    [Fact]
    public void Who_minimises_the_game_while_his_first_pet_comes_out_can_go_on_and_meet_it_later() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(
                () => game.See<PetWindow>() is { } room && game.See<LessonView>()?.Pointed == room.PetOpenButton,
                300, "the pet is there");
            game.Click(game.See<PetWindow>()!.PetOpenButton);
            game.Run(0.5);
            game.Window.Minimise();
            game.Run(1);
            game.Window.Restore();
            game.Run(5);

            game.Click(game.See<PetButton>()!.Find<Button>()!);
            pupil.LearnUntil("pet", 120);
        },
        newcomer: Course.Named("pet").Prepare);

    [Fact]
    public void Who_closes_the_game_after_giving_his_name_isnt_asked_for_it_again() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<SwipeHint>() is not null, 60, "the way is shown");
            game.StartAgain();
            game.Enter();
            game.Until(
                () => game.See<SwipeHint>() is not null || game.See<GuestProfileCorrectionWindow>() is not null,
                what: "the lesson goes on");
            Assert.Null(game.See<GuestProfileCorrectionWindow>());
        },
        newcomer: Course.Named("first").Prepare);
}
