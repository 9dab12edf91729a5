/*
 * Plays the campaign from end to end: sieges that take the first city, the ways to and from the
 * map, and what happens when the player leaves early or the server already knows more than the
 * client. Each test runs inside PlayedGame.Play, acts through clicks and server calls, and waits
 * with Until or Run before it looks at the models and nodes. The steps shared with other tests
 * come from CampaignSteps, and TakeCity sets up a city that was captured elsewhere. A newcomer
 * callback fills the server's state before the game begins.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class CampaignTests
{
    [Fact]
    public void Three_sieges_take_the_city_and_lead_to_a_new_village() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        for (int siege = 1; siege <= 3; siege++)
        {
            player.WinSiege();
            player.OpenMap(EnterPoint.SlotEnter);
            var map = player.Stage.Find<MapItemsController>()!;
            var city = map.GetCity(0)!;
            player.Click(city);
            // The request count grows by one with each siege, which also proves that a click sends
            // one attack only.
            player.Until(() => player.Network.Count("campaign/attack") == siege, what: "the server has booked the hit");
            player.Run(0.2);
            // The hit is booked but the stone is still in the air, so the model must show the
            // health from before it: 3, 2 and 1 in the three sieges.
            Assert.Equal((CityState.Enemy, 4 - siege), (city.Model.State, city.Model.Health));
            Assert.All(map.Cities.Skip(1), static other => Assert.Equal(CityState.Closed, other.Model.State));
            player.Until(() => !city.IsUnderFire, what: "the stone has landed");
            // The third hit ends in the celebration, so the view is checked for the first two
            // sieges only.
            Assert.True(
                siege == 3 || player.Sees(map.SiegeOf(city), CampaignHud.PlateHeight, CampaignHud.FootHeight),
                "The city and its catapult are in view.");
            // Now that the stone has landed the hit shows: health 2, then 1, then the city is the
            // player's. In the third siege both healths are put at 0, so only the state counts.
            Assert.Equal((siege == 3, 3 - siege), (city.Model.State == CityState.Player, siege == 3 ? 0 : city.Model.Health));
            player.Run(0.5);
            Assert.Equal(0, player.Container.Resolve<CampaignModel>().AvailableAttacks);
            // One pip is left for each point of health: 2, 1 and 0.
            Assert.Equal(3 - siege, city.Signs.FindAll<Picture>().Count(static picture => picture.Id == Pictures.CampaignPip));
            if (siege == 3)
            {
                player.Until(() => player.Stage.Find<CityCapturedCongratsController>()!.IsOn, what: "the city is celebrated");
                player.Run(2);
                player.Click(player.Stage.Find<CityCapturedCongratsController>()!.MoveIn);
                player.AwaitScreens();
                // MoveIn has already led off the map, so LeaveMap below would find no button to
                // press.
                break;
            }

            player.LeaveMap();
        }

        // Taking city 0 raises the village from level 0 to 1, and its houses begin again at stage
        // 0.
        Assert.Equal(1, player.Container.Resolve<VillageModel>().Level);
        Assert.All(player.Container.Resolve<VillageModel>().HouseModels.Values, house => Assert.Equal(0, house.Stage.CurrentValue));
        Assert.Equal(ChunksSettings.PlayerVillage, player.Screens.CurrentSectorName);
        player.Until(
            () => player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)) is not null,
            what: "the neighbours bring a chest");
    });

    [Fact]
    public void The_way_to_the_map_begins_at_the_button_in_the_village() => PlayedGame.Play(
        static player =>
        {
            player.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            player.Run(2);
            player.Click(player.Stage.Find<VillageBuildingUIView>()!.GoToCampaignButton.Button);
            player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        },
        newcomer: static player =>
        {
            // Level 2 goes with two captured cities, as one captured city goes with level 1 in the
            // tests above and below.
            player.State.Village = VillageState.Empty(2);
            player.State.Campaign.Change(0, new CityRecord(CityState.Player));
            player.State.Campaign.Change(1, new CityRecord(CityState.Player));
        });

    [Fact]
    public void A_shield_that_was_on_its_way_when_he_left_is_there_when_he_comes_home() => PlayedGame.Play(static player =>
    {
        // Nothing waits for the shield after the spin, so it is still under way when the map
        // opens. The last line waits for the count to become 1 back home.
        player.Spin(SlotType.Defence);
        player.OpenMap(EnterPoint.UserEnter);
        player.LeaveMap();
        player.Until(() => player.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue == 1, what: "he has a shield");
    });

    [Fact]
    public void News_of_mended_walls_goes_with_a_press_beside_it_but_not_unseen() => PlayedGame.Play(static player =>
    {
        Microsoft.Xna.Framework.Vector2 besideIt = new(540, 60);
        // The altered answer makes the map report repaired walls without any damage having to be
        // arranged first.
        player.Alter("campaign/checkForAttacks", """{"reset":true}""");
        // The map is opened by hand, because OpenMap would let two more seconds pass and the first
        // press has to come just as the window appears.
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.See<VillageRepairedMessageWindow>() is not null, what: "the player is told");
        var news = player.See<VillageRepairedMessageWindow>()!;

        // This press comes too soon for the player to have read the news, so the window must stay.
        // The same press one second later closes it.
        player.Click(besideIt);
        player.Run(1);
        Assert.True(news.IsActive);

        player.Click(besideIt);
        player.Run(0.5);
        Assert.False(news.Exists);
    });

    [Fact]
    public void Whoever_leaves_before_the_stone_lands_finds_his_new_village_all_the_same() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        for (int siege = 1; siege <= 2; siege++)
        {
            player.WinSiege();
            // Sent without the map, these two attacks leave the city one hit from its fall, so the
            // press below is the deciding one.
            player.Await(player.Rest.Get(new AttackRequest(0)));
        }

        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!.Signs.Attack);
        // The level rises as soon as the server's answer is in, before the stone lands. Leaving at
        // this moment skips the celebration, and the chest must come without it.
        player.Until(() => player.Container.Resolve<VillageModel>().Level == 1, what: "the server has booked the last hit");
        Assert.False(player.Stage.Find<CityCapturedCongratsController>()!.IsOn);
        player.LeaveMap();

        player.Until(
            () => player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)) is not null,
            what: "the neighbours bring a chest");
        Assert.Equal(CityState.Player, player.Container.Resolve<CampaignModel>().Cities[0].State);
    });

    [Fact]
    public void A_city_that_was_taken_on_another_computer_brings_no_second_chest() => PlayedGame.Play(static player =>
    {
        player.Click(TakeCity(player).MoveIn);
        player.AwaitScreens();
        player.Run(2);

        // The new village is there, but as the server had already moved the player into it, no
        // chest may follow.
        Assert.Equal(1, player.Container.Resolve<VillageModel>().Level);
        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)));
    });

    [Fact]
    public void A_second_after_a_press_the_celebration_gives_way_to_the_map() => PlayedGame.Play(static player =>
    {
        // TakeCity returns two seconds after the celebration began, so the press is the first
        // thing that can end it.
        var celebration = TakeCity(player);
        player.Click(celebration);
        // The two checks lie on either side of one second: still on after 0.9, gone after 1.05.
        player.Run(0.9);
        Assert.True(celebration.IsOn);

        player.Run(0.15);
        Assert.False(celebration.IsOn);
    });

    [Fact]
    public void The_way_home_names_the_reels_where_the_player_has_been_since_the_start() => PlayedGame.Play(player =>
    {
        // The player has not been to the village since the start, so the button shows the reels,
        // and pressing it must lead to the same place that its picture names.
        player.OpenMap(EnterPoint.UserEnter);
        Assert.Contains(
            player.Stage.Find<CampaignHud>()!.ButtonToMap.FindAll<Picture>(), static picture => picture.Id == Pictures.IconSlots);

        player.LeaveMap();
        Assert.Equal(ChunksSettings.SlotGame, player.Screens.CurrentSectorName);
    });

    /// <summary>
    /// Has the player attack a city that the server already counts as his, and returns the
    /// celebration once it has been on for two seconds. The caller decides how to end it.
    /// </summary>
    private static CityCapturedCongratsController TakeCity(PlayedGame player)
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        // This must come after OpenMap: the map has by then drawn city 0 as an enemy, so its
        // attack sign can still be pressed. City and village level change together, as they would
        // after a real capture.
        player.Change(static server =>
        {
            server.State.Village = VillageState.Empty(1);
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
        });
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!.Signs.Attack);
        var celebration = player.Stage.Find<CityCapturedCongratsController>()!;
        player.Until(() => celebration.IsOn, what: "the player hears that the city is taken");
        player.Run(2);
        return celebration;
    }
}
