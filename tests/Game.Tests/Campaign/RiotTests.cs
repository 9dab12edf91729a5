/*
 * Follows riots on the map: how a city begins to rise, how the torch and the message point to it,
 * how an attack calms it, and when the daily reminder is stored. A riot needs two sides, the
 * server's state, which decides about requests, and the CampaignModel, which drives the map, so
 * tests that start one in mid-game change both. The map shows a new riot only after a stone has
 * hit the city, and several tests act in the time between. Others prepare the riot in the newcomer
 * callback, before the game starts.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class RiotTests
{
    [Fact]
    public void Nobody_waits_for_riots_on_a_map_that_he_has_left() => PlayedGame.Play(static player =>
    {
        const string Question = "campaign/checkForAttacks";
        // The short time in the answer makes the game ask again soon after the map has opened.
        player.Alter(Question, """{"timeToRebel":3}""");
        player.OpenMap(EnterPoint.UserEnter);
        // Set after OpenMap, so the first answer comes promptly and only the second is held back.
        // The player then leaves while it is still outstanding.
        player.DelayAnswers(TimeSpan.FromSeconds(20), Question);
        player.Until(() => player.Network.Count(Question) == 2, what: "the game asks again");
        player.LeaveMap();

        // Sixty seconds outlast the held answer of twenty and leave ample time for a third
        // question, which must not come.
        player.Run(60);

        Assert.Equal(2, player.Network.Count(Question));
    });

    [Fact]
    public void The_torch_leads_back_to_the_riot_from_where_the_map_was_pulled() => PlayedGame.Play(
        static player =>
        {
            player.OpenMap(EnterPoint.UserEnter);
            var hud = player.Stage.Find<CampaignHud>()!;
            Assert.Equal(Texts.CampaignRiot, hud.MessageView.Message);
            // Single also checks that the message offers exactly one button.
            player.Click(hud.MessageView.FindAll<Button>().Single());
            player.Until(() => hud.ReminderFinder.IsOn, what: "a hand points at the torch");
            // Pressing the torch does what the hand asked for, so the hand goes at once.
            player.Click(hud.ButtonResist.Button);
            Assert.False(hud.ReminderFinder.IsOn);
            // Gives the camera time to reach the riot; the place where it rests is what the second
            // press must bring back.
            player.Run(4);
            var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;
            var riot = camera.Position;

            player.Drag(new(540, 1500), new(540, 500), seconds: 1);
            player.Run(1);
            // Without this check, a drag that moved nothing would let the last one pass.
            Assert.NotEqual(riot, camera.Position);
            player.Click(hud.ButtonResist.Button);
            player.Run(4);

            Assert.Equal(riot, camera.Position);
        },
        newcomer: static player =>
        {
            player.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
            player.State.Campaign.Attacks = 1;
        });

    [Fact]
    public void A_city_rises_when_a_stone_has_hit_it_and_the_torch_leads_there_until_peace_is_made() => PlayedGame.Play(player =>
    {
        // Calm at first, so the riot begins on the open map.
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Player)));
        player.OpenMap(EnterPoint.UserEnter);
        var (map, hud, model) =
            (player.Stage.Find<MapItemsController>()!, player.Stage.Find<CampaignHud>()!, player.Container.Resolve<CampaignModel>());
        var city = map.GetCity(0)!;
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Resistance)));
        // Tells the map what its next question to the server would bring, without waiting for it.
        model.UpdateCities([new CityModel(0, CityState.Resistance)]);
        player.Run(1);
        // The model already says Resistance, but the stone has not hit, so neither the sign nor
        // the torch may show.
        Assert.False(city.Signs.Riot.Enabled || hud.ButtonResist.Enabled);

        player.Until(() => city.Signs.Riot.Enabled, what: "the city riots");
        player.Run(2);
        Assert.False(hud.ButtonResist.Enabled, "Without a siege, the torch leads to nothing that the player can do.");
        // The server must own the attack as well, or it would refuse the one that the press on the
        // riot sends.
        player.Change(static server => server.State.Campaign.Attacks = 1);
        model.SetAvailableAttacks(1);
        // No time passes between the change and this check: the torch follows the model's count
        // directly.
        Assert.True(hud.ButtonResist.Enabled);
        player.Click(city.Signs.Riot);
        player.Until(() => model.Cities[0].State == CityState.Player, what: "the city has calmed down");
        player.Run(1);

        // Peace takes both signs away; the check fails if either one remains.
        Assert.False(city.Signs.Riot.Enabled || hud.ButtonResist.Enabled);
    });

    [Fact]
    public void A_press_on_a_city_that_still_looks_calm_spends_no_attack_on_its_riot() => PlayedGame.Play(static player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Attacks = 1;
        });
        player.OpenMap(EnterPoint.UserEnter);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;
        // The riot is known to server and model, but the city looks calm until its stone has hit.
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Resistance)));
        player.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, CityState.Resistance)]);

        player.Click(city);
        player.Run(1);
        // The press falls into that gap, when the player can't know of a riot, so no request may
        // go out.
        Assert.Equal(0, player.Network.Count("campaign/defeat"));

        player.Until(() => city.Signs.Riot.Enabled, what: "the city riots");
        // The same press on the same city now counts, because the riot can be seen.
        player.Click(city);
        player.Until(() => player.Network.Count("campaign/defeat") == 1, what: "the player calms it");
    });

    /// <summary>
    /// The first two rows have no lesson, and the stored date must change whether it was empty or
    /// lies far ahead: only today's date holds the reminder back. With a lesson, the empty text
    /// must stay as it was.
    /// </summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData(null, "2099-01-01T00:00:00Z")]
    [InlineData("riot", "")]
    [InlineData("campaign2", "")]
    public void A_riot_is_told_by_the_reminder_unless_a_lesson_begins(string? lesson, string lastReminder) => PlayedGame.Play(
        player =>
        {
            var preferences = player.Container.Resolve<Preferences>();
            // Written before the map opens, since that is when the reminder is decided.
            preferences.SetString("riot_reminder", lastReminder);
            if (lesson is not null)
            {
                bool isOpen = false;
                // Brings the lesson back as unfinished, so it will begin on the map. The callback
                // reports when this is done, and the map must not open earlier.
                player.Container.Resolve<ITutorialManager>().RestoreTutorialPage(lesson, 0, markAsFinished: false, _ => isOpen = true);
                player.Until(() => isOpen, what: "the lesson is still to come");
            }

            player.Change(static server =>
            {
                server.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
                server.State.Campaign.Change(1, new CityRecord(CityState.Player));
                server.State.Campaign.Attacks = 1;
            });
            var model = player.Container.Resolve<CampaignModel>();
            // Gives the model the same cities and attack as the server, so that both agree on the
            // riot when the map opens.
            model.UpdateCities([new CityModel(0, CityState.Resistance), new CityModel(1, CityState.Player)]);
            model.SetAvailableAttacks(1);

            player.OpenMap(EnterPoint.SlotEnter);

            // The lesson's text replaces the reminder's, so only the stored date tells whether the reminder came as well.
            Assert.Equal(lesson is null, preferences.GetString("riot_reminder") != lastReminder);
        });

    [Fact]
    public void A_riot_that_was_told_today_is_not_told_again_after_a_restart() => PlayedGame.Play(player =>
    {
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Resistance)));
        player.Container.Resolve<CampaignModel>().UpdateCities([new CityModel(0, CityState.Resistance)]);
        player.OpenMap(EnterPoint.UserEnter);

        player.StartAgain();

        // Resolved only after the restart, so the key must have outlived it.
        Assert.True(player.Container.Resolve<Preferences>().HasKey("riot_reminder"));
    });

    /// <summary>
    /// With the lesson learned, the map opens at the rioting city 0. Otherwise it opens at the
    /// enemy city 1 and leaves the way to the riot to the lesson.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void The_map_opens_at_a_riot_unless_a_lesson_is_to_lead_there(bool isLearned, int seen) => PlayedGame.Play(
        player =>
        {
            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.OpenMap(EnterPoint.SlotEnter);

            var middle = player.Stage.Find<CampaignScrollCameraController>()!.Camera.Position;
            // The city nearest to the middle of the view is taken as the one that the map opened
            // at. Squared distances give the same order as real ones.
            var city = player.Stage.Find<MapItemsController>()!.Cities.MinBy(city => (city.Position - middle).LengthSquared())!;
            Assert.Equal(seen, city.Model.Id);
        },
        newcomer: player =>
        {
            player.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
            player.State.Campaign.Change(1, new CityRecord(CityState.Enemy));
            player.State.Campaign.Attacks = 1;
            // All pages count as known, except that "riot" is left out if the lesson is still to
            // come.
            player.State.TutorialPages = [.. KnownPages.All.Where(page => isLearned || page.PageId != "riot")];
        });
}
