/*
 * Plays the first spins of a new player in a whole game with its server, where the other slot
 * tests use a Machine that is answered by hand. The outcome of a spin is known to the game before
 * the reels stand, so the tests watch SpinIsRoll to tell the two moments apart.
 */
using HoardQuest.Game.App;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Slot;

public sealed class FirstSpinTests
{
    [Fact]
    public void A_new_player_comes_in_and_spins_for_the_energy_that_the_server_counts() => PlayedGame.Play(game =>
    {
        var player = game.Container.Resolve<IPlayerController>();
        var machine = game.Container.Resolve<ISlotGameModel>();
        var view = game.Stage.Scene!.World.Find<SlotGameView>()!;
        Assert.Equal(65, player.Model.EnergyAmount.CurrentValue);
        // The reels must stand before the next click, and the count of spins is compared only
        // then.
        for (int spin = 1; spin <= 3; spin++)
        {
            game.Click(view.SpinButtonViewController);
            Assert.True(machine.SpinIsRoll.CurrentValue);
            game.Until(() => !machine.SpinIsRoll.CurrentValue, what: "the reels stand");
            Assert.Equal(spin, player.NumSpins.CurrentValue);
        }

        Assert.Null(game.Stage.Permanent.Find<LoginScreen>());
    });

    [Fact]
    public void A_win_stays_secret_until_the_reels_stand_although_the_balances_are_told_meanwhile() => PlayedGame.Play(game =>
    {
        var player = game.Container.Resolve<IPlayerModel>();
        var machine = game.Container.Resolve<SlotGameModel>();
        long before = player.MoneyAmount.CurrentValue;
        // The request names Coins as the outcome, so the win doesn't depend on luck. The balance
        // is read before it, as the comparison at the end needs the old sum.
        game.Stage.Scene!.Container.Resolve<ISlotGameController>().Spin(
            new SlotMachineTurnDebugRequest { slotType = SlotType.Coins, multiplier = 1, activeGameEvents = [] });
        game.Run(1);

        // Fetches the balances while the reels still roll. The new sum must not show yet, or it
        // would give the win away.
        game.Await(game.Container.Resolve<IRESTService>().Get(new GameModelMainRequest()));

        Assert.True(machine.SpinIsRoll.Value);
        Assert.Equal(before, player.MoneyAmount.CurrentValue);
        game.Until(() => !machine.SpinIsRoll.Value, what: "the reels stand");
        Assert.True(machine.CurrentSlotWinCoins.Value > 0);
        Assert.Equal(before + machine.CurrentSlotWinCoins.Value, player.MoneyAmount.CurrentValue);
    });
}
