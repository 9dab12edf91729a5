/*
 * Plays attacks on another player's village from the reels to the way home. SetOut brings the
 * player there, Strike presses a building's target, and GoHome ends the visit; coins, building
 * states and the end panel are then compared with what the enemy model promised. Some tests bend
 * the server's answers or let calls fail, and others use Join to add a second player whose own
 * game must notice the attack. Results arrive with game time, so checks follow Run, Until or
 * GoHome.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

public sealed class AttackTests
{
    [Fact]
    public void Every_stone_pays_and_breaks_a_building_unless_a_shield_is_up() => PlayedGame.Play(visit =>
    {
        // Collects whether a shield was up. The loop goes on until both true and false have been
        // met, so the number of visits is not fixed.
        HashSet<bool> guards = [];
        while (guards.Count < 2)
        {
            long before = visit.Coins;
            visit.SetOut(VillageType.Attack, bet: 3);
            Assert.Equal("PlayerVillage", visit.Screens.CurrentSectorName);
            // Kept in locals because the checks come after the player has left this village.
            var (enemy, townHall) = (visit.Enemy, visit.Enemy.Model.HouseModels[HouseBonus.TownHall]);
            guards.Add(enemy.IsDefenceAvailable);

            Strike(visit, HouseBonus.TownHall);
            // A second throw in the same visit must count for nothing: the wall stays whole and
            // the coins grow by the town hall's sum alone.
            Strike(visit, HouseBonus.Wall);
            visit.GoHome();

            // The coins follow CoinsFor with and without a shield; the shield decides just whether
            // the building breaks.
            Assert.Equal(before + enemy.CoinsFor(HouseBonus.TownHall), visit.Coins);
            Assert.Equal(enemy.IsDefenceAvailable ? HouseStatus.Ok : HouseStatus.Broken, townHall.Status.CurrentValue);
            Assert.Equal(HouseStatus.Ok, enemy.Model.HouseModels[HouseBonus.Wall].Status.CurrentValue);
            visit.AssertHome();
        }
    });

    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    public void The_reels_announce_the_sum_that_the_village_holds(SlotType outcome) => PlayedGame.Play(visit =>
    {
        // The rate has to match the multiplier of the forced spin, as both are 3 here.
        visit.Container.Resolve<SlotGameModel>().CurrentRate.Value = BetButtons.Three;
        ((SlotGameController)visit.Container.Resolve<ISlotGameController>())
            .Spin(new SlotMachineTurnDebugRequest { slotType = outcome, multiplier = 3 });
        // Read while the reels still announce the sum, because the text is compared again after
        // the journey.
        string announced = visit.WaitFor<VillageEnemyUIView>().Coins.Text;
        visit.Until(() => visit.Screens.CurrentSectorName == "PlayerVillage" && !visit.IsUnderClouds, what: "the player has arrived");

        Assert.Equal(announced, visit.See<VillageEnemyUIView>()!.Coins.Text);
    });

    [Fact]
    public void A_target_above_a_roof_can_be_pressed_like_the_building() => PlayedGame.Play(visit =>
    {
        visit.SetOut(VillageType.Attack);
        long before = visit.Coins;
        var plot = visit.Village.HouseContainerViews.First(plot => plot.Bonus == HouseBonus.TownHall);
        // With the house itself deaf to touches, the press can succeed through the listener on the
        // particles alone.
        plot.House!.Touchable = false;

        visit.Click(plot.AttackParticles.Find<ClickListener>()!);

        visit.Until(() => visit.Coins > before);
    });

    /// <summary>
    /// The flags are strings because they are pasted into JSON, where a C# bool would be written as
    /// "True" and not be valid.
    /// </summary>
    [Theory]
    [InlineData("true")]
    [InlineData("false")]
    public void The_panel_names_the_coins_as_soon_as_the_stone_has_landed(string isGuarded) => PlayedGame.Play(visit =>
    {
        // Fixes the shield in the server's answer, so that each case has a known outcome instead
        // of depending on who is attacked.
        visit.Alter("village/attack", "{\"isDefenceCalledByDefencePet\":false,\"isDefenceAvailable\":" + isGuarded + "}");
        visit.SetOut(VillageType.Attack);
        Strike(visit, HouseBonus.TownHall);
        // The limit is part of the test: a panel that needs longer than 1.7 seconds fails it.
        visit.Until(() => visit.End is not null, seconds: 1.7);

        var text = visit.End!.Text;
        Assert.Equal(isGuarded == "true" ? Texts.AttackBlocked : Texts.AttackVillageWon1, text.Key);
        Assert.Contains(StringFormatHelper.ConvertValueToThousedFormat(visit.Enemy.CoinsFor(HouseBonus.TownHall)), text.Text);
    });

    [Fact]
    public void Who_shows_off_with_a_hit_leads_his_friends_to_the_games_page()
    {
        // Opened by hand rather than through Play, because the browser and the build settings have
        // to be rebound before Enter.
        using var visit = PlayedGame.Open();
        Browser browser = new(person: null);
        BuildFile build = new()
        {
            WebPage = "https://example.org/game?a=b", SignInPages = "https://example.org/", FacebookAppIds = ["1", "2", "3"],
        };
        visit.Game.Container.Rebind<IWebPages>(browser);
        visit.Game.Container.Rebind(new ProjectBuildSettings(visit.Game.Systems.Preferences, build));
        visit.Enter();
        visit.SetOut(VillageType.Attack);
        Strike(visit, HouseBonus.TownHall);
        visit.Press(Texts.CommonShare);

        // The page's own address must arrive as one escaped query value. Its "?" becomes %3F and
        // its "=" becomes %3D, or "a=b" would be read as a parameter of the sharing page.
        Assert.EndsWith("=https%3A%2F%2Fexample.org%2Fgame%3Fa%3Db", browser.Address, StringComparison.Ordinal);
    }

    [Fact]
    public void Coins_that_the_server_has_not_booked_go_back_until_a_second_try_succeeds() => PlayedGame.Play(visit =>
    {
        long before = visit.Coins;
        visit.SetOut(VillageType.Attack);
        long coins = visit.Enemy.CoinsFor(HouseBonus.Home);
        // Set after the journey, so that the visit itself still succeeds and the call for the
        // strike is the one to fail.
        visit.GiveUpCalls("village/attack/");

        Strike(visit, HouseBonus.Home);
        visit.Run(3);
        // The coins of the strike must be gone again once the call has been given up.
        Assert.Equal(before, visit.Coins);

        // Lifted before the second try, which would otherwise fail like the first. The sum must
        // then be added exactly once.
        visit.Network.Trouble = null;
        visit.TryAgain();
        visit.Run(1);
        Assert.Equal(before + coins, visit.Coins);
        visit.GoHome();
        visit.AssertHome();
    });

    [Fact]
    public void Another_player_sees_at_once_how_his_shields_go_and_his_building_breaks() => PlayedGame.Play(attacker =>
    {
        using var victim = attacker.Join();
        victim.LearnToPlay();
        var player = victim.Container.Resolve<IPlayerModel>();
        var townHall = victim.Container.Resolve<VillageModel>().ContainerControllers
            .First(static place => place.Model.Bonus == HouseBonus.TownHall);
        // The victim needs a standing building, or there would be nothing to break.
        townHall.Controller.Upgrade();
        victim.Until(() => townHall.Model.Status.CurrentValue == HouseStatus.Ok);
        List<int> shields = [player.GuardAmount.CurrentValue];
        // A visit need not change the victim's shields, so several are allowed, and 40 keeps the
        // loop from running on if the building never breaks.
        for (int visit = 0; visit < 40 && townHall.Model.Status.CurrentValue == HouseStatus.Ok; visit++)
        {
            attacker.SetOut(VillageType.Attack);
            Strike(attacker, HouseBonus.TownHall);
            attacker.GoHome();
            victim.Run(0.5);
            shields.Add(player.GuardAmount.CurrentValue);
        }

        Assert.Equal(HouseStatus.Broken, townHall.Model.Status.CurrentValue);
        // With 3 shields at the start the distinct values must be 3, 2, 1, 0. A skipped value or a
        // late rise to a new one would fail.
        Assert.Equal(Enumerable.Range(0, shields[0] + 1).Reverse(), shields.Distinct());
    });

    [Fact]
    public void A_friend_can_be_attacked_in_place_of_whom_the_reels_have_chosen() => PlayedGame.Play(
        browser: new Browser("Ann"),
        play: static attacker =>
        {
            attacker.FindFriends();
            using var friend = attacker.Join(browser: new Browser("Ben"));
            friend.FindFriends();
            friend.LearnToPlay();
            friend.Container.Resolve<VillageModel>().ContainerControllers
                .First(static place => place.Model.Bonus == HouseBonus.TownHall).Controller.Upgrade();
            // Gives the new town hall time to be booked before the attacker looks at the village.
            friend.Run(3);
            attacker.SetOut(VillageType.Attack);
            var chosen = Assert.Single(attacker.Enemy.AvailableFriends);

            attacker.Await(attacker.Container.Create<VisitJourney>().Turn(chosen));
            // One building at stage 1 and four at 0 is the friend's village, which shows that the
            // enemy model has really been exchanged.
            Assert.Equal([1, 0, 0, 0, 0], attacker.Enemy.Model.HouseModels.Values.Select(static house => house.Stage.CurrentValue));
            Strike(attacker, HouseBonus.TownHall);
            attacker.GoHome();
            attacker.AssertHome();

            friend.Run(1);
            Assert.Equal(2, friend.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue);
        });

    /// <summary>
    /// Presses the target and returns at once without waiting for the stone, so callers have to let
    /// time pass before they check anything.
    /// </summary>
    private static void Strike(PlayedGame visit, HouseBonus building) =>
        visit.Click(visit.Village.HouseContainerViews.First(plot => plot.Bonus == building).TargetTransform);
}
