using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Game.Tests.Campaign;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class MapAndPetLessonTests
{
    private const string Flag = "guest/meta/set";

    [Fact]
    public void After_a_siege_the_hand_leads_from_the_city_to_the_way_home() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 300, "the city");
            var atCity = game.WaitFor<FingerPointer>().ToWindow(default);
            var home = game.Stage.Find<CampaignHud>()!.ButtonToMap.Button;
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed == home, 60, "the way home");

            var hand = game.WaitFor<FingerPointer>();
            Assert.True(Vector2.Distance(atCity, hand.ToWindow(default)) < 10);
            game.Run(2);
            Assert.True(Vector2.Distance(home.ToWindow(home.Rectangle.Center), hand.ToWindow(default)) < 100);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("albums")]
    [InlineData("autospin")]
    [InlineData("duel")]
    public void Who_has_learned_everything_can_spin_while_the_server_still_notes_it(string course) => PlayedGame.Play(
        static game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            new Pupil(game).LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");
            game.Run(3);
            game.See<DuelFirstWindow>()?.Close();
            game.Run(1);

            game.Click(game.WaitFor<SpinButtonViewController>());
            game.Run(0.5);

            Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("albums", "collections")]
    [InlineData("autospin", "spin_until_autospin")]
    public void Who_leaves_before_the_server_has_noted_what_he_knows_is_not_told_again(string course, string page) => PlayedGame.Play(
        game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            new Pupil(game).LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");
            game.Run(3);

            game.OpenMap(EnterPoint.UserEnter);

            Assert.True(game.Game.Container.Resolve<ITutorialManager>().IsPageFinished(page));
        },
        newcomer: Course.Named(course).Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("pet")]
    public void A_lesson_goes_on_while_the_server_still_notes_what_has_opened(string course) => PlayedGame.Play(
        game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");

            pupil.LearnUntil(
                () => game.See<LessonView>()?.MessageView is { Alpha: 1 } || game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("pet"),
                seconds: 5,
                "the lesson goes on");
        },
        newcomer: Course.Named(course).Prepare);
}
