using System.Numerics;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Tests.Tuning;
using HoardQuest.Backend.TutorialPages;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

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
            player.Until(() => player.Network.Count("campaign/attack") == siege, what: "the server has booked the hit");
            player.Run(0.2);
            Assert.Equal((CityState.Enemy, 4 - siege), (city.Model.State, city.Model.Health));
            Assert.All(map.Cities.Skip(1), static other => Assert.Equal(CityState.Closed, other.Model.State));
            player.Until(() => !city.IsUnderFire, what: "the stone has landed");
            Assert.True(
                siege == 3 || player.Sees(map.SiegeOf(city), CampaignHud.PlateHeight, CampaignHud.FootHeight),
                "The city and its catapult are in view.");
            Assert.Equal((siege == 3, 3 - siege), (city.Model.State == CityState.Player, siege == 3 ? 0 : city.Model.Health));
            player.Run(0.5);
            Assert.Equal(0, player.Container.Resolve<CampaignModel>().AvailableAttacks);
            Assert.Equal(3 - siege, city.Signs.FindAll<Picture>().Count(static picture => picture.Id == Pictures.CampaignPip));
            if (siege == 3)
            {
                player.Until(() => player.Stage.Find<CityCapturedCongratsController>()!.IsOn, what: "the city is celebrated");
                player.Run(2);
                player.Click(player.Stage.Find<CityCapturedCongratsController>()!.MoveIn);
                player.AwaitScreens();
                break;
            }

            player.LeaveMap();
        }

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
            player.State.Village = VillageState.Empty(2);
            player.State.Campaign.Change(0, new CityRecord(CityState.Player));
            player.State.Campaign.Change(1, new CityRecord(CityState.Player));
        });

    [Fact]
    public void A_hint_over_a_city_goes_when_the_player_attacks_another() => PlayedGame.Play(
        static player =>
        {
            player.FinishVillage();
            player.WinSiege();
            player.OpenMap(EnterPoint.SlotEnter);
            var map = player.Stage.Find<MapItemsController>()!;
            bool IsHinted() => player.Stage.Find<CampaignHud>()!.FindAll<Label>().Any(static label => label.Text == "Yours already!");
            map.GetCity(0)!.Click();
            player.Run(0.1);
            Assert.True(IsHinted());

            map.GetCity(1)!.Click();
            player.Run(0.1);
            Assert.False(IsHinted());
        },
        newcomer: static player =>
        {
            player.State.Campaign.Change(0, new CityRecord(CityState.Player));
            player.State.Campaign.Change(1, new CityRecord(CityState.Enemy));
        });

    [Fact]
    public void A_shield_that_was_on_its_way_when_he_left_is_there_when_he_comes_home() => PlayedGame.Play(static player =>
    {
        player.Spin(SlotType.Defence);
        player.OpenMap(EnterPoint.UserEnter);
        player.LeaveMap();
        player.Until(() => player.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue == 1, what: "he has a shield");
    });

    [Fact]
    public void Nobody_waits_for_riots_on_a_map_that_he_has_left() => PlayedGame.Play(static player =>
    {
        const string Question = "campaign/checkForAttacks";
        player.Alter(Question, """{"timeToRebel":3}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.DelayAnswers(TimeSpan.FromSeconds(20), Question);
        player.Until(() => player.Network.Count(Question) == 2, what: "the game asks again");
        player.LeaveMap();

        player.Run(60);

        Assert.Equal(2, player.Network.Count(Question));
    });

    [Fact]
    public void A_hit_counts_although_older_news_of_the_map_comes_after_it() => PlayedGame.Play(static player =>
    {
        const string Question = "campaign/checkForAttacks";
        player.FinishVillage();
        player.WinSiege();
        player.Alter(Question, """{"timeToRebel":3}""");
        player.OpenMap(EnterPoint.SlotEnter);
        player.DelayAnswers(TimeSpan.FromSeconds(20), Question);
        player.Until(() => player.Network.Count(Question) == 2, what: "the game asks again");
        player.Run(0.1);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;

        player.Click(city);
        player.Run(21);
        player.Until(() => !city.IsUnderFire, what: "the stone has landed");

        Assert.Equal((2, 0), (city.Model.Health, player.Container.Resolve<CampaignModel>().AvailableAttacks));
    });

    [Fact]
    public void News_of_mended_walls_goes_with_a_press_beside_it_but_not_unseen() => PlayedGame.Play(static player =>
    {
        Microsoft.Xna.Framework.Vector2 besideIt = new(540, 60);
        player.Alter("campaign/checkForAttacks", """{"reset":true}""");
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.See<VillageRepairedMessageWindow>() is not null, what: "the player is told");
        var news = player.See<VillageRepairedMessageWindow>()!;

        player.Click(besideIt);
        player.Run(1);
        Assert.True(news.IsActive);

        player.Click(besideIt);
        player.Run(0.5);
        Assert.False(news.Exists);
    });

    [Fact]
    public void A_map_that_is_pulled_while_it_still_zooms_in_doesnt_jump_back() => PlayedGame.Play(static player =>
    {
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;

        player.Drag(new(800, 1200), new(300, 800));
        var pulled = camera.Position;
        player.Run(2);

        Assert.True(camera.Position.X >= pulled.X, $"From {pulled} to {camera.Position}.");
    });

    [Fact]
    public void The_map_stays_where_it_is_behind_the_settings() =>
        AssertMapStaysBehind(
            static player => player.Click(player.See<SettingPanel>()!.Handle),
            static player => player.See<SettingPanel>()!.ToWindow(default));

    [Fact]
    public void The_map_stays_where_it_is_behind_a_window() =>
        AssertMapStaysBehind(static player => new TemplateWindowBuilder().ShowWindow(player.Container.Resolve<IWindowManager>()));

    [Fact]
    public void The_map_stays_where_it_is_while_the_game_waits_for_an_answer() =>
        AssertMapStaysBehind(static player => player.Container.Resolve<LoaderScreenManager>().Lock(ScreenType.WaitLoader));

    [Fact]
    public void The_torch_leads_back_to_the_riot_from_where_the_map_was_pulled() => PlayedGame.Play(
        static player =>
        {
            player.OpenMap(EnterPoint.UserEnter);
            var hud = player.Stage.Find<CampaignHud>()!;
            Assert.Equal(Texts.CampaignRiot, hud.MessageView.Message);
            player.Click(hud.MessageView.FindAll<Button>().Single());
            player.Until(() => hud.ReminderFinder.IsOn, what: "a hand points at the torch");
            player.Click(hud.ButtonResist.Button);
            Assert.False(hud.ReminderFinder.IsOn);
            player.Run(4);
            var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;
            var riot = camera.Position;

            player.Drag(new(540, 1500), new(540, 500), seconds: 1);
            player.Run(1);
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

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(9)]
    public void Every_city_can_be_brought_between_the_buttons(int nearer) => PlayedGame.Play(player =>
    {
        const float PinOverCity = 0.8f * CampaignMap.Unit;
        player.OpenMap(EnterPoint.UserEnter);
        var (map, camera) = (player.Stage.Find<MapItemsController>()!, player.Stage.Find<CampaignScrollCameraController>()!);
        player.Stage.Touches.Move(new(540, 960));
        player.Stage.Touches.Turn(nearer);
        player.Step();

        Assert.All(map.Cities, city =>
        {
            camera.LookAt(city.Position);
            var area = Bounds.FromSize(city.Size, new(0.5f, 0.5f)).Transform(Matrix3x2.CreateTranslation(city.X, city.Y));
            Assert.True(
                player.Sees(new(area.Left, area.Bottom, area.Right, area.Top + PinOverCity), CampaignHud.PlateHeight, foot: 300),
                city.Spot.NameKey);
        });
    });

    [Fact]
    public void Nobody_sets_out_from_a_city_that_the_catapult_aims_at() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var map = player.Stage.Find<MapItemsController>()!;
        player.Stage.Scene!.Container.Create<EnemyUnitsController>(map).Start();
        player.Click(map.GetCity(0)!);

        // The next rival is due after 30 seconds. It would soon meet the first one, and after their fight there would be two again.
        player.Run(35);

        // The player's own, and a rival's that had set out before.
        Assert.Equal(2, player.Stage.FindAll<CatapultController>().Count());
    });

    [Fact]
    public void A_beaten_rival_shrinks_only_when_its_own_stone_has_landed() => PlayedGame.Play(
        static player =>
        {
            player.OpenMap(EnterPoint.UserEnter);
            var map = player.Stage.Find<MapItemsController>()!;
            player.Stage.Scene!.Container.Create<EnemyUnitsController>(map, new RandomForShortFights()).Start();
            player.Run(1.5);
            var rivals = player.Stage.FindAll<CatapultController>().ToArray();
            Assert.Equal(2, rivals.Length);

            player.Until(
                () =>
                {
                    rivals[1].Position = rivals[0].Position + new Microsoft.Xna.Framework.Vector2(1.9f * CampaignMap.Unit, 0);
                    return rivals.All(static rival => !rival.IsMoving);
                },
                what: "they meet");
            player.Until(() => rivals.Any(static rival => rival.Scale < 1), what: "one is beaten");

            Assert.Null(player.Stage.Find<CatapultStoneView>());
        },
        newcomer: static player =>
        {
            player.State.Campaign.Change(0, new CityRecord(CityState.Player));
            player.State.Campaign.Change(1, new CityRecord(CityState.Player));
        });

    [Fact]
    public void The_hearts_of_a_far_city_stay_in_view_while_the_catapult_comes() => PlayedGame.Play(static player =>
    {
        const int FarCity = 4;
        player.Change(static server =>
        {
            for (int number = 0; number <= FarCity; number++)
            {
                server.State.Campaign.Change(number, new CityRecord(number < FarCity ? CityState.Player : CityState.Enemy));
            }
        });
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(FarCity)!;
        player.Click(city);
        player.Run(2);

        Assert.True(city.IsUnderFire);
        for (; city.IsUnderFire; player.Run(0.1))
        {
            Assert.All(
                city.Signs.FindAll<Picture>().Where(static picture => picture.Id == Pictures.CampaignPip),
                static heart => Assert.InRange(heart.ToWindow(new(0, heart.Rectangle.Top)).Y, 0, Stage.Height - CampaignHud.PlateHeight));
        }
    });

    [Fact]
    public void Sieges_that_begin_while_the_view_still_zooms_leave_the_map_in_its_usual_size() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.WinSiege();
        player.Container.Resolve<CampaignStateHolder>().EnterPoint.Value = EnterPoint.SlotEnter;
        player.Container.Resolve<SceneLoader>().Load(CampaignSceneController.SceneName);
        player.Until(() => player.Stage.Scene is CampaignSceneController { Ready.CurrentValue: true }, what: "the map is there");
        var view = player.Stage.Find<CampaignScrollCameraController>()!;
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;
        for (int siege = 1; siege <= 2; siege++)
        {
            player.Run(0.2);
            player.Click(city);
            player.Until(() => player.Network.Count("campaign/attack") == siege, what: "the siege has begun");
            float near = 0;
            player.Until(
                () =>
                {
                    (float before, near) = (near, view.Camera.Zoom);
                    return !city.IsUnderFire && near < before;
                },
                what: "the view steps back");
        }

        player.Run(1);
        float size = float.Lerp(view.MinCameraSize, view.MaxCameraSize, player.Container.Resolve<CampaignModel>().ZoomingPercentage);
        Assert.Equal(Stage.Height / 2 / size, view.Camera.Zoom, 0.001f);
    });

    [Fact]
    public void Whoever_leaves_before_the_stone_lands_finds_his_new_village_all_the_same() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        for (int siege = 1; siege <= 2; siege++)
        {
            player.WinSiege();
            player.Await(player.Rest.Get(new AttackRequest(0)));
        }

        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!.Signs.Attack);
        player.Until(() => player.Container.Resolve<VillageModel>().Level == 1, what: "the server has booked the last hit");
        Assert.False(player.Stage.Find<CityCapturedCongratsController>()!.IsOn);
        player.LeaveMap();

        player.Until(
            () => player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)) is not null,
            what: "the neighbours bring a chest");
        Assert.Equal(CityState.Player, player.Container.Resolve<CampaignModel>().Cities[0].State);
    });

    [Fact]
    public void No_stone_flies_for_an_attack_that_the_server_refuses() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        player.OpenMap(EnterPoint.SlotEnter);
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;

        player.Click(city);
        while (city.IsUnderFire)
        {
            Assert.Null(player.Stage.Find<CatapultStoneView>());
            player.Run(0.1);
        }

        Assert.Equal((3, 0), (city.Model.Health, player.Container.Resolve<CampaignModel>().AvailableAttacks));
        player.LeaveMap();
    });

    [Fact]
    public void Whoever_has_used_his_siege_on_another_computer_may_go_home() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Await(player.Rest.Get(new AttackRequest(0)));
        player.OpenMap(EnterPoint.SlotEnter);

        player.LeaveMap();
    });

    [Fact]
    public void A_city_that_was_taken_on_another_computer_brings_no_second_chest() => PlayedGame.Play(static player =>
    {
        player.Click(TakeCity(player).MoveIn);
        player.AwaitScreens();
        player.Run(2);

        Assert.Equal(1, player.Container.Resolve<VillageModel>().Level);
        Assert.Null(player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)));
    });

    [Fact]
    public void An_album_that_was_opened_on_another_computer_opens_here_with_the_next_siege() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Change(static server => server.State.Cards.Collections[1] = false);
        player.OpenMap(EnterPoint.SlotEnter);
        var album = player.Container.Resolve<ICombinedCollectionsModel>().Collections[1];
        Assert.True(album.IsLocked.Value);

        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);

        player.Until(() => !album.IsLocked.Value, 5, "the album can be filled");
    });

    [Fact]
    public void A_second_after_a_press_the_celebration_gives_way_to_the_map() => PlayedGame.Play(static player =>
    {
        var celebration = TakeCity(player);
        player.Click(celebration);
        player.Run(0.9);
        Assert.True(celebration.IsOn);

        player.Run(0.15);
        Assert.False(celebration.IsOn);
    });

    [Fact]
    public void A_city_rises_when_a_stone_has_hit_it_and_the_torch_leads_there_until_peace_is_made() => PlayedGame.Play(player =>
    {
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Player)));
        player.OpenMap(EnterPoint.UserEnter);
        var (map, hud, model) =
            (player.Stage.Find<MapItemsController>()!, player.Stage.Find<CampaignHud>()!, player.Container.Resolve<CampaignModel>());
        var city = map.GetCity(0)!;
        player.Change(static server => server.State.Campaign.Change(0, new CityRecord(CityState.Resistance)));
        model.UpdateCities([new CityModel(0, CityState.Resistance)]);
        player.Run(1);
        Assert.False(city.Signs.Riot.Enabled || hud.ButtonResist.Enabled);

        player.Until(() => city.Signs.Riot.Enabled, what: "the city riots");
        player.Run(2);
        Assert.False(hud.ButtonResist.Enabled, "Without a siege, the torch leads to nothing that the player can do.");
        player.Change(static server => server.State.Campaign.Attacks = 1);
        model.SetAvailableAttacks(1);
        Assert.True(hud.ButtonResist.Enabled);
        player.Click(city.Signs.Riot);
        player.Until(() => model.Cities[0].State == CityState.Player, what: "the city has calmed down");
        player.Run(1);

        Assert.False(city.Signs.Riot.Enabled || hud.ButtonResist.Enabled);
    });

    [Theory]
    [InlineData(null, "")]
    [InlineData(null, "2099-01-01T00:00:00Z")]
    [InlineData("riot", "")]
    [InlineData("campaign2", "")]
    public void A_riot_is_told_by_the_reminder_unless_a_lesson_begins(string? lesson, string lastReminder) => PlayedGame.Play(
        player =>
        {
            var preferences = player.Container.Resolve<Preferences>();
            preferences.SetString("riot_reminder", lastReminder);
            if (lesson is not null)
            {
                bool isOpen = false;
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

        Assert.True(player.Container.Resolve<Preferences>().HasKey("riot_reminder"));
    });

    [Fact]
    public void The_way_home_names_the_reels_where_the_player_has_been_since_the_start() => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        Assert.Contains(
            player.Stage.Find<CampaignHud>()!.ButtonToMap.FindAll<Picture>(), static picture => picture.Id == Pictures.IconSlots);

        player.LeaveMap();
        Assert.Equal(ChunksSettings.SlotGame, player.Screens.CurrentSectorName);
    });

    [Fact]
    public void A_siege_without_a_city_pays_for_the_trouble() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.Change(static server =>
        {
            for (int city = 0; city < server.State.Campaign.Cities.Count; city++)
            {
                server.State.Campaign.Change(city, new CityRecord(CityState.Player));
            }
        });
        player.Spin(SlotType.Campaign);
        long energy = player.ReadPlayer().energy;

        player.Container.Resolve<IWindowManagerExt>().Show(
            new CampaignCityNotFoundWindow(player.Container.Resolve<CampaignModel>().NoCitiesToAttackSale), player.Container);
        player.Press<CampaignCityNotFoundWindow>();
        player.Until(() => player.See<CampaignCityNotFoundWindow>() is null, what: "the gift is taken");

        Assert.True(player.ReadPlayer().energy > energy);
        Assert.Equal(player.ReadPlayer().energy, player.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
    });

    [Fact]
    public void Who_has_won_a_siege_stays_until_he_has_made_it() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var hud = player.Stage.Find<CampaignHud>()!;

        player.Click(hud.ButtonToMap.Button);
        player.Run(1);

        Assert.True(hud.MessageView.IsOn);
        Assert.Equal(Texts.CampaignAttackMessage, hud.MessageView.Message);

        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);
        player.Run(1);

        Assert.False(hud.MessageView.IsOn);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_unfinished_village_keeps_the_catapult_at_home_and_the_player_free(bool isRuin) => PlayedGame.Play(
        player =>
        {
            if (isRuin)
            {
                player.FinishVillage();
                player.Container.Resolve<VillageModel>().HouseModels[HouseBonus.Statue].SetStatus(HouseStatus.Broken);
            }

            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.OpenMap(EnterPoint.SlotEnter);
            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);
            player.Run(1);

            Assert.Equal(Texts.CampaignUpgradeMessage, player.Stage.Find<CampaignMessageViewController>()!.Message);
            Assert.Equal(0, player.Network.Count("campaign/attack"));
            player.LeaveMap();
        });

    [Fact]
    public void Whose_village_is_hit_while_he_is_on_the_map_hears_why_no_stone_flies() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        player.Change(static server => server.State.Village = server.State.Village.With(
            HouseBonus.Statue, server.State.Village[HouseBonus.Statue] with { IsBroken = true }));

        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);

        player.Until(
            () => player.See<CampaignMessageViewController>()?.Message == Texts.CampaignUpgradeMessage,
            seconds: 15,
            what: "he is sent home");
        Assert.Equal(1, player.Container.Resolve<CampaignModel>().AvailableAttacks);
    });

    [Fact]
    public void A_siege_in_hand_marks_every_enemy_city_and_light_shows_what_an_unfinished_village_can_do() => PlayedGame.Play(player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
            server.State.Campaign.Change(11, new CityRecord(CityState.Enemy));
            server.State.Campaign.Change(12, new CityRecord(CityState.Enemy, Hits: 2, AttackedAt: server.Call.NowMilliseconds));
            server.State.Campaign.Attacks = 1;
        });
        player.OpenMap(EnterPoint.SlotEnter);

        var cities = player.Stage.Find<MapItemsController>()!.Cities;
        Assert.Equal([11, 12], cities.Where(static city => city.Signs.Attack.IsOn).Select(static city => city.Model.Id));
        Assert.Equal(0, Assert.Single(cities, static city => city.IsMarked).Model.Id);
        var seen = cities[12];
        Assert.True(player.Sees(new(seen.X, seen.Y, seen.X, seen.Y), CampaignHud.PlateHeight, CampaignHud.FootHeight));
    });

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void The_map_opens_at_a_riot_unless_a_lesson_is_to_lead_there(bool isLearned, int seen) => PlayedGame.Play(
        player =>
        {
            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.OpenMap(EnterPoint.SlotEnter);

            var middle = player.Stage.Find<CampaignScrollCameraController>()!.Camera.Position;
            var city = player.Stage.Find<MapItemsController>()!.Cities.MinBy(city => (city.Position - middle).LengthSquared())!;
            Assert.Equal(seen, city.Model.Id);
        },
        newcomer: player =>
        {
            player.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
            player.State.Campaign.Change(1, new CityRecord(CityState.Enemy));
            player.State.Campaign.Attacks = 1;
            player.State.TutorialPages = [.. KnownPages.All.Where(page => isLearned || page.PageId != "riot")];
        });

    [Fact]
    public void Taxes_go_into_the_purse_once() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        for (int siege = 0; siege < 3; siege++)
        {
            player.WinSiege();
            player.Await(player.Rest.Get(new AttackRequest(0)));
        }

        player.OpenMap(EnterPoint.UserEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        long before = player.BookedCoins;

        player.Click(hud.CollectAnimation);
        player.Click(hud.CollectAnimation);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");

        Assert.Equal((before + 100_000, before + 100_000), (player.BookedCoins, player.Coins));
        player.Until(() => !hud.CollectAnimation.IsOn, what: "the empty tower has gone");
    });

    [Fact]
    public void What_was_taken_from_the_map_on_another_computer_is_offered_no_more_after_a_press() => PlayedGame.Play(static player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        var (chest, taxes) = (player.Stage.FindAll<CampaignChest>().Single(), player.Stage.Find<CampaignHud>()!.CollectAnimation);
        player.Await(player.Rest.Get(new CollectTaxesRequest()));
        player.Await(player.Rest.Get(new OpenCampaignChestsRequest(chest.Quad)));

        player.Click(taxes);
        player.Until(() => !taxes.IsOn, what: "the empty tower has gone");
        player.Click(chest);
        var stuck = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(stuck);
        player.Run(6.4);
        Assert.True(stuck.Exists);
        player.Run(5);

        Assert.Equal((false, 0, player.BookedCoins), (stuck.Exists, chest.Scale, player.Coins));
    });

    [Fact]
    public void No_chest_lies_in_the_fog() => PlayedGame.Play(static player =>
    {
        player.Alter("getCampaignChests", $$"""{"chests":[{{string.Join(',', Enumerable.Repeat("true", 36))}}]}""");
        player.OpenMap(EnterPoint.UserEnter);

        var firstCity = player.Stage.Find<MapItemsController>()!.Map.Quads.Single(static quad => quad.CityID.Contains(0));
        Assert.Equal(firstCity.QuadID, Assert.Single(player.Stage.FindAll<CampaignChest>()).Quad);
    });

    [Fact]
    public void The_next_chest_comes_in_time_though_the_last_was_opened_on_an_earlier_visit() => PlayedGame.Play(static player =>
    {
        player.Alter("OpenCampaignChest", """{"timeToNext":60}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var reward = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(reward);
        player.Until(() => !reward.Exists, what: "the player has taken what was in it");
        player.LeaveMap();
        player.OpenMap(EnterPoint.UserEnter);
        Assert.All(player.Stage.FindAll<CampaignChest>(), static chest => Assert.Equal(0, chest.Scale));

        player.Run(60);

        Assert.Equal(1, Assert.Single(player.Stage.FindAll<CampaignChest>()).Scale);
    });

    [Fact]
    public void A_chest_opens_although_the_taxes_are_still_on_their_way() => PlayedGame.Play(static player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.Find<CampaignHud>()!.CollectAnimation);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        player.Run(0.5);

        Assert.NotNull(player.Stage.Find<UIRewardDeliverySystem>());
        Assert.NotNull(player.Stage.Find<ChestRewardController>());
    });

    [Fact]
    public void The_way_home_opens_when_the_taxes_are_counted() => PlayedGame.Play(player =>
    {
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.UserEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        long before = player.BookedCoins;

        player.Click(hud.CollectAnimation);
        player.Click(hud.ButtonToMap.Button);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");
        player.Run(3);

        Assert.Equal((before + 100_000, true), (player.Coins, hud.Exists));
        player.LeaveMap();
    });

    [Fact]
    public void Taxes_that_are_taken_during_a_siege_are_gone_after_it() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Change(static server => server.State.Campaign.Taxes = 100_000);
        player.OpenMap(EnterPoint.SlotEnter);
        var (city, hud) = (player.Stage.Find<MapItemsController>()!.GetCity(0)!, player.Stage.Find<CampaignHud>()!);
        player.Click(city);
        player.Until(() => player.Network.Count("campaign/attack") == 1, what: "the server has booked the hit");
        player.Run(0.2);

        player.Click(hud.CollectAnimation);
        player.Until(() => !hud.CollectAnimation.CollectionStart, what: "the coins have arrived");
        Assert.True(city.IsUnderFire);
        player.Until(() => !city.IsUnderFire, what: "the stone has landed");

        Assert.Equal(0, player.Container.Resolve<CampaignModel>().Coins);
    });

    [Fact]
    public void Taxes_that_are_taken_while_a_city_falls_are_told_with_what_it_has_brought() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Player));
            server.State.Campaign.Change(1, new CityRecord(CityState.Enemy, Hits: 2, AttackedAt: server.Call.NowMilliseconds));
            server.State.Campaign.Taxes = 100_000;
        });
        player.OpenMap(EnterPoint.SlotEnter);
        var hud = player.Stage.Find<CampaignHud>()!;
        long before = player.BookedCoins;
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(1)!);
        player.Until(() => player.Network.Count("campaign/attack") == 1, what: "the server has booked the hit");
        player.Run(0.2);

        player.Click(hud.CollectAnimation);
        player.Until(() => hud.Find<SumPlate>() is not null, what: "the coins have arrived");

        Assert.Equal($"{player.BookedCoins - before}", hud.Find<SumPlate>()!.Find<GlyphNumber>()!.Text);
    });

    [Fact]
    public void Who_leaves_the_map_before_its_chests_have_come_isnt_held_up() => PlayedGame.Play(static player =>
    {
        player.DelayAnswers(TimeSpan.FromSeconds(20), to: "getCampaignChests");
        player.OpenMap(EnterPoint.UserEnter);
        player.LeaveMap();
        player.Run(20);

        Assert.Empty(player.Game.Problems);
    });

    [Fact]
    public void A_chest_of_cards_opens_though_its_finder_has_left_the_map_meanwhile()
    {
        using ChangedTuning tuning = new();
        tuning.Change("server", "campaign/mapChests", """[{"reward": "Chest2", "weight": 1, "min": 1, "max": 1}]""");
        PlayedGame.Play(
            static player =>
            {
                player.DelayAnswers(TimeSpan.FromSeconds(5), to: "OpenCampaignChest");
                player.OpenMap(EnterPoint.UserEnter);
                player.Click(player.Stage.FindAll<CampaignChest>().First());
                player.LeaveMap();

                player.WaitFor<ChestWindow>();
            },
            static player => player.State.Village = VillageState.Empty(3),
            server: options => options with { TuningFolder = tuning.Folder });
    }

    [Fact]
    public void The_coins_of_a_chest_are_reported_though_its_finder_has_left_the_map_meanwhile() => PlayedGame.Play(static player =>
    {
        TestAnalytics reports = new();
        player.Game.Container.Rebind<IAnalyticsController>(reports);
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.DelayAnswers(TimeSpan.FromSeconds(5), to: "OpenCampaignChest");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().First());
        player.LeaveMap();

        player.Until(
            () => reports.Events.Exists(static told => told.StartsWith("CoinsChanged 12000", StringComparison.Ordinal)), 10, "it is reported");
    });

    [Fact]
    public void A_chest_gives_its_coins_away_and_then_their_sum_rises_in_its_place() => PlayedGame.Play(static player =>
    {
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var chest = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(chest);
        player.Run(0.5);
        Assert.Equal(2, player.Stage.Find<UIRewardDeliverySystem>()!.FindAll<Picture>().Count());

        player.Run(2.7);
        var sum = chest.Find<SumPlate>()!;
        Assert.Equal(0, sum.Scale);
        player.Run(0.7);
        Assert.Equal(1, sum.Scale);
        player.Run(2.5);
        Assert.True(chest.Exists);
        player.Run(0.2);
        Assert.False(chest.Exists);
    });

    [Fact]
    public void Further_presses_bring_on_the_sum_of_a_chest_and_then_the_map() => PlayedGame.Play(static player =>
    {
        player.Alter("OpenCampaignChest", """{"timeToNext":60,"reward":{"count":12000,"reward":0}}""");
        player.OpenMap(EnterPoint.UserEnter);
        player.Click(player.Stage.FindAll<CampaignChest>().Single());
        var chest = player.WaitFor<ChestRewardController>();
        player.Run(1);
        player.Click(chest);
        player.Click(chest);
        player.Run(1);
        Assert.Equal(0, chest.Find<SumPlate>()!.Scale);

        player.Click(chest);
        player.Run(0.6);
        Assert.Equal(1, chest.Find<SumPlate>()!.Scale);

        player.Click(chest);
        player.Run(0.4);
        Assert.False(chest.Exists);
    });

    [Fact]
    public void The_map_leads_to_a_city_although_it_still_runs_on_from_a_flick() => PlayedGame.Play(static player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        var camera = player.Stage.Find<CampaignScrollCameraController>()!;
        camera.LookAt(default);
        var touches = player.Stage.Touches;
        touches.Press(new(800, 1000));
        player.Step();
        touches.Move(new(740, 1000));
        player.Step();
        touches.Release(new(740, 1000));
        player.Run(0.1);
        Assert.True(camera.IsScrolling);

        Microsoft.Xna.Framework.Vector2 city = new(-10 * CampaignMap.Unit, 0);
        camera.GlideTo(city);
        player.Run(3.1);

        Assert.Equal(city, camera.Camera.Position);
    });

    [Fact]
    public void A_chest_shows_what_the_server_has_booked() => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        var chest = player.Stage.FindAll<CampaignChest>().Single();
        long coins = player.Coins;

        player.Click(chest);
        player.Until(() => player.Stage.Find<ChestRewardController>() is not null, what: "the chest is here");
        player.Run(1);
        player.Click(player.Stage.Find<ChestRewardController>()!);
        player.Until(() => player.Stage.Find<ChestRewardController>() is null, what: "the reward has gone");

        Assert.Equal(player.BookedCoins, player.Coins);
        Assert.True(player.Coins >= coins);
        Assert.Equal(0, chest.Scale);
    });

    private static CityCapturedCongratsController TakeCity(PlayedGame player)
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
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

    private static void AssertMapStaysBehind(
        Action<PlayedGame> cover, Func<PlayedGame, Microsoft.Xna.Framework.Vector2>? at = null) => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        player.Run(2);
        cover(player);
        player.Run(1);
        var camera = player.Stage.Find<CampaignScrollCameraController>()!.Camera;
        var before = (camera.Position, camera.Zoom);

        var from = at?.Invoke(player) ?? new(800, 1400);
        player.Stage.Touches.Move(from);
        player.Stage.Touches.Turn(2);
        player.Step();
        player.Drag(from, new(from.X, from.Y - 400), seconds: 1);
        player.Run(1);

        Assert.Equal(before, (camera.Position, camera.Zoom));
    });

    private sealed class RandomForShortFights() : Random(1)
    {
        public override float NextSingle() => 0;
    }
}
