/*
 * Plays the whole game through the lessons on sieges, taxes and riots, breaks it off at awkward
 * moments, and checks where the player is led next. PlayedGame.Play takes the script of a test and
 * a function that prepares the newcomer's saved state. In the script a Pupil follows the lessons
 * until a page is learned or a condition holds; then the test restarts the game, changes the
 * player's record or touches the screen itself. What was resolved from a container before
 * StartAgain belongs to the game that ended, so scripts resolve it again and begin with a new
 * Pupil. TakeFirstCity is the common ending for tests in which the first city falls.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Game.App;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.ScreenButtons;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.TutorialPages;

public sealed class SiegeLessonTests
{
    [Fact]
    public void Whose_game_is_killed_after_a_siege_is_not_sent_home_with_the_next_one() => PlayedGame.Play(
        static game =>
        {
            // Step 1 of the page is recorded while the page itself is still unfinished, so the
            // game is stopped between the siege and the end of its lesson.
            new Pupil(game).LearnUntil(
                () => game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil("campaign", 1),
                300, "the city is hit");
            game.Run(5);

            // A game that is killed can't send anything before it ends.
            game.RefuseCalls();
            game.StartAgain();
            // The network is mended only after the restart, so the refusal hits the game that
            // ends, while the new one can reach the server as it enters.
            game.MendNetwork();
            game.Enter();
            new Pupil(game).LearnUntil(
                () =>
                {
                    // The check sits inside the condition, so a hand that points home for a moment
                    // fails the test, not just one that still does so at the end. Being sent home
                    // is allowed once no attacks are left. Without a CampaignHud the pattern
                    // doesn't match and nothing is held against the lesson.
                    bool isSentHome = game.See<CampaignHud>() is { } hud && game.See<LessonView>()?.Pointed == hud.ButtonToMap.Button;
                    Assert.False(isSentHome && game.Container.Resolve<CampaignModel>().AvailableAttacks > 0);
                    return game.Game.Container.Resolve<ITutorialManager>().IsPageFinished("campaign2");
                },
                300,
                "the city is taken");
        },
        newcomer: Course.Named("campaign").Prepare);

    /// <summary>
    /// Each row pairs the page that was cut short with the one that must follow it. After a kill in
    /// "campaign" that page is still unfinished, yet the active page is "spin_until_campaign1": the
    /// siege has been made, so it is the way to the next one that is taught. Learning on to
    /// "campaign2" shows that the unfinished page blocks nothing later.
    /// </summary>
    [Theory]
    [InlineData("campaign", "spin_until_campaign1")]
    [InlineData("campaign1", "spin_until_campaign2")]
    public void Whose_game_is_killed_after_a_siege_goes_on_with_the_way_to_the_next_one(string page, string next) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(
                () => game.Game.Container.Resolve<ITutorialManager>().IsPageCompleteUntil(page, 1), 300, "the city is hit");
            game.Run(5);
            game.RefuseCalls();
            game.StartAgain();
            game.MendNetwork();
            game.Enter();

            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Assert.False(tutorials.IsPageFinished(page));
            new Pupil(game).LearnUntil(() => tutorials.TutorialIsActive, 30, "the lessons go on");
            Assert.Equal(next, tutorials.CurrentPageId);
            new Pupil(game).LearnUntil("campaign2", 300);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign", "spin_until_campaign1")]
    [InlineData("campaign1", "spin_until_campaign2")]
    public void Who_closes_the_game_on_the_map_with_a_siege_left_is_led_back_there(string learned, string way) => PlayedGame.Play(
        game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(learned, 300);
            // A hand on a CityView means that the player is on the map with the next siege before
            // him. Restarting here takes him off the map, so the page that leads there has to be
            // shown once more.
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 300, "he is to besiege the city again");
            game.StartAgain();
            game.Enter();

            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.CurrentPageId == way, 20, "he is shown the way");
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void A_lesson_on_riots_that_breaks_off_leaves_the_map_in_sight() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil(() => game.See<RiotMessage>() is not null, 600, "he hears of a riot");

            // Destroying the view breaks the lesson off from outside while its message is open.
            // The message has to go with it, or it would stay over the map with no lesson left to
            // close it.
            game.See<LessonView>()!.Destroy();
            game.Run(1);

            Assert.Null(game.See<RiotMessage>());
        },
        newcomer: Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("campaign1")]
    public void A_city_whose_walls_have_mended_is_celebrated_when_it_is_taken(string lastPage) => PlayedGame.Play(
        game =>
        {
            new Pupil(game).LearnUntil(lastPage, 300);
            // The clock moves before the restart, so the new game enters with a city that has had
            // this time to mend. The lesson before left it with one hit after "campaign" or two
            // after "campaign1", and the celebration must still come when the city finally falls.
            game.ServerTime.Advance(TimeSpan.FromHours(25));
            game.StartAgain();
            game.Enter();
            TakeFirstCity(game);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void Who_takes_his_first_city_with_the_second_lesson_on_sieges_moves_in_at_once() => PlayedGame.Play(
        static game =>
        {
            // The test presses the button itself as soon as it is ready, instead of letting the
            // Pupil follow the lesson to its end. The log is then searched, because a page that
            // broke off might otherwise go unnoticed when the later lessons succeed.
            new Pupil(game).LearnUntil(() => game.See<CityCapturedCongratsController>() is { MoveIn.Scale: > 1 }, 300, "the city is taken");
            game.Run(0.1);
            game.Click(game.See<CityCapturedCongratsController>()!.MoveIn);
            game.Run(3);
            Assert.DoesNotContain(game.Game.Systems.Log.Recent, static line => line.Text.Contains("broke off", StringComparison.Ordinal));
            TakeFirstCity(game);
        },
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            player.State.TutorialPages =
            [
                .. player.State.TutorialPages,
                .. KnownPages.All.Where(static page => page.PageId is "campaign" or "spin_until_campaign"),
            ];
            // The city falls to the third hit: "campaign" leaves one and "campaign1" two. With two
            // hits already booked and "campaign" counted as learned, the siege of "campaign1" is
            // the one that takes it.
            player.State.Campaign.Change(0, new CityRecord(CityState.Enemy, Hits: 2, player.Call.NowMilliseconds));
        });

    [Fact]
    public void Who_takes_his_first_city_before_a_lesson_can_begin_is_told_of_it_later() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("campaign1", 300);
            game.Until(() => game.Stage.Scene is MainScene, what: "he is at home");
            new Pupil(game).LearnUntil(
                () => game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true },
                300, "he sees the map again");
            // The city is clicked as soon as the map is ready, with no step between, so that the
            // siege starts ahead of the lesson. It already has two hits from "campaign" and
            // "campaign1", so this one takes it, and TakeFirstCity then expects the missed lesson
            // to be told afterwards.
            game.Click(game.Container.Resolve<ICampaignController>().Cities[0]);
            TakeFirstCity(game);
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void Who_takes_a_city_before_the_lesson_about_riots_begins_can_move_in() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, 300, "he sees the map");
            game.Click(game.Container.Resolve<ICampaignController>().Cities[1]);
            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "he leaves for his new village");
        },
        newcomer: static player =>
        {
            // Pages without "riot" in their id count as learned, so riots are the only lesson
            // left. The first city is in resistance, which gives that lesson its cause, and the
            // second needs one more hit, so the click in the script takes it.
            var state = player.State;
            state.TutorialPages = [.. KnownPages.All.Where(static page => !page.PageId.Contains("riot", StringComparison.Ordinal))];
            state.Village = new(1, [.. Enumerable.Repeat(new BuildingState(5), 5)]);
            state.Campaign.Change(0, new CityRecord(CityState.Resistance));
            state.Campaign.Change(1, new CityRecord(CityState.Enemy, Hits: 2, player.Call.NowMilliseconds));
        });

    [Fact]
    public void Whose_first_city_was_celebrated_too_soon_hears_of_it_again_when_he_has_it() => PlayedGame.Play(
        TakeFirstCity,
        newcomer: static player =>
        {
            Course.Named("campaign").Prepare(player);
            // The lessons about taking a city are recorded although the city isn't his yet. If the
            // old record were enough, LearnUntil would return at once and TakeFirstCity would find
            // no collected taxes.
            player.State.TutorialPages = [.. KnownPages.All.Where(static page => !page.PageId.Contains("riot", StringComparison.Ordinal))];
        });

    [Theory]
    [InlineData("campaign2")]
    [InlineData("riot")]
    public void Who_closes_the_game_right_after_a_siege_is_told_of_taxes_and_riots_all_the_same(string page) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(() => tutorials.IsPageCompleteUntil(page, 1), 600, "the siege is won");
            game.StartAgain();
            game.Enter();

            tutorials = game.Game.Container.Resolve<ITutorialManager>();
            new Pupil(game).LearnUntil(
                () =>
                {
                    // Only a visible message counts, since a view that has faded out may still
                    // hold its last words. The closing words on riots must not be shown while a
                    // city is still in resistance, and as part of the condition this is checked
                    // all the way through.
                    bool isPeace = game.See<LessonView>()?.MessageView is { Alpha: > 0, Message: var words }
                        && words == Texts.TutorialRiotEndText;
                    Assert.False(isPeace
                        && game.Container.Resolve<CampaignModel>().Cities.Any(static city => city.State == CityState.Resistance));
                    return tutorials.IsPageFinished("riot") && tutorials.IsPageFinished("campaign2");
                },
                300,
                "both are told");
            // Exactly one call: a lesson cut short must not lose the taxes, and one told again
            // must not collect them twice.
            Assert.Equal(1, game.Network.Count("collectTaxes"));
        },
        newcomer: Course.Named("campaign").Prepare);

    [Fact]
    public void Whose_village_is_hit_before_his_second_siege_comes_home_to_repair_it() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil("campaign", 900);
            pupil.LearnUntil(() => game.See<LessonView>()?.Pointed is CityView, 900, "he is to besiege a city again");
            // The house breaks while the hand already points to the city, so the lesson has to
            // give up a siege it has begun to teach and let the player go home.
            game.Change(static player =>
                player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));

            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "he is home");
        },
        Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign")]
    [InlineData("campaign1")]
    public void A_siege_that_the_server_refuses_is_taught_again(string page) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Pupil pupil = new(game);
            pupil.LearnUntil(() => tutorials.CurrentPageId == page && game.See<LessonView>()?.Pointed is CityView, 900, "the city is shown");
            game.Change(static player =>
                player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages, IsBroken: true)));
            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "the player is home");
            Assert.False(tutorials.IsPageFinished(page));

            game.Change(static player => player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages)));
            pupil.LearnUntil(page, 900);
            // A first siege leaves one hit and a second leaves two. The same numbers after a
            // refusal show that the refused siege booked nothing and that the repeated one counted
            // once.
            game.Change(player => Assert.Equal(page == "campaign" ? 1 : 2, player.State.Campaign.Cities[0].Hits));
        },
        Course.Named("campaign").Prepare);

    [Theory]
    [InlineData("campaign1")]
    [InlineData("riot")]
    public void An_attack_that_was_made_on_another_computer_keeps_nobody_on_the_map(string page) => PlayedGame.Play(
        game =>
        {
            var tutorials = game.Game.Container.Resolve<ITutorialManager>();
            Pupil pupil = new(game);
            pupil.LearnUntil(() => tutorials.CurrentPageId == page && game.See<LessonView>()?.Pointed is CityView, 900, "the city is shown");
            // The lesson is already pointing at the city when the last attacks disappear from the
            // record. It now asks for something that can't be done, and must let the player leave
            // instead of waiting for it.
            game.Change(static player => player.State.Campaign.Attacks = 0);

            pupil.LearnUntil(() => game.Stage.Scene is MainScene, 60, "the player is home");
        },
        Course.Named("campaign").Prepare);

    [Fact]
    public void Who_pulls_the_map_away_before_the_lesson_begins_is_led_back_to_the_city() => PlayedGame.Play(
        static game =>
        {
            Pupil pupil = new(game);
            pupil.LearnUntil(() => game.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, 300, "he sees the map");
            // Dragging goes on until the lesson appears, so the map is pulled away right up to its
            // beginning. The siege can begin within the time below only if the lesson brings the
            // city back under the hand.
            while (game.See<LessonView>() is null)
            {
                game.Drag(new Vector2(900, 1700), new Vector2(100, 300));
            }

            pupil.LearnUntil(() => game.Container.Resolve<ICampaignController>().IsBusy, 10, "the siege begins");
        },
        Course.Named("campaign").Prepare);

    [Fact]
    public void A_press_that_began_before_a_lesson_doesnt_lead_away_from_it() => PlayedGame.Play(
        static game =>
        {
            new Pupil(game).LearnUntil("campaign", 300);
            game.Until(() => game.See<VillageButton>() is { IsOn: true });
            var way = game.See<VillageButton>()!.Button;
            var finger = way.ToWindow(way.Rectangle.Center);
            // Waits until the button is the first thing hit at this point, because a press on
            // something lying over it would prove nothing.
            game.Until(() => game.Stage.Touches.HitsAt(finger)[0] == way);
            // The handler is attached before the press and lifts the finger at the very change
            // that starts the lesson. The press thus begins on a free button and ends under a
            // lesson, and must not count as a click that leaves the slot machine.
            game.Game.Container.Resolve<ITutorialManager>().TutorialIsActiveChangeEvent += (_, _) => game.Stage.Touches.Release(finger);

            game.Stage.Touches.Press(finger);
            game.Until(() => game.See<LessonView>() is not null);
            game.Run(3);

            Assert.Equal(ChunksSettings.SlotGame, game.Screens.CurrentSectorName);
        },
        newcomer: Course.Named("campaign").Prepare);

    /// <summary>
    /// Expects that the first city is not yet taken and that no taxes have been collected in this
    /// test, since the call count must be exactly one after "campaign2". Level and taxes are
    /// checked before the lesson on riots goes on, so that nothing done there can blur the result.
    /// </summary>
    private static void TakeFirstCity(PlayedGame game)
    {
        new Pupil(game).LearnUntil("campaign2", 600);
        Assert.Equal((1, 1), (game.Container.Resolve<VillageModel>().Level, game.Network.Count("collectTaxes")));
        new Pupil(game).LearnUntil("riot", 300);
    }
}
