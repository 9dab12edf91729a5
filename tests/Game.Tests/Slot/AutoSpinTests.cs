/*
 * Checks the spin that repeats itself: how a long press begins it, what ends it and what may come
 * between two spins. Each test builds its own Machine, whose Server collects spin requests and
 * answers only when the test calls Answer or GiveUp. The number of requests therefore tells how
 * many spins were bought. Hold presses long enough to begin, and Press is the short press that
 * spins or stops. While an outcome is played out, IsWaiting stands at Delay and the next spin has
 * to wait.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Tests.Tutorials;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.Slot;

public sealed class AutoSpinTests
{
    /// <summary>
    /// Where Hold and the touch tests press, given as a point on the stage.
    /// </summary>
    private static readonly Microsoft.Xna.Framework.Vector2 Button = new(540, 450);

    [Fact]
    public void Held_for_more_than_a_second_the_button_goes_on_by_itself_until_it_is_pressed_again()
    {
        using Machine machine = new();
        Hold(machine);
        Assert.True(machine.View.SpinButtonViewController
            is { IsButtonDown: true, ImageStopText.Enabled: true, ImageSpinText.Enabled: false });
        // Hold has already sent the first request. Each answer followed by a full spin brings the
        // next one, so after three rounds a fourth is under way.
        for (int spin = 1; spin <= 3; spin++)
        {
            Assert.Equal(spin, machine.Server.Requests.Count);
            machine.Server.Answer(SlotType.Coins, SlotType.Raid, SlotType.Duel, coins: 10);
            machine.Game.Run(Machine.SpinTime);
        }

        // The press doesn't take back the fourth spin. It is answered as usual, and only a fifth
        // is prevented.
        machine.Press();
        machine.Server.Answer(SlotType.Coins, SlotType.Raid, SlotType.Duel, coins: 10);
        machine.Game.Run(Machine.SpinTime);

        Assert.Equal(4, machine.Server.Requests.Count);
        Assert.True(machine.Controller.DisableAutospin());
        Assert.True(machine.View.SpinButtonViewController
            is { IsButtonDown: false, ImageStopText.Enabled: false, ImageSpinText.Enabled: true });
    }

    [Theory]
    [InlineData(SlotType.Coins)]
    [InlineData(SlotType.Chest)]
    public void Not_even_a_great_win_holds_the_next_spin_back(SlotType symbol)
    {
        using Machine machine = new();
        Hold(machine);
        machine.Server.Answer(symbol, symbol, symbol, coins: 12_345);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);

        // The next request must be out 0.15 seconds after the reels stand, long before the
        // celebration is over.
        machine.Game.Run(0.15);
        Assert.Equal(2, machine.Server.Requests.Count);

        // It is celebrated meanwhile, and its sum can be read until the reels stand again.
        machine.Game.Run(1);
        Assert.True(machine.View.Effects.CoinWinEffect.IsPlaying);
        Assert.Equal("12,345", machine.View.CurrentWinCoins.Text);
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        // The second spin wins nothing, so the sum of the first is gone once its reels stand.
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        Assert.Equal("", machine.View.CurrentWinCoins.Text);
    }

    [Fact]
    public void A_press_that_is_over_before_the_next_step_spins_once_all_the_same()
    {
        using Machine machine = new();
        // Steps of a millisecond keep press and release far below the time that begins the
        // repeating, and the half second after them would show a spin too many.
        machine.Game.Stage.Touches.Press(Button);
        machine.Game.Loop.Step(0.001);
        machine.Game.Stage.Touches.Release(Button);
        machine.Game.Loop.Step(0.001);
        machine.Game.Run(0.5);

        Assert.Single(machine.Server.Requests);
        Assert.False(machine.View.SpinButtonViewController.IsButtonDown);
    }

    [Fact]
    public void The_button_offers_it_except_in_a_lesson()
    {
        using Machine machine = new();
        var offer = machine.View.FindAll<Label>().Single(static label => label.Key == Texts.SlotAutoLabel);
        Assert.True(offer.Enabled);

        TestPage lesson = new("lesson");
        machine.Game.Container.Resolve<ITutorialManager>().SetCurrentPage(lesson);
        // The label goes at once with the lesson, but after the lesson ends it needs a step to
        // return.
        Assert.False(offer.Enabled);

        lesson.Complete(1);
        machine.Game.Step();
        Assert.True(offer.Enabled);
    }

    [Fact]
    public void A_new_player_has_to_press_for_each_spin()
    {
        using Machine machine = new(spins: 3);
        Hold(machine);

        Assert.False(machine.Model.IsAutoSpin.Value);
        Assert.False(machine.View.SpinButtonViewController.IsButtonDown);
    }

    [Fact]
    public void The_last_energy_ends_it()
    {
        using Machine machine = new(energy: 2);
        Hold(machine);
        // One unit is left after the first spin and pays for the second. The repeating is then
        // over, although that second spin has not been answered.
        machine.ServerEnergy = 1;
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        machine.Game.Run(Machine.SpinTime);

        Assert.Equal(2, machine.Server.Requests.Count);
        Assert.False(machine.Model.IsAutoSpin.Value);
    }

    [Fact]
    public void Too_little_energy_for_the_bet_ends_it()
    {
        using Machine machine = new(energy: 5);
        machine.Bet(BetButtons.Three);
        Hold(machine);
        // Two units are left and the bet is three, so not even a second request goes out.
        machine.ServerEnergy = 2;
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        machine.Game.Run(Machine.SpinTime);

        Assert.Single(machine.Server.Requests);
        Assert.False(machine.Model.IsAutoSpin.Value);
    }

    [Fact]
    public void It_waits_for_an_outcome_that_is_played_out_and_goes_on_when_the_screen_was_built_anew_meanwhile()
    {
        using Machine machine = new();
        Hold(machine);
        machine.Server.Answer(SlotType.Energy, SlotType.Energy, SlotType.Energy, energy: 4);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        Assert.Equal(SlotGameModel.WaitingType.Delay, machine.Model.IsWaiting.Value);
        machine.Game.Run(0.2);
        Assert.Single(machine.Server.Requests);
        // False means that the machine is not free yet, as an outcome is still played out. With
        // the machine at rest, the first test gets true.
        Assert.False(machine.Controller.DisableAutospin());
        // Switched on again by hand after the call above, so that the new controller finds the
        // repeating still wanted.
        machine.Model.IsAutoSpin.Value = true;

        // The old controller goes first, so that two of them don't serve the same view. The new
        // one must take up the waiting it finds in the model, or the second spin would never come.
        machine.Controller.Dispose();
        machine.Game.Container.Create<SlotGameController>().Init(machine.View);
        machine.Game.Run(1);

        Assert.Equal(2, machine.Server.Requests.Count);
        Assert.Equal(SlotGameModel.WaitingType.None, machine.Model.IsWaiting.Value);
    }

    [Fact]
    public void Stopped_while_an_outcome_is_played_out_it_buys_no_further_spin()
    {
        using Machine machine = new();
        Hold(machine);
        machine.Server.Answer(SlotType.Energy, SlotType.Energy, SlotType.Energy, energy: 4);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        // Long enough to be well into the outcome, but still within it, as the next check makes
        // sure.
        machine.Game.Run(0.7);
        Assert.Equal(SlotGameModel.WaitingType.Delay, machine.Model.IsWaiting.Value);

        machine.Press();
        machine.Game.Run(Machine.SpinTime);

        Assert.Equal(SlotGameModel.WaitingType.None, machine.Model.IsWaiting.Value);
        Assert.Single(machine.Server.Requests);
    }

    [Fact]
    public void Begun_and_stopped_while_an_outcome_is_played_out_it_spins_no_more()
    {
        using Machine machine = new();
        machine.Press();
        machine.Server.Answer(SlotType.Energy, SlotType.Energy, SlotType.Energy, energy: 4);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        // Holding during the delay only sets the flag. No request goes out, because the outcome of
        // the first spin isn't finished.
        Hold(machine);
        Assert.Equal((SlotGameModel.WaitingType.Delay, true), (machine.Model.IsWaiting.Value, machine.Model.IsAutoSpin.Value));

        machine.Press();
        Assert.Equal((SlotGameModel.WaitingType.Delay, false), (machine.Model.IsWaiting.Value, machine.Model.IsAutoSpin.Value));
        machine.Game.Run(Machine.SpinTime);

        Assert.Single(machine.Server.Requests);
    }

    [Fact]
    public void Begun_before_a_visit_and_ended_during_it_it_buys_no_spin_on_the_players_return()
    {
        using Machine machine = new();
        machine.Press();
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Raid);
        machine.Game.Until(() => machine.Model.IsWaiting.Value == SlotGameModel.WaitingType.Delay);
        Hold(machine);
        Assert.True(machine.Model.IsAutoSpin.Value);

        machine.Controller.DisableAutospin();
        // Stands for the return from the raid, which ends the waiting. With the repeating switched
        // off just before, it must not buy a spin.
        machine.Game.Container.Resolve<GlobalEventsModel>().OnVillageRaidFinished.OnNext(Unit.Default);
        machine.Game.Run(1);

        Assert.Single(machine.Server.Requests);
    }

    [Fact]
    public void Who_starts_it_before_he_is_greeted_is_greeted_after_it()
    {
        using Machine machine = new();
        var greeting = machine.Game.Container.Resolve<Turns>().Take(Turn.Greeting);
        Hold(machine);
        machine.Server.Answer(SlotType.Coins, SlotType.Coins, SlotType.Coins, coins: 10);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);
        // A second later the greeting still waits, since the repeating leaves it no gap.
        machine.Game.Run(1);
        Assert.False(greeting.IsCompleted);

        // This stops the repeating while a spin is still under way. The greeting gets its turn
        // once that spin is answered and over.
        machine.Press();
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        machine.Game.Until(() => greeting.IsCompleted);
    }

    [Fact]
    public void A_prize_that_waits_comes_between_two_spins()
    {
        using Machine machine = new();
        var prize = machine.Game.Container.Resolve<Turns>().Take(Turn.Prize);
        Hold(machine);
        Assert.False(prize.IsCompleted);

        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        // The turn is held until the end of the block. Three seconds without a new request show
        // that the machine waits for it, and giving it back lets the second spin go.
        using (machine.Game.Await(prize))
        {
            machine.Game.Run(3);
            Assert.Single(machine.Server.Requests);
        }

        machine.Game.Until(() => machine.Server.Requests.Count == 2);
    }

    [Fact]
    public void After_two_wins_in_a_row_a_prize_still_comes_before_the_next_spin()
    {
        using Machine machine = new();
        Hold(machine);
        machine.Server.Answer(SlotType.Coins, SlotType.Raid, SlotType.Duel, coins: 10);
        machine.Game.Until(() => machine.Server.Requests.Count == 2);
        // Taken only when the second spin is already under way, so it has to fit in before the
        // third. The test never gives the turn back.
        var prize = machine.Game.Container.Resolve<Turns>().Take(Turn.Prize);
        machine.Server.Answer(SlotType.Coins, SlotType.Raid, SlotType.Duel, coins: 10);

        machine.Game.Until(() => prize.IsCompleted);

        Assert.Equal(2, machine.Server.Requests.Count);
    }

    [Fact]
    public void It_doesnt_bet_on_while_the_server_is_out_of_reach()
    {
        using Machine machine = new();
        Hold(machine);
        // The spin gets no answer at all, and that must end the repeating instead of sending
        // another bet.
        machine.Server.GiveUp();
        machine.Game.Run(Machine.SpinTime);

        Assert.Single(machine.Server.Requests);
        Assert.False(machine.Model.IsAutoSpin.Value);
    }

    /// <summary>
    /// Both ways of stopping could start something new by mistake: 1.3 seconds is long enough to
    /// begin the repeating again, and the second of two quick clicks could count as a fresh spin.
    /// </summary>
    [Theory]
    [InlineData(1.3, 1)]
    [InlineData(0.05, 2)]
    public void Stopped_with_a_long_press_or_a_double_click_it_stands(double held, int clicks)
    {
        using Machine machine = new();
        Hold(machine);
        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        machine.Game.Until(() => !machine.Model.SpinIsRoll.Value);

        for (int i = 0; i < clicks; i++)
        {
            machine.Game.Click(Button, held);
            machine.Game.Run(0.1);
        }

        machine.Game.Run(Machine.SpinTime);
        Assert.Equal((1, false), (machine.Server.Requests.Count, machine.Model.IsAutoSpin.Value));
        // The machine isn't stuck after that: an ordinary press sends the second request at once.
        machine.Press();
        Assert.Equal(2, machine.Server.Requests.Count);
    }

    private static void Hold(Machine machine)
    {
        // Just over the second that begins the repeating. The press also sends the first spin if
        // the machine is free, and the step lets the game take in the release.
        machine.Game.Click(Button, held: 1.1);
        machine.Game.Step();
    }
}
