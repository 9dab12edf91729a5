/*
 * Drives the slot machine against a scripted server that answers only when a test tells it to, so
 * each moment between press, answer and rest can be examined. A press takes the bet and sends a
 * request, the answer is told as received, and the end of the spin is told as finished. The tests
 * move time on themselves by stepping or running the game. xUnit creates the class anew for each
 * test, so machine and log start fresh.
 */
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.Debugging;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Tests.Slot;

public sealed class SpinTests : IDisposable
{
    private readonly Machine _machine = new();
    /// <summary>
    /// Keeps the order in which the model tells of outcomes. An outcome without a match leaves an
    /// empty place in the text, as in "received ".
    /// </summary>
    private readonly List<string> _told = [];

    public SpinTests()
    {
        _machine.Model.SlotGameResultReceived.Subscribe(result => _told.Add($"received {result.MatchValue}"));
        // Notes whether the reels still count as rolling at the moment of telling, because that
        // differs between a usual spin and one that is held back.
        _machine.Model.SlotGameResultFinishedSpin.Subscribe(result =>
            _told.Add($"finished {result.MatchValue}, rolls {_machine.Model.SpinIsRoll.Value}"));
    }

    public void Dispose() => _machine.Dispose();

    [Fact]
    public void A_press_takes_the_bet_and_moves_the_first_reel_in_the_next_frame()
    {
        _machine.Bet(BetButtons.Three);
        float[] before = Positions();

        _machine.Game.Stage.Touches.Press(new(540, 450));
        _machine.Game.Step();
        _machine.Game.Step();

        // The player starts with 50, so a bet of three leaves 47 at once, before any answer.
        Assert.Equal(47, _machine.Player.EnergyAmount.Value);
        Assert.Equal([true, false, false], Positions().Zip(before, static (now, then) => now != then));
        Assert.Equal(3, Assert.IsType<SlotMachineTurnRequest>(Assert.Single(_machine.Server.Requests)).multiplier);
    }

    [Fact]
    public void The_reels_stop_one_after_the_other_on_what_the_server_says()
    {
        List<int> stopped = [];
        // Skips the value that is there at the start. What follows counts the reels at rest, 1, 2,
        // 3, and falls back to 0 when the spin is over.
        _machine.Controller.FinishedRolls.Skip(1).Subscribe(stopped.Add);
        _machine.Press();
        _machine.Server.Answer(SlotType.Chest, SlotType.Energy, SlotType.Chest, coins: 900);
        Assert.Equal(["received DoubleChest"], _told);

        // A quarter of a second to full speed, one and a half at it, and three quarters to rest.
        _machine.Game.Run(2.4);
        Assert.Empty(stopped);
        // The first reel rests at 0.25 + 1.5 + 0.75 = 2.5 seconds. So 2.4 falls just short of it,
        // 2.55 just passes it, and by 3.15 the other two have followed.
        _machine.Game.Run(0.15);
        Assert.Equal([1], stopped);
        _machine.Game.Run(0.6);

        Assert.Equal([1, 2, 3, 0], stopped);
        Assert.Equal([SlotType.Chest, SlotType.Energy, SlotType.Chest], _machine.Symbols);
        // The finished outcome is told before the rolling flag falls, so a listener still sees a
        // turning machine.
        Assert.Equal(["received DoubleChest", "finished DoubleChest, rolls True"], _told);
        Assert.Equal(900, _machine.Player.MoneyAmount.Value);
    }

    [Fact]
    public void The_reels_turn_until_the_server_answers_and_then_stop_at_once()
    {
        _machine.Press();
        _machine.Game.Run(200);
        Assert.True(_machine.Model.SpinIsRoll.Value);

        _machine.Server.Answer(SlotType.Raid, SlotType.Duel, SlotType.Energy);
        // Little more than the 0.75 seconds of braking. After a late answer the reels must brake
        // together, as there is no time left for one to wait for another.
        _machine.Game.Run(0.8);

        Assert.Equal([SlotType.Raid, SlotType.Duel, SlotType.Energy], _machine.Symbols);
        Assert.False(_machine.Model.SpinIsRoll.Value);
    }

    [Fact]
    public void A_reel_brakes_over_exactly_one_turn_of_its_strip()
    {
        _machine.Press();
        _machine.Server.Answer(SlotType.Chest, SlotType.Energy, SlotType.Chest);
        // Braking begins at 0.25 + 1.5 = 1.75 seconds, so the first reel is 0.2 seconds into it.
        _machine.Game.Run(1.95);

        var reel = _machine.View.ContainerController.ListContainerControllers[0].View;
        Assert.InRange(reel.BlurValue, 0.5f, 0.9f);
        // With the blur at 1 the strip is one whole height away from its goal, and with the blur
        // at 0 it lies at minus the symbol's place. Between them the way left shrinks in step with
        // the blur.
        Assert.Equal((reel.List.ListHeight * reel.BlurValue) - reel.List.Icons[SlotType.Chest].StripPlace, reel.StripPosition, 0.1f);
    }

    [Fact]
    public void The_reels_turn_evenly_on_a_screen_of_75_Hz()
    {
        _machine.Game.Frame = 1.0 / 75;
        _machine.Press();
        // After one second the reel runs at full speed, and the 20 frames measured take only 0.27
        // seconds more, so braking doesn't disturb them.
        _machine.Game.Run(1);

        List<float> ways = [];
        for (int frame = 0; frame < 20; frame++)
        {
            float before = Positions()[0];
            _machine.Game.Step();
            float length = _machine.View.ContainerController.ListContainerControllers[0].View.List.ListHeight;
            // The position falls and wraps round at the strip's end. With a length of 1000, a move
            // from 10 to 990 gives (10 - 990 + 1000) % 1000 = 20.
            ways.Add((before - Positions()[0] + length) % length);
        }

        // A single frame without movement would make the quotient infinite, so this also catches
        // reels that skip frames.
        Assert.InRange(ways.Max() / ways.Min(), 1, 1.2f);
    }

    [Fact]
    public void Who_presses_again_while_the_reels_turn_pays_nothing()
    {
        _machine.Press();
        _machine.Press();
        _machine.Press();

        Assert.Single(_machine.Server.Requests);
        Assert.Equal(49, _machine.Player.EnergyAmount.Value);
    }

    [Theory]
    [InlineData(SlotType.Attack)]
    [InlineData(SlotType.Raid)]
    public void Who_presses_on_while_a_visit_is_announced_pays_nothing_on_his_return(SlotType outcome)
    {
        _machine.Press();
        _machine.Server.Answer(outcome, outcome, outcome);
        _machine.Game.Until(() => _machine.Model.IsWaiting.Value == SlotGameModel.WaitingType.Delay);
        // This press must be forgotten, unlike one made while an energy win is played out, which
        // is kept for later.
        _machine.Press();

        // The same event ends the wait after a raid as well as after an attack.
        _machine.Game.Container.Resolve<GlobalEventsModel>().OnVillageAttackFinished.OnNext(Unit.Default);
        _machine.Game.Run(0.5);
        Assert.Single(_machine.Server.Requests);

        _machine.Press();
        Assert.Equal(2, _machine.Server.Requests.Count);
    }

    /// <summary>
    /// The flag says whether the player is asked about the connection. That happens when no usable
    /// reply came, but not when the server did answer, even without a record.
    /// </summary>
    public static TheoryData<string, Action<object>, bool> Failures => new()
    {
        { "an error", static server => ((ScriptedServer)server).Fail(), true },
        { "no answer", static server => ((ScriptedServer)server).GiveUp(), true },
        {
            "a refusal",
            static server => ((ScriptedServer)server).Answer(new SlotMachineTurnParameters { outOfEnergy = true, numSpins = 3 }),
            false
        },
        { "an answer without its record", static server => ((ScriptedServer)server).Answer(new SlotMachineTurnParameters()), false },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void A_spin_that_failed_wins_nothing_and_shows_the_true_energy(string what, Action<object> fail, bool asksForConnection)
    {
        // Differs from the 50 that the game starts with, so 33 on display can only have come from
        // the server.
        _machine.ServerEnergy = 33;
        // Starts out filled, so that null at the end proves that the callback ran and was given
        // null.
        SlotMachineTurnResponse? heard = new();
        _machine.Controller.Spin(new SlotMachineTurnRequest { multiplier = 1 }, response => heard = response);
        _machine.Game.Step();
        fail(_machine.Server);
        _machine.Game.Run(Machine.SpinTime);

        Assert.Null(heard);
        // The reels still come to rest after a failure, on three symbols that make no match.
        Assert.Equal([SlotType.Attack, SlotType.Attack, SlotType.Energy], _machine.Symbols);
        Assert.Equal(["received ", "finished , rolls True"], _told);
        Assert.Equal(SlotGameModel.WaitingType.None, _machine.Model.IsWaiting.Value);
        Assert.Equal(33, _machine.Player.EnergyAmount.Value);
        // The null test binds more tightly than the comparison, so this compares the flag with
        // whether the window is there.
        Assert.True(asksForConnection == _machine.Window(InternetDialogueWindow.Id) is not null, what);
    }

    [Fact]
    public void An_outcome_that_is_held_back_is_told_although_the_reels_have_stopped()
    {
        using ReactiveProperty<bool> trigger = new(false);
        // While the trigger is false the outcome is held back, even though the answer is in and
        // the reels run out.
        _machine.Controller.Spin(new SlotMachineTurnDebugRequest { slotType = SlotType.Coins, multiplier = 1 }, null, trigger);
        _machine.Game.Step();
        _machine.Server.Answer(SlotType.Coins, SlotType.Coins, SlotType.Coins, coins: 70);
        _machine.Game.Run(Machine.SpinTime);
        Assert.Empty(_told);
        Assert.False(_machine.Model.SpinIsRoll.Value);

        trigger.Value = true;

        // Both are told as soon as the trigger turns true, and by then nothing rolls any more,
        // hence False here.
        Assert.Equal(["received Coins", "finished Coins, rolls False"], _told);
        Assert.Equal(70, _machine.Player.MoneyAmount.Value);
    }

    [Fact]
    public void Without_the_energy_for_the_bet_nothing_turns()
    {
        // The server must be short as well. With too little energy on display, a press goes by
        // what the server has, and would spin if that were enough.
        _machine.Player.EnergyAmount.Value = _machine.ServerEnergy = 2;
        _machine.Bet(BetButtons.Three);

        _machine.Press();

        Assert.Empty(_machine.Server.Requests);
        Assert.False(_machine.Model.SpinIsRoll.Value);
        Assert.Equal(2, _machine.Player.EnergyAmount.Value);
    }

    [Fact]
    public void Energy_that_came_in_on_another_computer_is_there_for_the_next_press()
    {
        _machine.Player.EnergyAmount.Value = 0;
        _machine.ServerEnergy = 30;

        _machine.Press();

        Assert.Single(_machine.Server.Requests);
        Assert.Equal(29, _machine.Player.EnergyAmount.Value);
    }

    [Fact]
    public void A_press_while_an_outcome_is_played_out_waits_for_a_window_that_opens_meanwhile()
    {
        _machine.Press();
        _machine.Server.Answer(SlotType.Energy, SlotType.Energy, SlotType.Energy, energy: 4);
        _machine.Game.Until(() => _machine.Model.IsWaiting.Value == SlotGameModel.WaitingType.Delay);
        // The press is remembered, but it needs both the end of the wait and a closed window
        // before it becomes a second request.
        _machine.Press();
        var window = _machine.Game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
        _machine.Game.Run(Machine.SpinTime);
        Assert.Single(_machine.Server.Requests);

        window.Close();
        _machine.Game.Run(0.1);

        Assert.Equal(2, _machine.Server.Requests.Count);
    }

    [Fact]
    public void A_win_is_not_seen_before_the_reels_stop()
    {
        _machine.Server.SyncData.Value = new SyncDataModel { force = true };

        _machine.Press();

        // No frame has run since the press, so the flag has to fall within the press itself.
        Assert.False(_machine.Server.SyncData.Value.force);
    }

    [Fact]
    public void A_spin_waits_until_rewards_have_been_handed_out_and_only_one_does()
    {
        using Rewards rewards = new();
        _machine.Game.Container.Bind<IGameEventCoinsProcessor>().FromInstance(rewards);
        _machine.Press();
        // The second press must not queue another spin, so one request goes out when the rewards
        // close.
        _machine.Press();
        Assert.Empty(_machine.Server.Requests);

        rewards.IsOpen.Value = false;
        _machine.Game.Run(0.1);

        Assert.Single(_machine.Server.Requests);
    }

    [Fact]
    public void A_spin_that_waits_for_rewards_is_called_off_when_the_player_leaves_the_machine()
    {
        using Rewards rewards = new();
        _machine.Game.Container.Bind<IGameEventCoinsProcessor>().FromInstance(rewards);
        _machine.Press();

        Assert.True(_machine.Controller.DisableAutospin());
        rewards.IsOpen.Value = false;
        _machine.Game.Run(0.1);
        Assert.Empty(_machine.Server.Requests);

        // Only the waiting spin was called off. The machine takes the next press as usual.
        _machine.Press();
        Assert.Single(_machine.Server.Requests);
    }

    [Fact]
    public void A_spin_that_waits_for_rewards_is_called_off_when_another_player_signs_in()
    {
        using Rewards rewards = new();
        _machine.Game.Container.Bind<IGameEventCoinsProcessor>().FromInstance(rewards);
        _machine.Press();

        _machine.Server.UserId.Value = "another player";
        rewards.IsOpen.Value = false;
        _machine.Game.Run(0.1);

        Assert.Empty(_machine.Server.Requests);
    }

    [Fact]
    public void A_chosen_outcome_takes_the_place_of_the_next_spin()
    {
        _machine.Press();
        // Called while a spin is under way, this sends nothing yet. The choice is kept and goes
        // out with the next press as a debug request.
        _machine.Controller.DebugSpin(SlotType.Energy);
        _machine.Server.Answer(SlotType.Raid, SlotType.Duel, SlotType.Energy);
        _machine.Game.Run(Machine.SpinTime);
        _machine.Press();

        Assert.Equal(SlotType.Energy, Assert.IsType<SlotMachineTurnDebugRequest>(_machine.Server.Requests[^1]).slotType);
    }

    [Fact]
    public void A_developer_presses_for_what_he_wants_to_see()
    {
        // The usual controller must let go of the view first, so that only the debug controller
        // answers to it.
        _machine.Controller.Dispose();
        _machine.Game.Container.Create<SlotGameDebugController>().Init(_machine.View);
        _machine.Game.Step();

        _machine.Game.Click(_machine.View.FindAll<Button>().Single(static button => button.Caption?.Text == "DoubleChest"));

        Assert.Equal(SlotType.DoubleChest, Assert.IsType<SlotMachineTurnDebugRequest>(Assert.Single(_machine.Server.Requests)).slotType);
    }

    /// <summary>
    /// Copies the positions into a new array, so an earlier reading stays as it was while the reels
    /// move on.
    /// </summary>
    private float[] Positions() =>
        [.. _machine.View.ContainerController.ListContainerControllers.Select(static reel => reel.View.StripPosition)];

    /// <summary>
    /// Holds spins back from the start, because IsOpen begins as true. A test lets them go by
    /// setting it to false.
    /// </summary>
    private sealed class Rewards : IGameEventCoinsProcessor, IDisposable
    {
        public ReactiveProperty<bool> IsOpen { get; } = new(true);

        public ReadOnlyReactiveProperty<bool> LockedByGetCoinsWindow => IsOpen;

        public void Dispose() => IsOpen.Dispose();
    }
}
