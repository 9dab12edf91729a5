/*
 * Plays scenarios in a running game to check how watched ads, here called breaks, are paid,
 * counted, offered and recovered after network trouble. PlayedGame.Play runs a scenario, and the
 * newcomer callback, where given, sets up the player's state before it. A scenario starts a break
 * through IADSController or a button and then compares the game's models with the server's record.
 * Take plays a break from its start to its result; tests that must act during the break hold the
 * task themselves and await it later.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Sound;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Monetisation;

/// <summary>Short breaks, and what is promised for them.</summary>
public sealed class BreakTests
{
    [Fact]
    public void A_break_pays_who_stays_to_its_end_as_often_as_it_is_offered() => PlayedGame.Play(
        game =>
        {
            var ads = game.Container.Resolve<IADSController>();
            var model = game.Container.Resolve<IADSModel>();
            // The amounts from before the first break are the base for the sums below, so the test
            // doesn't depend on what a newcomer starts with.
            long energy = Energy(game), coins = game.Coins;

            // Leaving early must give false and change neither the energy nor the count, so an
            // abandoned break doesn't use up an offer.
            Assert.False(Take(game, ads.ShowAdsForEnergy, stays: false));
            Assert.Equal((energy, 0), (Energy(game), model.CountShowedAdsForEnergy.CurrentValue));
            Assert.True(Take(game, ads.ShowAdsForEnergy));
            Assert.Equal((energy + 10, 1), (Energy(game), model.CountShowedAdsForEnergy.CurrentValue));
            Assert.True(Take(game, ads.ShowAdsForEnergyOnEmptyEnergy));
            // The second break adds 30 to the first one's 10, hence 40 above the start. The other
            // half of the pair compares the energy shown with the energy in the player's record.
            Assert.Equal((energy + 40, game.ReadPlayer().energy), (Energy(game), Energy(game)));
            Assert.True(Take(game, ads.ShowAdsForCoin));
            // Checks the booked coins, because the counter that game.Coins reads can lag behind
            // until the coins have flown to it.
            Assert.Equal(coins + 220_000, game.BookedCoins);

            // Nine hours are enough for the count to go back from 1 to 0. The model learns of it a
            // while later, so the test waits instead of asserting at once.
            game.Pass(TimeSpan.FromHours(9));
            game.Until(() => model.CountShowedAdsForEnergy.CurrentValue == 0, PlayedGame.AnyTime, "the break is offered again");
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    [Fact]
    public void A_break_is_offered_again_also_if_the_line_was_down_when_its_time_came() => PlayedGame.Play(
        static game =>
        {
            Assert.True(Take(game, game.Container.Resolve<IADSController>().ShowAdsForEnergy));
            // Calls made so far, the base for counting the attempts that are refused from here on.
            int asked = game.Network.Count("adsData");
            game.RefuseCalls(to: "adsData");
            game.Pass(TimeSpan.FromHours(9));
            // Waits for at least four further attempts: with 2 calls before, the count has to
            // reach 6. Only then is the network mended, so the game has to recover after its
            // attempts have failed and not merely in the first one.
            game.Until(() => game.Network.Count("adsData") > asked + 3, PlayedGame.AnyTime, "the game gives up");
            game.Run(1);
            game.MendNetwork();

            // No further break is taken, so the count can reach 0 only if the game asks again by
            // itself once the line is back.
            game.Until(() => game.Container.Resolve<IADSModel>().CountShowedAdsForEnergy.CurrentValue == 0, seconds: 120);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    [Fact]
    public void Energy_that_came_before_a_breaks_late_answer_stays() => PlayedGame.Play(
        static game =>
        {
            // The five seconds leave a gap between the call for the reward and its answer, in
            // which the energy can change.
            game.DelayAnswers(TimeSpan.FromSeconds(5), to: "energyRewardForAds");
            var isPaid = game.Container.Resolve<IADSController>().ShowAdsForEnergy();
            // The call has gone out but its answer is still held back. The 30 energy added below
            // therefore reach the player before the answer does.
            game.Until(() => game.Network.Count("energyRewardForAds") == 1, what: "the break is over");
            game.Run(1);
            game.Change(static player => player.AddEnergy(30));

            Assert.True(game.Await(isPaid));
            // The late answer must not put an older amount over the newer one. Comparing with the
            // player's record shows whether the 30 and the reward are both there.
            Assert.Equal(game.ReadPlayer().energy, Energy(game));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    [Fact]
    public void Energy_that_the_server_has_booked_is_there_also_if_its_answer_never_came() => PlayedGame.Play(
        static game =>
        {
            // The server hears the call and books the reward, but the game doesn't get the answer.
            game.GiveUpFirstCall("energyRewardOnEmptyEnergy", isHeard: true);
            long energy = Energy(game);

            // Without an answer the break counts as unpaid for the caller, yet the 30 booked
            // energy must still show up in the game's model.
            Assert.False(Take(game, game.Container.Resolve<IADSController>().ShowAdsForEnergyOnEmptyEnergy));

            Assert.Equal(energy + 30, Energy(game));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    [Fact]
    public void The_game_goes_on_after_a_break_whose_reward_has_failed() => PlayedGame.Play(static game =>
    {
        // A cast accepts a number that the enum doesn't name, which gives a building whose reward
        // fails after the break has been watched to its end.
        const HouseBonus Nowhere = (HouseBonus)99;

        Assert.False(Take(game, () => game.Container.Resolve<IADSController>().ShowAdsForBuildingFix(Nowhere)));

        // The loader screen must be unlocked on the failing path too; a lock left behind would
        // keep the player from going on.
        Assert.False(game.Container.Resolve<LoaderScreenManager>().IsLocked);
    });

    [Fact]
    public void Coins_of_a_break_count_when_they_have_flown_to_their_counter() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            // The button is looked up and clicked only after the move to the village has ended.
            game.Until(() => !game.Screens.IsInTransition);
            long coins = game.Coins;
            game.Click(game.Stage.Find<VillageBuildingUIView>()!.AdsForMoneyButton);
            // The animation must first be seen and then be gone. Waiting only for its absence
            // would succeed at once, before it has begun.
            game.Until(() => game.See<CoinAdsAnimation>() is not null, what: "the coins burst out");
            game.Until(() => game.See<CoinAdsAnimation>() is null, what: "they have reached their counter");
            // When the animation has just gone, the counter still shows the old amount. It rises
            // by 220,000 in a later step, which the next wait catches.
            Assert.Equal(coins, game.Coins);

            game.Until(() => game.Coins == coins + 220_000, what: "they are counted");
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 1);
            // Takes all coins away, so the player begins with an empty purse.
            player.TakeCoins(player.Coins);
        });

    [Fact]
    public void All_is_quiet_during_a_break_and_goes_on_after_it() => PlayedGame.Play(game =>
    {
        var music = game.Container.Resolve<ISpeakers>().CreateSource();
        music.Play(Sounds.SlotgameMusic.Id());
        // The task is kept and not awaited, because the window is minimised and the music checked
        // while the break is still on.
        var seen = game.Container.Resolve<IADSController>().ShowAdsForCoin();
        game.WaitFor<BreakScreen>();
        float place = music.Position;
        // Restoring the window must not start the music again while the break goes on.
        game.Window.Minimise();
        game.Run(1);
        game.Window.Restore();
        // Stops short of the break's end, so the position is compared while the music still has to
        // be silent. An equal position means that not a moment of it was played.
        game.Run(BreakScreen.Seconds - 4);
        Assert.Equal(place, music.Position);

        game.Await(seen);
        game.Run(1);

        // The music goes on from where it stood: at least half a second further after the second
        // that has run, and at most four, so the length of the break isn't skipped in the track.
        Assert.InRange(music.Position, place + 0.5f, place + 4);
    });

    /// <summary>
    /// Runs once with a sound network and once with lost answers; the expected results are the same
    /// for both.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_break_repairs_and_raises_buildings(bool answersAreLost) => PlayedGame.Play(
        game =>
        {
            var ads = game.Container.Resolve<IADSController>();
            var houses = game.Container.Resolve<VillageModel>().HouseModels;
            var fame = game.Container.Resolve<IPlayerModel>().RaitingAmount;
            long before = fame.CurrentValue;
            if (answersAreLost)
            {
                // Every second answer to the calls matched by "ForAds" is lost. A reward that was
                // then given twice would show below as a stage or an amount of fame that is too
                // high.
                game.LoseAnswers("ForAds", every: 2);
            }

            Assert.True(Take(game, () => ads.ShowAdsForBuildingFix(HouseBonus.Statue)));
            Assert.True(Take(game, () => ads.ShowAdsForBuildingUpgrade(HouseBonus.Home)));

            // A repair mends the statue and leaves its stage at 3, while the upgrade takes the
            // home from 1 to 2. Both together bring 5 fame.
            Assert.Equal(
                (HouseStatus.Ok, 3),
                (houses[HouseBonus.Statue].Status.CurrentValue, houses[HouseBonus.Statue].Stage.CurrentValue));
            Assert.Equal((HouseStatus.Ok, 2), (houses[HouseBonus.Home].Status.CurrentValue, houses[HouseBonus.Home].Stage.CurrentValue));
            Assert.Equal(before + 5, fame.CurrentValue);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1)
            .With(HouseBonus.Home, new BuildingState(1)).With(HouseBonus.Statue, new BuildingState(3, IsBroken: true)));

    [Fact]
    public void A_break_doesnt_count_as_paid_if_the_building_was_hit_meanwhile() => PlayedGame.Play(
        static game =>
        {
            var seen = game.Container.Resolve<IADSController>().ShowAdsForBuildingUpgrade(HouseBonus.Home);
            game.WaitFor<BreakScreen>();
            // Damages the home in the player's record after the break has begun, so the upgrade
            // that was possible at its start isn't any more at its end.
            game.Change(static player =>
                player.State.Village = player.State.Village.With(HouseBonus.Home, new BuildingState(1, IsBroken: true)));

            Assert.False(game.Await(seen));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1).With(HouseBonus.Home, new BuildingState(1)));

    [Fact]
    public void A_village_that_a_break_has_made_whole_is_celebrated() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            // The wall is the only broken building and all of them are at stage 5, so this one
            // repair completes the village.
            Assert.True(Take(game, () => game.Container.Resolve<IADSController>().ShowAdsForBuildingFix(HouseBonus.Wall)));

            game.Until(() => game.Stage.Find<VillageCompletePanel>()!.IsShown, 10);
        },
        newcomer: static player => player.State.Village = new VillageState(
            Level: 2, [.. Enum.GetValues<HouseBonus>().Select(static building => new BuildingState(5, building == HouseBonus.Wall))]));

    [Fact]
    public void A_free_repair_is_offered_once_a_day() => PlayedGame.Play(
        static game =>
        {
            game.Screens.MoveToSectorByName(ChunksSettings.PlayerVillage);
            game.Until(() => !game.Screens.IsInTransition);
            var signs = game.Stage.Find<VillageBuildingUIView>()!;
            // Reads the signs anew at each call and gives the buildings whose button for a free
            // repair is enabled.
            HouseBonus[] Free() =>
                [.. Enum.GetValues<HouseBonus>().Where(building => signs.GetConcreteOverlayController(building).FixByAdsButton.Enabled)];
            // Two buildings are broken, the home and the wall, but just one of them may carry the
            // offer. Which one is left open, so the test repairs the one it finds.
            var first = Assert.Single(Free());

            Assert.True(Take(game, () => game.Container.Resolve<IADSController>().ShowAdsForBuildingFix(first)));
            // The other building is still broken, so an empty list shows that the day's offer is
            // used up and not that nothing needs repair.
            Assert.Empty(Free());

            game.Pass(TimeSpan.FromHours(26));
            game.Until(() => game.Container.Resolve<IADSModel>().CountShowedAdsForBuildingFix.CurrentValue == 0, what: "a new day has begun");
            game.Change(static player => player.AddCoins(1));
            // Exactly one offer is back, for the building that stayed broken.
            game.Until(() => Free().Length == 1, what: "the next repair is free");
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 6)
            .With(HouseBonus.Home, new BuildingState(1, IsBroken: true)).With(HouseBonus.Wall, new BuildingState(4, IsBroken: true)));

    [Fact]
    public void Without_energy_a_break_is_offered_first_and_then_the_shop() => PlayedGame.Play(
        game =>
        {
            game.SpendLastEnergy();
            game.Press<FreeSpinsForAdsOnEmptyEnergyWindow>();
            game.WaitFor<NewShopWindow>();
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 1);
            // With the gift for zero energy already taken, the shop is what follows the offer of a
            // break.
            player.State.Gifts.ZeroEnergyTaken = true;
        });

    [Fact]
    public void Energy_that_comes_back_while_a_break_is_offered_ends_the_help() => PlayedGame.Play(
        static game =>
        {
            game.SpendLastEnergy();
            game.WaitFor<FreeSpinsForAdsOnEmptyEnergyWindow>();
            // The energy returns while the offer is open. The wait below makes sure that the game
            // knows of it before the offer is pressed.
            game.Change(static player => player.AddEnergy(5));
            game.Until(() => Energy(game) > 0, what: "there is energy again");

            game.Press<FreeSpinsForAdsOnEmptyEnergyWindow>();
            // Gives a further window three seconds to appear; without them the check for null
            // would prove little.
            game.Run(3);

            Assert.Null(game.See<ZeroEnergyRewardWindow>());
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    [Fact]
    public void The_offer_of_a_break_stays_open_until_the_break_begins() => PlayedGame.Play(
        static game =>
        {
            game.SpendLastEnergy();
            // Kept, so the same window can be checked once the break has begun.
            var offer = game.WaitFor<FreeSpinsForAdsOnEmptyEnergyWindow>();
            game.RefuseCalls(to: "anon/serverRoute");
            game.Until(() => !game.Container.Resolve<IInternetController>().InternetIsAvailable, what: "the line is down");

            // With the line down, the press leads to the dialogue about the connection and not to
            // a break.
            game.Press(Texts.AdsEnergyWatch);
            game.Press<InternetDialogueWindow>();
            game.MendNetwork();
            // The break begins once the line is back, without a second press on the offer.
            game.WaitFor<BreakScreen>();

            Assert.True(offer.IsActive);
        },
        newcomer: static player =>
        {
            player.State.Village = VillageState.Empty(level: 1);
            player.State.Gifts.ZeroEnergyTaken = true;
        });

    [Fact]
    public void No_spin_begins_while_a_break_waits_for_the_connection() => PlayedGame.Play(
        static game =>
        {
            // Leaves exactly 4 energy: from 50, for example, 46 are taken. The player isn't at
            // zero when the spin button is clicked.
            game.Change(static player => player.TakeEnergy(player.Energy - 4));
            game.Run(1);
            var machine = game.See<SlotGameView>()!;
            game.DoubtServer();
            game.Click(machine.SlotGameSkin.AdsButton.Button);
            // Follows the click for the break with no run in between, and before the break's
            // screen has been waited for.
            game.Click(machine.SpinButtonViewController);
            game.WaitFor<BreakScreen>();

            Assert.False(game.Container.Resolve<ISlotGameModel>().SpinIsRoll.CurrentValue);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 1));

    /// <summary>
    /// The energy as the game's own model has it, which can differ for a while from
    /// game.ReadPlayer().energy.
    /// </summary>
    private static long Energy(PlayedGame game) => game.Container.Resolve<IPlayerModel>().EnergyAmount.CurrentValue;

    /// <summary>
    /// Plays one break and returns what its task yields, true for a paid reward. The task is
    /// awaited last, since it can't end before the screen has been watched or left.
    /// </summary>
    private static bool Take(PlayedGame game, Func<Task<bool>> show, bool stays = true)
    {
        var seen = show();
        var screen = game.WaitFor<BreakScreen>();
        game.Run(1);
        if (stays)
        {
            // Together with the second above, this runs one second longer than the break lasts, so
            // its end is surely reached.
            game.Run(BreakScreen.Seconds);
        }
        else
        {
            // The first button found on the screen ends the break early.
            game.Click(screen.Find<Button>()!);
        }

        return game.Await(seen);
    }
}
