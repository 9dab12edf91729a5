/*
 * Checks which bets a player may choose and how the bet button behaves. The first two tests work
 * on BetButtons alone, which remembers its present step between calls, so the order of calls
 * matters. The others press the button of a whole Machine and read the result from its model or
 * view.
 */
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.Slot;

public sealed class BetTests
{
    /// <summary>
    /// Bets above 3 fit a rule of ten times their energy: 49 misses the 50 for a bet of 5, 100 just
    /// reaches 10 and 1000 just reaches 100. Below the necessary village level the ladder turns
    /// back after 3, even with 5000 energy.
    /// </summary>
    [Theory]
    [InlineData(5000, 0, "2 3 1 2")]
    [InlineData(49, 1, "2 3 1")]
    [InlineData(100, 1, "2 3 5 10 1")]
    [InlineData(1000, 1, "2 3 5 10 20 40 80 100 1")]
    public void The_ladder_leads_as_high_as_energy_and_village_allow_and_then_back(long energy, int level, string bets)
    {
        BetButtons ladder = new();

        Assert.All(bets.Split(' '), bet =>
            Assert.Equal(int.Parse(bet), ladder.NextState(energy, level, unlockBetXNecessaryLevel: 1).BetValue));
    }

    [Fact]
    public void Lost_energy_leads_one_step_down_at_a_time()
    {
        BetButtons ladder = new();
        // The condition does the climbing. With less than 100 energy Ten would not come and the
        // loop would not end.
        while (ladder.NextState(100, 1, 1) != BetButtons.Ten)
        {
        }

        Assert.True(ladder.ActualizeState(10, out var bet));
        Assert.Equal(BetButtons.Five, bet);
        Assert.True(ladder.ActualizeState(10, out bet));
        Assert.Equal(BetButtons.Three, bet);
        // False says that the bet stays: 3 can be kept with 10 energy.
        Assert.False(ladder.ActualizeState(10, out _));
    }

    [Fact]
    public void The_bet_changes_only_while_the_machine_stands_still()
    {
        using Machine machine = new();
        machine.Game.Click(machine.View.ButtonRateIncrease);
        Assert.Equal(BetButtons.Two, machine.Model.CurrentRate.Value);

        machine.Press();
        machine.Game.Click(machine.View.ButtonRateIncrease);
        Assert.Equal(BetButtons.Two, machine.Model.CurrentRate.Value);

        machine.Server.Answer(SlotType.Raid, SlotType.Raid, SlotType.Duel);
        machine.Game.Run(Machine.SpinTime);
        machine.Game.Click(machine.View.ButtonRateIncrease);
        // Three and not more, so the click during the spin was dropped and not saved up.
        Assert.Equal(BetButtons.Three, machine.Model.CurrentRate.Value);
    }

    [Fact]
    public void The_button_comes_with_the_first_raid_and_calls_for_high_bets_from_the_next_start_on()
    {
        using Machine machine = new(energy: 40);
        var button = machine.View.ButtonRateIncrease;
        var tutorials = machine.Game.Container.Resolve<ITutorialManager>();
        // Runs the game for 0.4 seconds before it looks, so that the animation has time to show.
        bool Calls()
        {
            machine.Game.Run(0.4);
            return button.RateIncreaseButtonAnimation.Children[0].Alpha > 0;
        }

        tutorials.RestoreTutorialPage("raid", 0, markAsFinished: false);
        machine.Controller.Init(machine.View);
        machine.Game.Step();
        Assert.False(button.Enabled);

        tutorials.RestoreTutorialPage("raid", 1, markAsFinished: true);
        machine.Game.Container.Resolve<GlobalEventsModel>().OnVillageRaidFinishedBeforeClouds.OnNext(Unit.Default);
        machine.Player.EnergyAmount.Value = 60;
        Assert.True(button.Enabled && button.SuperBetIsOn.Enabled);
        Assert.False(Calls());

        // Setting up again stands for the next start. Only then may the button call, although the
        // energy was already enough before.
        machine.Controller.Init(machine.View);
        Assert.True(Calls());
    }

    [Fact]
    public void Quick_presses_leave_one_word_about_the_bet_and_then_none()
    {
        using Machine machine = new();
        machine.Game.Click(machine.View.ButtonRateIncrease);
        machine.Game.Click(machine.View.ButtonRateIncrease);
        machine.Game.Run(1.2);
        // The second word replaces the first instead of joining it.
        Assert.Single(machine.View.BetInfoContainer.Children);

        machine.Game.Run(1.2);

        Assert.Empty(machine.View.BetInfoContainer.Children);
    }
}
