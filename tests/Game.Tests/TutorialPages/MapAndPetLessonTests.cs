using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.SpinButton;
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

    [Fact]
    public void Who_has_seen_the_albums_can_spin_while_the_server_still_notes_it() => PlayedGame.Play(
        static game =>
        {
            game.DelayAnswers(TimeSpan.FromSeconds(30), to: Flag);
            new Pupil(game).LearnUntil(() => game.Network.Count(Flag) > 0, 600, "the server is told");
            game.Run(3);

            game.Click(game.WaitFor<SpinButtonViewController>());
            game.Run(0.5);

            Assert.True(game.Container.Resolve<SlotGameModel>().SpinIsRoll.Value);
        },
        newcomer: Course.Named("albums").Prepare);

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
