/*
 * Checks when the panel for a completed village appears, when it must hold back, and where it
 * leads. LeaveOneStep prepares the newcomer so that upgrading the wall finishes the village, and
 * some tests alter that state further. Each test then starts the upgrade and interferes with it:
 * by staying away, opening the menu, reordering requests or breaking a house. Waits are in game
 * time, and a negative check comes after a run of several seconds, so that a panel wrongly shown
 * has time to appear.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Village;
using R3;
using static HoardQuest.Game.Tests.Village.BuildingSteps;

namespace HoardQuest.Game.Tests.Village;

public sealed class WholeVillageTests
{
    [Fact]
    public void A_whole_village_is_celebrated_before_its_builder_and_the_way_leads_back_to_the_reels() => PlayedGame.Play(
        static player =>
        {
            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            player.Run(5);
            // The upgrade has had 5 seconds, but the player hasn't gone to the village yet, so the
            // panel must still be waiting.
            Assert.False(party.Enabled);

            GoToVillage(player);
            player.Until(() => party.Enabled, 3);
            // The first press lands about 0.4 seconds after the panel is enabled and must be
            // ignored. The second comes at about 0.8 seconds and has to work, so these two runs
            // bracket the moment at which the button starts to react.
            player.Run(0.4);
            player.Click(party.GoToSlotMachineButton);
            player.Run(0.4);
            Assert.True(party.IsShown, "The press was meant for what was there before.");

            player.Click(party.GoToSlotMachineButton);
            player.Until(() => !player.Screens.IsInTransition);

            Assert.Equal((ChunksSettings.SlotGame, false), (player.Screens.CurrentSectorName, party.Enabled));
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void A_whole_village_can_be_shown_to_friends()
    {
        // Opened by hand instead of through Play, because the bindings below must be replaced
        // before Enter; the using declaration then closes the game.
        using var player = PlayedGame.Open(LeaveOneStep);
        Browser browser = new(person: null);
        BuildFile build = new()
        {
            WebPage = "https://example.org/game", SignInPages = "https://example.org/", FacebookAppIds = ["1", "2", "3"],
        };
        player.Game.Container.Rebind<IWebPages>(browser);
        player.Game.Container.Rebind(new ProjectBuildSettings(player.Game.Systems.Preferences, build));
        player.Enter();
        ((PlayerModel)player.Container.Resolve<IPlayerModel>()).Profile.Value =
            new FacebookProfileModel { Name = "Ann", Uid = "1", FacebookUid = "2", ReceivedConnectReward = true };

        GoToVillage(player);
        HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
        var party = player.WaitFor<VillageCompletePanel>();
        player.Run(3);
        player.Click(party.FacebookShareCompleteButton);

        // Only the end of the address is compared. It must carry the web page from the build file
        // as an escaped query value, with the colon as %3A and each slash as %2F.
        Assert.EndsWith("=https%3A%2F%2Fexample.org%2Fgame", browser.Address, StringComparison.Ordinal);
    }

    [Fact]
    public void Who_is_led_away_before_his_last_building_stands_celebrates_when_he_is_back() => PlayedGame.Play(
        static player =>
        {
            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            // No time is run between the upgrade and the departure, so the player sets out before
            // seeing the building finished. Coming home isn't enough for the celebration; it
            // starts once he enters the village.
            player.SetOut(VillageType.Attack);
            player.Strike();
            player.GoHome();
            player.Run(3);
            Assert.False(party.IsShown);

            GoToVillage(player);
            player.Until(() => party.IsShown, 3);
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void Who_opens_the_menu_while_his_last_building_goes_up_celebrates_once_it_is_shut() => PlayedGame.Play(
        static player =>
        {
            var (party, menu) = (player.Stage.Find<VillageCompletePanel>()!, player.Stage.Find<MenuViewController>()!);
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            // Toggle returns true here, which confirms that the menu was opened and not shut; the
            // second call below shuts it.
            Assert.True(menu.Toggle());
            player.Run(5);
            Assert.False(party.IsShown);

            menu.Toggle();
            player.Until(() => party.IsShown, 3);
        },
        newcomer: LeaveOneStep);

    [Fact]
    public void Two_last_buildings_are_celebrated_also_if_the_server_hears_of_the_second_one_first() => PlayedGame.Play(
        static player =>
        {
            GoToVillage(player);
            // Continuations run asynchronously so that SetResult doesn't resume the waiting home
            // request inside the wall request's own handler.
            TaskCompletionSource isWallBuilt = new(TaskCreationOptions.RunContinuationsAsynchronously);
            // Turns the order round: the home upgrade is sent first but is held until the wall's
            // answer is back. The server therefore handles the wall first, and the home's answer
            // is the one that completes the village.
            player.Network.Trouble = async (request, pass, cancellation) =>
            {
                string path = request.RequestUri!.AbsolutePath;
                if (path.EndsWith($"village/upgrade/{(int)HouseBonus.Home}", StringComparison.Ordinal))
                {
                    await isWallBuilt.Task;
                }

                var answer = await pass(request, cancellation);
                if (path.EndsWith($"village/upgrade/{(int)HouseBonus.Wall}", StringComparison.Ordinal))
                {
                    // SetResult throws if called twice, so this handler allows for a single wall
                    // upgrade.
                    isWallBuilt.SetResult();
                }

                return answer;
            };
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();

            player.Until(() => player.Stage.Find<VillageCompletePanel>()!.IsShown, 10);
        },
        newcomer: static player =>
        {
            LeaveOneStep(player);
            // One stage short of the full number, so the home needs exactly one upgrade as well as
            // the wall.
            player.State.Village = player.State.Village.With(HouseBonus.Home, new(VillageSettingsRecord.Stages - 1));
        });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_village_that_is_hit_while_it_is_finished_is_celebrated_once_when_it_is_repaired(bool startsAgain) => PlayedGame.Play(
        player =>
        {
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            // The home breaks right after the wall's last upgrade is started, so the village isn't
            // whole when that upgrade ends and nothing may be celebrated until the home is
            // repaired.
            LoseHome(player);
            Assert.True(HouseOf(player, HouseBonus.Wall).IsImproved.CurrentValue);
            player.Run(5);
            Assert.False(player.Stage.Find<VillageCompletePanel>()!.IsShown);

            if (startsAgain)
            {
                player.StartAgain();
                player.Enter();
                GoToVillage(player);
            }

            // Looked up after the optional restart, so that the panel belongs to the stage now
            // running.
            var party = player.Stage.Find<VillageCompletePanel>()!;
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Until(() => party.IsShown, 5);

            // The next hit ends the celebration, and the next repair begins it again.
            LoseHome(player);
            player.Until(() => !party.IsShown, 1);
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Until(() => party.IsShown, 5);
            player.Run(3);
            player.Click(party.GoToSlotMachineButton);
            player.Run(3);

            // This time the celebration was left through its button, so the same hit and repair
            // must not bring it back. IsComplete is checked along with the panel to show that the
            // repair did succeed and the panel isn't missing merely because the village is
            // unfinished.
            GoToVillage(player);
            LoseHome(player);
            HouseOf(player, HouseBonus.Home).Controller.Upgrade();
            player.Run(5);
            Assert.Equal((true, false), (player.Container.Resolve<VillageModel>().IsComplete, party.IsShown));
        },
        newcomer: LeaveOneStep);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_built_a_whole_village_is_told_what_comes_next_and_finds_the_list_again(bool hasAllCities) => PlayedGame.Play(
        player =>
        {
            GoToVillage(player);
            HouseOf(player, HouseBonus.Wall).Controller.Upgrade();
            var party = player.Stage.Find<VillageCompletePanel>()!;
            player.Until(() => party.IsShown, 10);
            // Compared by text key and not by wording, so the check doesn't depend on the
            // language. A player who holds all cities gets the last text, others the usual one.
            Assert.Contains(
                party.FindAll<Label>(),
                label => label.Key == (hasAllCities ? Texts.VillageCompleteLastText : Texts.VillageCompleteText));

            player.Run(3);
            player.Click(party.GoToSlotMachineButton);
            player.Run(3);
            GoToVillage(player);
            // With the celebration dismissed, the building button must open the list even though
            // nothing is left to build.
            player.Click(player.Stage.Find<VillageBuildingUIView>()!.BuildingButton);
            player.WaitFor<VillageBuildingWindow>();
        },
        newcomer: player =>
        {
            LeaveOneStep(player);
            if (hasAllCities)
            {
                // Replaces each city with one in the Player state and keeps their number, so the
                // campaign has no city left to win.
                player.State.Campaign.Cities = [.. player.State.Campaign.Cities.Select(static _ => new CityRecord(CityState.Player))];
            }
        });
}
