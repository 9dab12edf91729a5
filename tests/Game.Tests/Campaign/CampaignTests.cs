using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Campaign;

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
            var city = player.Stage.Find<MapView>()!.GetCity(0)!;
            player.Click(city);
            player.Until(() => city.Model.Health == 3 - siege || city.Model.State == CityState.Player, what: "the server has booked the hit");
            player.Until(() => !city.IsUnderFire, what: "the stone has landed");
            player.Run(0.5);
            Assert.Equal(0, player.Container.Resolve<CampaignModel>().AvailableAttacks);
            if (siege == 3)
            {
                player.Until(() => player.Stage.Find<ConquestBanner>()!.IsOn, what: "the city is celebrated");
            }

            player.LeaveMap();
        }

        Assert.Equal(1, player.Container.Resolve<VillageModel>().Level);
        Assert.All(player.Container.Resolve<VillageModel>().HouseModels.Values, house => Assert.Equal(0, house.Stage.CurrentValue));
        Assert.Equal(ChunksSettings.PlayerVillage, player.Screens.CurrentSectorName);
        player.Until(() => player.Container.Resolve<IWindowManager>().GetWindow(nameof(NewLocationChestWindow)) is not null, what: "the neighbours bring a chest");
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

        Assert.True(hud.Message.IsOn);
        Assert.Equal(Texts.CampaignAttackMessage, hud.Message.Message);
    });

    [Fact]
    public void An_unfinished_village_keeps_the_catapult_at_home_and_the_player_free() => PlayedGame.Play(player =>
    {
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        player.OpenMap(EnterPoint.SlotEnter);
        player.Container.Resolve<CampaignModel>().SetAvailableAttacks(1);
        player.Click(player.Stage.Find<MapView>()!.GetCity(0)!);
        player.Run(1);

        Assert.Equal(Texts.CampaignUpgradeMessage, player.Stage.Find<CampaignMessage>()!.Message);
        Assert.Equal(0, player.Network.Count("campaign/attack"));
        player.LeaveMap();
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

        player.Click(hud.Taxes);
        player.Click(hud.Taxes);
        player.Until(() => !hud.Taxes.CollectionStart, what: "the coins have arrived");

        Assert.Equal((before + 100_000, before + 100_000), (player.BookedCoins, player.Coins));
        Assert.False(hud.Taxes.IsOn);
    });

    [Fact]
    public void A_chest_shows_what_the_server_has_booked() => PlayedGame.Play(player =>
    {
        player.OpenMap(EnterPoint.UserEnter);
        var chest = player.Stage.FindAll<MapChest>().Single();
        long coins = player.Coins;

        player.Click(chest);
        player.Until(() => player.Stage.Find<ChestReward>() is not null, what: "the chest is here");
        player.Run(1);
        player.Click(player.Stage.Find<ChestReward>()!);
        player.Until(() => player.Stage.Find<ChestReward>() is null, what: "the reward has gone");

        Assert.Equal(player.BookedCoins, player.Coins);
        Assert.True(player.Coins >= coins);
        Assert.Equal(0, chest.Scale);
    });
}
