/*
 * Checks what follows from a spin: which outcome three symbols make, when winnings reach the
 * player, when the machine is free again, and which windows or scenes come next. Most tests build
 * their own machine, press, script an answer, wait until the reels stand still, and then look at
 * the state shortly before and shortly after the expected moment. Times therefore count from the
 * stop of the reels and not from the press. Several tests start with a single energy, because the
 * spin that spends it decides whether the shop or a present appears.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.Slot;

public sealed class OutcomeTests
{
    /// <summary>
    /// Three equal symbols give that symbol. Otherwise a pair of coins or chests counts, wherever
    /// the two stand, and it beats a single one: chest, chest, coins is a double chest. A pair of
    /// anything else is worth nothing by itself, so attack, attack, coins is a single coin, and
    /// attack, attack, energy has no outcome at all.
    /// </summary>
    [Theory]
    [InlineData(SlotType.Attack, SlotType.Attack, SlotType.Attack, SlotType.Attack)]
    [InlineData(SlotType.Coins, SlotType.Coins, SlotType.Coins, SlotType.Coins)]
    [InlineData(SlotType.Bonus, SlotType.Bonus, SlotType.Bonus, SlotType.Bonus)]
    [InlineData(SlotType.Coins, SlotType.Coins, SlotType.Raid, SlotType.DoubleCoins)]
    [InlineData(SlotType.Coins, SlotType.Chest, SlotType.Coins, SlotType.DoubleCoins)]
    [InlineData(SlotType.Chest, SlotType.Energy, SlotType.Chest, SlotType.DoubleChest)]
    [InlineData(SlotType.Chest, SlotType.Chest, SlotType.Coins, SlotType.DoubleChest)]
    [InlineData(SlotType.Attack, SlotType.Attack, SlotType.Coins, SlotType.SingleCoin)]
    [InlineData(SlotType.Raid, SlotType.Raid, SlotType.Chest, SlotType.SingleChest)]
    [InlineData(SlotType.Coins, SlotType.Chest, SlotType.Energy, SlotType.SingleCoin)]
    [InlineData(SlotType.Chest, SlotType.Duel, SlotType.Raid, SlotType.SingleChest)]
    [InlineData(SlotType.Attack, SlotType.Attack, SlotType.Energy, null)]
    [InlineData(SlotType.Attack, SlotType.Raid, SlotType.Defence, null)]
    public void Three_symbols_make_one_outcome(SlotType left, SlotType middle, SlotType right, SlotType? outcome) =>
        Assert.Equal(
            outcome,
            SlotGameController.ToSlotValueResult(new() { leftTarget = left, middleTarget = middle, rightTarget = right }).MatchValue);

    // How many shields there are in the end, and after how many seconds the machine is free again.
    [Theory]
    [InlineData(0, 2, 2, 3.9)]
    [InlineData(2, 3, 3, 5.2)]
    [InlineData(3, 1, 3, 3.3)]
    public void Shields_fill_their_places_and_then_the_machine_is_free(int before, int won, int after, double seconds)
    {
        using Machine machine = new();
        // There is room for three shields. With two before and three won, one fills the last place
        // and two are left over, which takes longer to show than a win that fits.
        machine.Player.GuardAmount.Value = before;
        Play(machine, SlotType.Defence, shield: won);
        // The machine must still be busy 0.3 seconds before the given time and free 0.3 seconds
        // after it. For 3.9 that means waiting at 3.6 and free at 4.2.
        machine.Game.Run(seconds - 0.3);
        Assert.Equal(SlotGameModel.WaitingType.Delay, machine.Model.IsWaiting.Value);

        machine.Game.Run(0.6);

        Assert.Equal(SlotGameModel.WaitingType.None, machine.Model.IsWaiting.Value);
        Assert.Equal(after, machine.Player.GuardAmount.Value);
        Assert.False(machine.View.Effects.ShieldFx.Enabled);
    }

    [Theory]
    [InlineData(SlotType.Energy, 10)]
    [InlineData(SlotType.Campaign, 10)]
    [InlineData(SlotType.Duel, 0)]
    public void What_the_server_has_booked_is_there_when_its_show_is_over(SlotType outcome, int energy)
    {
        using Machine machine = new();
        // The spin takes 50 down to 49, and 59 is what the server has after adding ten. The duel
        // row has no energy in its answer, so there the 59 can come only from the synchronisation
        // and not from the amount won.
        machine.ServerEnergy = 59;
        Play(machine, outcome, energy: energy);
        // The reels have stopped, yet the balance must not change before the show has ended.
        Assert.Equal(49, machine.Player.EnergyAmount.Value);
        Assert.Equal(SlotGameModel.WaitingType.Delay, machine.Model.IsWaiting.Value);

        machine.Game.Until(() => machine.Model.IsWaiting.Value == SlotGameModel.WaitingType.None, 6);

        Assert.Equal(59, machine.Player.EnergyAmount.Value);
        // The panel may close after the machine is free, so it gets some more time.
        machine.Game.Run(3);
        Assert.False(machine.View.Effects.PanelThreeDomes.Enabled);
    }

    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(12_345, "12,345")]
    public void Coins_are_paid_at_once_and_hold_nobody_up(long coins, string told)
    {
        using Machine machine = new();
        machine.Player.MoneyAmount.Value = 1000;
        Play(machine, SlotType.Chest, coins: coins);

        // No time has run since the reels stopped, so the coins must have been added in that very
        // moment. Four digits are told without a comma, five with one.
        Assert.Equal(1000 + coins, machine.Player.MoneyAmount.Value);
        Assert.Equal((told, 1), (machine.View.CurrentWinCoins.Text, machine.View.CurrentWinCoins.Scale));
        machine.Press();
        // The first request came from Play. A second one proves that this press began a new spin
        // instead of being swallowed by a wait.
        Assert.Equal(2, machine.Server.Requests.Count);
    }

    [Fact]
    public void A_win_is_seen_before_the_calendar_opens()
    {
        using Machine machine = new();
        machine.Press();
        // The calendar asks for its turn while the reels still roll, so it has to wait behind the
        // win.
        var calendar = machine.Game.Container.Resolve<Turns>().Take(Turn.Calendar);
        machine.Server.Answer(SlotType.Chest, SlotType.Chest, SlotType.Chest, coins: 12_345);

        machine.Game.Until(() => calendar.IsCompleted);

        // Until stops in the frame in which the calendar gets its turn. The sum must already be
        // readable by then, and the coins must have finished flying.
        Assert.Equal(("12,345", false), (machine.View.CurrentWinCoins.Text, machine.View.Effects.CoinWinEffect.IsPlaying));
    }

    [Fact]
    public void A_bonus_symbol_without_an_event_looks_like_an_ordinary_one_that_makes_no_pair()
    {
        using Machine machine = new();
        machine.Press();
        machine.Server.Answer(SlotType.Bonus, SlotType.Bonus, SlotType.Attack);
        machine.Game.Run(Machine.SpinTime);

        // The two bonus symbols must differ from each other, or they would look like a pair that
        // pays nothing. They must also differ from the bonus, attack, coin and chest pictures, or
        // the player would read a wrong outcome from them.
        var looks = machine.View.ContainerController.ListContainerControllers.Take(2)
            .Select(reel => reel.View.List.Icons[SlotType.Bonus].Look).ToArray();
        Assert.NotEqual(looks[0], looks[1]);
        Assert.DoesNotContain(looks, look => look.Sharp == Pictures.SymbolBonus || look.Sharp == Pictures.SymbolAttack
            || look.Sharp == Pictures.SymbolCoins || look.Sharp == Pictures.SymbolChest);
    }

    [Fact]
    public void A_siege_brings_an_attack_and_leads_to_the_map()
    {
        using Machine machine = new();
        CampaignModel campaign = new();
        // The test keeps its own campaign model to watch the attacks in it, and an empty scene
        // stands where the map would be loaded.
        machine.Game.Container.Rebind(campaign);
        machine.Game.Container.Resolve<SceneLoader>().Register<EmptyMap>("Campaign");
        // One energy is spent and two are returned: 50 - 1 + 2 = 51.
        machine.ServerEnergy = 51;
        machine.Press();
        machine.Server.Answer(new()
        {
            leftTarget = SlotType.Campaign, middleTarget = SlotType.Campaign, rightTarget = SlotType.Campaign,
            returnedEnergyFromTowerPrice = 2, numSpins = 20,
        });
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        // The attack is not handed out with the answer. It is still missing 4.8 seconds after the
        // stop and has to be there once the map has opened.
        machine.Game.Run(4.8);
        Assert.Equal(0, campaign.AvailableAttacks);
        machine.Game.Until(() => machine.Game.Stage.Scene is EmptyMap, 2);

        Assert.Equal(51, machine.Player.EnergyAmount.Value);
        Assert.Equal(1, campaign.AvailableAttacks);
        Assert.Equal(EnterPoint.SlotEnter, machine.Game.Container.Resolve<CampaignStateHolder>().EnterPoint.Value);
    }

    // A higher bet brings back energy, which flows into its bar first.
    [Theory]
    [InlineData(0, 3)]
    [InlineData(2, 5.5)]
    public void A_siege_that_finds_no_city_says_so_and_then_the_machine_is_free(int energy, double seconds)
    {
        using Machine machine = new();
        machine.Game.Container.Bind<CampaignModel>().ToSelf();
        machine.Press();
        machine.Server.Answer(new()
        {
            leftTarget = SlotType.Campaign, middleTarget = SlotType.Campaign, rightTarget = SlotType.Campaign,
            returnedEnergyFromTowerPrice = energy, showCampaignNotEnoughCities = true, numSpins = 20,
        });
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        // The window has to open within 0.2 seconds of the given time, on either side. Without
        // returned energy that is between 2.8 and 3.2 seconds, with it between 5.3 and 5.7.
        machine.Game.Run(seconds - 0.2);
        Assert.Null(machine.Window(nameof(CampaignCityNotFoundWindow)));
        machine.Game.Until(() => machine.Window(nameof(CampaignCityNotFoundWindow)) is not null, 0.4);
        // The machine is only expected to be free after the window has been closed, and the press
        // below shows that it really spins again.
        machine.Window(nameof(CampaignCityNotFoundWindow))!.Close();
        machine.Game.Until(() => machine.Model.IsWaiting.Value == SlotGameModel.WaitingType.None, 6);

        machine.Press();
        Assert.True(machine.Model.SpinIsRoll.Value);
    }

    [Fact]
    public void Offers_wait_for_the_last_energys_spin_but_not_when_it_leads_away()
    {
        using Machine machine = new(energy: 1);
        var blocker = machine.Game.Container.Resolve<EventsOffersBlocker>();
        machine.Press();
        // The only energy is spent with this press, so offers are held back while the spin is
        // still unanswered.
        Assert.True(blocker.IsActive);

        // Leaving the machine in the middle of a spin has to lift the block, since no outcome will
        // come that could do it.
        machine.Controller.Dispose();
        Assert.False(blocker.IsActive);
    }

    [Fact]
    public void The_last_energy_leads_to_the_shop_unless_the_spin_has_won_some()
    {
        using Machine machine = new(energy: 1);
        machine.ServerEnergy = 5;
        // The energy goes from 1 to 0 with the press and to 5 with the synchronisation, so the
        // store is not empty when the show ends and no shop opens.
        Play(machine, SlotType.Energy, energy: 5);
        machine.Game.Run(4);
        Assert.Null(machine.Window(nameof(NewShopWindow)));

        (machine.Player.EnergyAmount.Value, machine.ServerEnergy) = (1, 0);
        // This time the synchronisation brings 0, so the store stays empty after the win.
        Play(machine, SlotType.Coins, coins: 5);
        machine.Game.Run(1);
        Assert.Null(machine.Window(nameof(NewShopWindow)));
        machine.Game.Run(3);

        // When energy runs out for the first time, the player gets some as a present instead.
        Assert.Null(machine.Window(nameof(NewShopWindow)));
        // Offers stay blocked while the present is open. Closing it brings the shop, and only then
        // is the block lifted.
        var eventOffers = machine.Game.Container.Resolve<EventsOffersBlocker>();
        Assert.True(eventOffers.IsActive);
        machine.Window(nameof(ZeroEnergyRewardWindow))!.Close();
        machine.Game.Run(1);
        Assert.NotNull(machine.Window(nameof(NewShopWindow)));
        Assert.False(eventOffers.IsActive);
    }

    [Theory]
    [InlineData(SlotType.Energy, 0, 2)]
    [InlineData(SlotType.Defence, 3, 4)]
    public void Won_energy_is_told_when_it_is_in_its_bar(SlotType symbol, int shields, double seconds)
    {
        using Machine machine = new();
        // In the second row all three places are taken, so the shield that is won finds no room.
        // The energy of the answer must be told in that case too.
        machine.Player.GuardAmount.Value = shields;
        Play(machine, symbol, energy: 7, shield: 1);
        var sum = machine.View.Effects.EnergySum;
        // The reels have stopped but the energy is still on its way, so its sum must not be shown
        // yet.
        Assert.False(sum.IsOn);

        machine.Game.Until(() => sum.IsOn, seconds);
        Assert.Equal("+7", sum.Find<GlyphNumber>()!.Text);
    }

    [Theory]
    [InlineData(false, 0.9)]
    [InlineData(true, 0)]
    public void The_last_spin_can_be_read_unless_the_player_asks_for_more(bool asks, double seconds)
    {
        using Machine machine = new(energy: 1) { ServerEnergy = 0 };
        machine.Press();
        machine.Server.Answer(SlotType.Attack, SlotType.Raid, SlotType.Energy);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        if (asks)
        {
            // There is no energy left for another spin. The press only says that the player has
            // read enough, and it cuts the pause short.
            machine.Press();
        }

        // Unasked, the window is still missing after 0.9 seconds and comes by 1.4. After a second
        // press no time is granted here, and it has to come within 0.5.
        machine.Game.Run(seconds);
        Assert.Null(machine.Window(nameof(ZeroEnergyRewardWindow)));
        machine.Game.Until(() => machine.Window(nameof(ZeroEnergyRewardWindow)) is not null, 0.5);
    }

    [Fact]
    public void Energy_that_comes_back_at_once_and_is_spent_as_well_brings_help_only_once()
    {
        using Machine machine = new(energy: 1) { ServerEnergy = 0 };
        // The present has been given already, so an empty store leads straight to the shop.
        machine.Player.IsZeroEnergyRewardReceived = true;
        Play(machine, SlotType.Coins, coins: 5);
        // Energy returns before the help for the first empty store has appeared, and the next spin
        // uses it up. The store has now run empty twice, and both times ask for help.
        machine.Player.EnergyAmount.Value = 1;
        Play(machine, SlotType.Coins, coins: 5);

        machine.Game.Until(() => machine.Window(nameof(NewShopWindow)) is not null, 10, "help has come");
        machine.Game.Run(1);
        machine.Window(nameof(NewShopWindow))!.Close();
        // A second request still waiting would open the shop again within these seconds.
        machine.Game.Run(5);

        Assert.Null(machine.Window(nameof(NewShopWindow)));
    }

    [Fact]
    public void Who_presses_spin_again_and_again_sees_what_he_is_given_for_the_first_empty_store()
    {
        using Machine machine = new(energy: 1) { ServerEnergy = 0 };
        Play(machine, SlotType.Coins, coins: 5);

        machine.Game.Until(
            () =>
            {
                // The player presses five times a second. Each press may shorten the wait, but
                // none may skip the present or keep it from opening.
                machine.Press();
                machine.Game.Run(0.2);
                return machine.Window(nameof(ZeroEnergyRewardWindow)) is not null;
            },
            20,
            "help has come");
        // These presses come so soon after the window has opened that they were meant for the
        // machine. They must neither collect the present nor bring the shop.
        machine.Press();
        machine.Game.Run(0.1);
        machine.Press();

        var present = (ZeroEnergyRewardWindow)machine.Window(nameof(ZeroEnergyRewardWindow))!;
        Assert.Null(machine.Window(nameof(NewShopWindow)));
        Assert.True(present.CollectButton.Interactable);
        machine.Game.Run(0.5);
        // Half a second later the press is taken as meant for the window, and the present is
        // collected.
        machine.Press();
        Assert.False(present.CollectButton.Interactable);
    }

    /// <summary>
    /// Spins once to three equal symbols and returns as soon as the reels stand still, before the
    /// show of the outcome is over. The machine must be able to spin: if the press sends no
    /// request, Answer finds nothing to reply to and throws.
    /// </summary>
    private static void Play(Machine machine, SlotType symbol, long coins = 0, int energy = 0, int shield = 0)
    {
        machine.Press();
        machine.Server.Answer(symbol, symbol, symbol, coins, energy, shield);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
    }

    private sealed class EmptyMap(Container container) : SceneControllerBase("Campaign", container)
    {
        /// <summary>
        /// True from the start, so nobody has to wait for this scene to load.
        /// </summary>
        public override ReadOnlyReactiveProperty<bool> Ready { get; } = new ReactiveProperty<bool>(true);

        protected override void InitScene()
        {
        }
    }
}
