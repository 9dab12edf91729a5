/*
 * Checks the effects that show a win: coins flying to their counter, the corgi, shields, and
 * energy on its way to its bar. The tests start effects directly on a stage, without a spin or a
 * server, and step through game time to catch the moment in which a counter, a callback or a
 * report changes. The balance in the player model is often ahead of the counter on the screen, and
 * much of what is checked here is that the counter catches up at the right time and loses nothing.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Effects;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Slot.Show;

public sealed class OutcomeEffectsTests : IDisposable
{
    private readonly ShowStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Coins_that_have_arrived_are_counted_to_the_end_while_the_next_are_on_their_way()
    {
        var counter = _stage.Panel.CoinValue.Find<Label>()!;
        _stage.Player.MoneyAmount.Value = 5000;
        _stage.Game.Run(0.2);
        // The counter is still on its way to 5,000 when it is told to wait. It must finish that
        // count and hold back only the 1,000 that come afterwards.
        _stage.Panel.CoinValue.IsWaiting = true;
        _stage.Player.MoneyAmount.Value = 6000;
        _stage.Game.Run(2);
        Assert.Equal("5,000", counter.Text);

        _stage.Panel.CoinValue.IsWaiting = false;
        _stage.Game.Run(2);
        Assert.Equal("6,000", counter.Text);
    }

    [Fact]
    public void The_counter_waits_for_the_first_coin_and_then_counts_them_all()
    {
        var counter = _stage.Panel.CoinValue.Find<Label>()!;
        _stage.Player.MoneyAmount.Value = 5000;
        _stage.Effects.CoinWinEffect.Play(ThreeOf(SlotType.Coins), 5000);
        // The model has all 5,000 from the start, but the counter stays at 0 until the first coin
        // lands, between 0.7 and 1.2 seconds after the start.
        _stage.Game.Run(0.7);
        Assert.Equal("0", counter.Text);

        _stage.Game.Run(0.5);
        Assert.NotEqual("0", counter.Text);

        // A second win while coins still fly must not lose the first.
        _stage.Player.MoneyAmount.Value = 6000;
        _stage.Effects.CoinWinEffect.Play(OneOf(SlotType.Coins), 1000);
        _stage.Game.Run(3);
        Assert.Equal("6,000", counter.Text);
    }

    [Fact]
    public void A_chests_coins_arrive_also_when_the_next_spin_comes_before_it_opens()
    {
        var counter = _stage.Panel.CoinValue.Find<Label>()!;
        _stage.Player.MoneyAmount.Value = 5000;
        _stage.Effects.CoinWinEffect.Play(ThreeOf(SlotType.Chest), 5000);
        _stage.Game.Run(0.5);
        // The next spin pushes the effect aside before the chest has opened. The coins are still
        // owed: none is counted at 1.2 seconds, and all of them are by 3.2.
        _stage.Effects.CoinWinEffect.StepAside();
        _stage.Game.Run(0.7);
        Assert.Equal("0", counter.Text);

        _stage.Game.Run(2);
        Assert.Equal("5,000", counter.Text);
        Assert.False(_stage.Effects.CoinWinEffect.IsPlaying);
    }

    [Theory]
    [InlineData(SlotType.Coins)]
    [InlineData(SlotType.Chest)]
    public void The_corgi_is_glad_about_a_great_win_and_gone_when_it_is_over(SlotType symbol)
    {
        var mountain = _stage.Game.Stage.Find<CoinMountain>()!;
        var corgi = mountain.Find<Figure>()!;
        _stage.Effects.CoinWinEffect.Play(ThreeOf(symbol), 5000);
        _stage.Game.Run(0.5);
        _stage.Effects.CoinWinEffect.StepAside();
        _stage.Game.Run(0.1);
        // The second win starts while the first is being cleared away. The end of the first must
        // not take the corgi from the second.
        _stage.Effects.CoinWinEffect.Play(ThreeOf(symbol), 5000);
        _stage.Game.Run(1.2);
        Assert.True(corgi.IsOn);

        _stage.Game.Until(() => !corgi.IsOn, 1);
        // Only the corgi leaves. The mountain that it belongs to stays.
        Assert.True(mountain.IsOn);
    }

    [Fact]
    public void The_corgi_on_the_machine_ducks_while_it_rolls_and_is_never_in_two_places()
    {
        var place = _stage.View.SlotGameSkin.Corgi;
        var corgi = place.Find<Figure>()!;
        _stage.Game.Run(1);
        float looking = corgi.Y;

        place.Duck();
        _stage.Game.Run(0.3);
        // Still visible but lower than before, as a smaller Y is further down here.
        Assert.True(corgi.IsOn && corgi.Y < looking);

        place.Watch(ThreeOf(SlotType.Coins));
        _stage.Game.Run(0.3);
        // A coin win shows the corgi elsewhere, so this one has to be hidden meanwhile.
        Assert.False(corgi.IsOn);

        _stage.Game.Run(3);
        // The height is compared exactly, so the movement has to end where it began and not just
        // close to it.
        Assert.Equal((true, looking), (corgi.IsOn, corgi.Y));

        // Icons of events take his place.
        place.MakeRoom(events: 3);
        _stage.Game.Run(0.6);
        Assert.False(corgi.IsOn);
    }

    [Fact]
    public void Two_hundred_coins_fly_without_new_memory()
    {
        // The game reads a sound in each of its first frames.
        _stage.Game.Run(2);
        _stage.Effects.CoinWinEffect.Play(ThreeOf(SlotType.Coins), 5000, bet: 100);
        // The effect may allocate while it starts. Only the flight itself is measured.
        _stage.Game.Run(0.5);
        // Counts what this thread allocates, so work on other threads does not disturb the result.
        // A single object created in any of the 20 frames makes the test fail.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < 20; frame++)
        {
            _stage.Game.Step();
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Won_shields_join_the_village_one_by_one()
    {
        _stage.Effects.PlayGuardAnimation(1, 0, 0, id: 2);
        _stage.Effects.PlayGuardAnimation(1, 0, 0.3f, id: 1);
        // Each call runs the clock further and the array is filled from left to right, so the
        // readings are taken at 2.35, 2.45, 2.65 and 2.75 seconds. The second shield starts 0.3
        // seconds after the first and arrives just as much later.
        int Shields(double after)
        {
            _stage.Game.Run(after);
            return _stage.Player.GuardAmount.Value;
        }

        Assert.Equal([0, 1, 1, 2], (int[])[Shields(2.35), Shields(0.1), Shields(0.2), Shields(0.1)]);
    }

    [Theory]
    [InlineData(3, "receive_as_reward 3")]
    [InlineData(-2, "buy -2")]
    [InlineData(0, null)]
    public void Energy_is_reported_once_it_has_arrived(long energy, string? report)
    {
        int calls = 0;
        _stage.Effects.PlaySmokeEnergyAnimation(energy, () => calls++);
        _stage.Game.Run(0.5);
        Assert.Equal(0, calls);

        // A second animation without energy starts while the first is under way. Neither may drop
        // the other's callback.
        _stage.Effects.PlaySmokeEnergyAnimation(0, () => calls++);
        _stage.Game.Until(() => calls > 0, 3);
        // Until stops in the first frame with a call, so a count of 2 means that both were called
        // together. SingleOrDefault throws on a second report, and gives null when zero energy was
        // reported by nobody.
        Assert.Equal((2, report), (calls, _stage.Reports.SingleOrDefault()));
    }

    [Fact]
    public void Shields_too_many_turn_into_energy()
    {
        bool isOver = false;
        // No shield finds a place and two are left over. They are reported as two energy, and the
        // number of shields stays as it was.
        _stage.Effects.PlayGuardAnimation(0, 2, 0, () => isOver = true);
        _stage.Game.Until(() => isOver, 5);

        Assert.Equal("receive_as_reward 2", Assert.Single(_stage.Reports));
        Assert.Equal(0, _stage.Player.GuardAmount.Value);
    }

    [Fact]
    public void An_outcome_without_a_picture_is_named()
    {
        var problem = Assert.Throws<NotSupportedException>(() =>
            SlotGameFxStudioController.OfSlotMachine.GetIconTexture(SlotGameFxType.DuelHealFx));
        Assert.Equal("There is no source for icon type DuelHealFx", problem.Message);
    }

    [Fact]
    public void Coins_that_are_started_anew_forget_who_waited_for_the_first()
    {
        List<string> heard = [];
        var coins = _stage.Game.Stage.Permanent.Add(new CoinsSystem());
        coins.Play(3, () => heard.Add("first"));
        _stage.Game.Run(1);
        // One second has passed when the coins start again. The first run would have ended within
        // the 2.9 seconds that follow, so the silence shows that its callback is gone, and the
        // second is heard about three seconds after its own start.
        coins.Play(3, () => heard.Add("second"));
        _stage.Game.Run(2.9);
        Assert.Empty(heard);

        _stage.Game.Run(0.2);
        Assert.Equal(["second"], heard);
    }

    /// <summary>
    /// Uses the controller's own evaluation, so the effects get the same kind of result as after a
    /// real spin.
    /// </summary>
    private static SlotValueResult ThreeOf(SlotType symbol) =>
        SlotGameController.ToSlotValueResult(new() { leftTarget = symbol, middleTarget = symbol, rightTarget = symbol });

    /// <summary>
    /// Attack and raid pay nothing beside it, so coins come out as a single coin.
    /// </summary>
    private static SlotValueResult OneOf(SlotType symbol) =>
        SlotGameController.ToSlotValueResult(new() { leftTarget = symbol, middleTarget = SlotType.Attack, rightTarget = SlotType.Raid });
}
