/*
 * Tests sieges at their edges: late or older answers, attacks that the server refuses, a village
 * that isn't fit for war, a campaign with no city left, and the rivals' own fights. Most tests
 * finish the village and win a siege first, because the map lets a stone fly only when both are in
 * order. The server's state and the local models are often set apart on purpose, through Change on
 * one side and SetAvailableAttacks or a direct request on the other, and the test then checks
 * which of them wins. Rivals appear here only where a test starts an EnemyUnitsController itself.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Campaign;

public sealed class SiegeTests
{
    [Fact]
    public void A_hint_over_a_city_goes_when_the_player_attacks_another() => PlayedGame.Play(
        static player =>
        {
            player.FinishVillage();
            player.WinSiege();
            player.OpenMap(EnterPoint.SlotEnter);
            var map = player.Stage.Find<MapItemsController>()!;
            bool IsHinted() => player.Stage.Find<CampaignHud>()!.FindAll<Label>().Any(static label => label.Text == "Yours already!");
            // Click is called on the city itself and not through a touch, so it needn't be in
            // view.
            map.GetCity(0)!.Click();
            player.Run(0.1);
            Assert.True(IsHinted());

            // City 1 is an enemy, so this starts a siege, which must clear the hint of city 0
            // straight away.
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
    public void A_hit_counts_although_older_news_of_the_map_comes_after_it() => PlayedGame.Play(static player =>
    {
        const string Question = "campaign/checkForAttacks";
        player.FinishVillage();
        player.WinSiege();
        // Makes the game ask for news again soon after the map has opened.
        player.Alter(Question, """{"timeToRebel":3}""");
        player.OpenMap(EnterPoint.SlotEnter);
        // The second question is asked before the attack but answered twenty seconds later, so its
        // answer still tells of the city before the hit.
        player.DelayAnswers(TimeSpan.FromSeconds(20), Question);
        player.Until(() => player.Network.Count(Question) == 2, what: "the game asks again");
        player.Run(0.1);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;

        player.Click(city);
        // Longer than the delay, so the old news has come in by the end.
        player.Run(21);
        player.Until(() => !city.IsUnderFire, what: "the stone has landed");

        // One hit from 3 leaves 2, and the only siege is spent. Had the old news won, it would
        // read 3 and 1.
        Assert.Equal((2, 0), (city.Model.Health, player.Container.Resolve<CampaignModel>().AvailableAttacks));
    });

    [Fact]
    public void Nobody_sets_out_from_a_city_that_the_catapult_aims_at() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var map = player.Stage.Find<MapItemsController>()!;
        // The controller is created from the scene's container and started by hand, so the first
        // rival sets out before the player attacks.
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
            // With this random source the draws that use NextSingle give 0, which keeps the fight
            // short.
            player.Stage.Scene!.Container.Create<EnemyUnitsController>(map, new RandomForShortFights()).Start();
            player.Run(1.5);
            var rivals = player.Stage.FindAll<CatapultController>().ToArray();
            Assert.Equal(2, rivals.Length);

            player.Until(
                () =>
                {
                    // Set anew at each look, this holds the second rival 1.9 units beside the
                    // first until both have stopped to fight, however their roads run.
                    rivals[1].Position = rivals[0].Position + new Microsoft.Xna.Framework.Vector2(1.9f * CampaignMap.Unit, 0);
                    return rivals.All(static rival => !rival.IsMoving);
                },
                what: "they meet");
            // A scale below 1 is the first sign that a rival is beaten.
            player.Until(() => rivals.Any(static rival => rival.Scale < 1), what: "one is beaten");

            // Looked at in the very moment when the shrinking begins: no stone may still be in the
            // air.
            Assert.Null(player.Stage.Find<CatapultStoneView>());
        },
        newcomer: static player =>
        {
            // Both cities belong to the player before the game starts.
            player.State.Campaign.Change(0, new CityRecord(CityState.Player));
            player.State.Campaign.Change(1, new CityRecord(CityState.Player));
        });

    [Fact]
    public void No_stone_flies_for_an_attack_that_the_server_refuses() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        // Only the local count is raised. The server knows of no siege and will refuse the attack.
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        player.OpenMap(EnterPoint.SlotEnter);
        // Set once more, since the server's news on opening the map can replace the count.
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        var city = player.Stage.Find<MapItemsController>()!.GetCity(0)!;

        player.Click(city);
        // The city is under fire until the refusal is in, and at no look in between may a stone be
        // seen.
        while (city.IsUnderFire)
        {
            Assert.Null(player.Stage.Find<CatapultStoneView>());
            player.Run(0.1);
        }

        // The city keeps its full health of 3, and the count falls back to the server's 0.
        Assert.Equal((3, 0), (city.Model.Health, player.Container.Resolve<CampaignModel>().AvailableAttacks));
        // With no siege left, nothing holds the player on the map.
        player.LeaveMap();
    });

    [Fact]
    public void Whoever_has_used_his_siege_on_another_computer_may_go_home() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        // Uses up the siege on the server only; the local count still says 1 until the map opens
        // and asks.
        player.Await(player.Rest.Get(new AttackRequest(0)));
        player.OpenMap(EnterPoint.SlotEnter);

        // This step is the test: it waits for the screens, so it can't finish if the map still
        // holds the player back for a siege.
        player.LeaveMap();
    });

    [Fact]
    public void An_album_that_was_opened_on_another_computer_opens_here_with_the_next_siege() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        // Changed on the server alone, so the client still takes the album for locked even after
        // the map has opened.
        player.Change(static server => server.State.Cards.Collections[1] = false);
        player.OpenMap(EnterPoint.SlotEnter);
        var album = player.Container.Resolve<ICombinedCollectionsModel>().Collections[1];
        Assert.True(album.IsLocked.Value);

        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);

        // The answer to the attack brings the news of the album.
        player.Until(() => !album.IsLocked.Value, 5, "the album can be filled");
    });

    [Fact]
    public void A_siege_without_a_city_pays_for_the_trouble() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.Change(static server =>
        {
            // With all cities captured, the spin below wins a siege that has no target.
            for (int city = 0; city < server.State.Campaign.Cities.Count; city++)
            {
                server.State.Campaign.Change(city, new CityRecord(CityState.Player));
            }
        });
        player.Spin(SlotType.Campaign);
        // Read after the spin, so that its cost or gain doesn't count towards the gift.
        long energy = player.ReadPlayer().energy;

        // Shown by hand with the sale that the model holds once the spin is done.
        player.Container.Resolve<IWindowManagerExt>().Show(
            new CampaignCityNotFoundWindow(player.Container.Resolve<CampaignModel>().NoCitiesToAttackSale), player.Container);
        player.Press<CampaignCityNotFoundWindow>();
        player.Until(() => player.See<CampaignCityNotFoundWindow>() is null, what: "the gift is taken");

        Assert.True(player.ReadPlayer().energy > energy);
        // The gift must reach the player's record and the model that the screens read, with the
        // same amount.
        Assert.Equal(player.ReadPlayer().energy, player.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue);
    });

    [Fact]
    public void Who_has_won_a_siege_stays_until_he_has_made_it() => PlayedGame.Play(player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        var hud = player.Stage.Find<CampaignHud>()!;

        // LeaveMap isn't used, because it would wait for screens that must not change here.
        player.Click(hud.ButtonToMap.Button);
        player.Run(1);

        Assert.True(hud.MessageView.IsOn);
        Assert.Equal(Texts.CampaignAttackMessage, hud.MessageView.Message);

        // Making the siege is what the message asked for, so it goes away.
        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);
        player.Run(1);

        Assert.False(hud.MessageView.IsOn);
    });

    /// <summary>
    /// False leaves the village as the game starts it; true finishes it and then breaks one house.
    /// Both must lead to the same message.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_unfinished_village_keeps_the_catapult_at_home_and_the_player_free(bool isRuin) => PlayedGame.Play(
        player =>
        {
            if (isRuin)
            {
                player.FinishVillage();
                // Broken in the local model only, which is enough because the client checks its
                // village before it sends an attack.
                player.Container.Resolve<VillageModel>().HouseModels[HouseBonus.Statue].SetStatus(HouseStatus.Broken);
            }

            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.OpenMap(EnterPoint.SlotEnter);
            // Repeated after OpenMap, as the server's news may have reset the count to its own.
            player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
            player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);
            player.Run(1);

            Assert.Equal(Texts.CampaignUpgradeMessage, player.Stage.Find<CampaignMessageViewController>()!.Message);
            Assert.Equal(0, player.Network.Count("campaign/attack"));
            // Although a siege is in hand, the player may go, since he can't use it before the
            // village is mended.
            player.LeaveMap();
        });

    [Fact]
    public void Whose_village_is_hit_while_he_is_on_the_map_hears_why_no_stone_flies() => PlayedGame.Play(static player =>
    {
        player.FinishVillage();
        player.WinSiege();
        player.OpenMap(EnterPoint.SlotEnter);
        // Only the server learns of the broken statue. The local village still looks whole, so it
        // is the server that has to turn the attack down.
        player.Change(static server => server.State.Village = server.State.Village.With(
            HouseBonus.Statue, server.State.Village[HouseBonus.Statue] with { IsBroken = true }));

        player.Click(player.Stage.Find<MapItemsController>()!.GetCity(0)!);

        // Allows up to fifteen seconds, as the message depends on the server's answer.
        player.Until(
            () => player.See<CampaignMessageViewController>()?.Message == Texts.CampaignUpgradeMessage,
            seconds: 15,
            what: "he is sent home");
        // The refused siege isn't lost and can be made once the house is mended.
        Assert.Equal(1, player.Container.Resolve<CampaignModel>().AvailableAttacks);
    });

    [Fact]
    public void A_siege_in_hand_marks_every_enemy_city_and_light_shows_what_an_unfinished_village_can_do() => PlayedGame.Play(player =>
    {
        // FinishVillage is left out on purpose. City 0 riots, 11 and 12 are enemies, and 12 has
        // already taken two hits.
        player.Change(static server =>
        {
            server.State.Campaign.Change(0, new CityRecord(CityState.Resistance));
            server.State.Campaign.Change(11, new CityRecord(CityState.Enemy));
            server.State.Campaign.Change(12, new CityRecord(CityState.Enemy, Hits: 2, AttackedAt: server.Call.NowMilliseconds));
            server.State.Campaign.Attacks = 1;
        });
        player.OpenMap(EnterPoint.SlotEnter);

        var cities = player.Stage.Find<MapItemsController>()!.Cities;
        // The attack signs stand over both enemies but not over the riot, although the village
        // isn't finished.
        Assert.Equal([11, 12], cities.Where(static city => city.Signs.Attack.IsOn).Select(static city => city.Model.Id));
        // Single checks that one city alone is marked, the riot, which can be calmed without a
        // finished village.
        Assert.Equal(0, Assert.Single(cities, static city => city.IsMarked).Model.Id);
        var seen = cities[12];
        // The area has no width or height, so this asks only whether the middle of city 12 is in
        // view when the map opens.
        Assert.True(player.Sees(new(seen.X, seen.Y, seen.X, seen.Y), CampaignHud.PlateHeight, CampaignHud.FootHeight));
    });

    /// <summary>
    /// NextSingle gives 0, while the other draws follow the fixed seed, so the fight runs the same
    /// each time.
    /// </summary>
    private sealed class RandomForShortFights() : Random(1)
    {
        public override float NextSingle() => 0;
    }
}
