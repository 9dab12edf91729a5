/*
 * Plays whole games against one server and compares what a player sees with what the server has
 * booked. The first test takes Ann through a window, a second player, a restart in the middle of a
 * spin and a day's absence. The second repeats spins under four kinds of network trouble.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.App;

/// <summary>Evenings of players on one server, and all that a test can do to them.</summary>
public sealed class EveningTests
{
    [Fact]
    public void Ann_plays_on_whatever_happens_and_finds_everything_the_next_morning() => PlayedGame.Play(
        ann =>
        {
            Assert.Equal(4, ann.Container.Resolve<VillageModel>().Level);
            ann.Press<RaitingValue>();
            ann.WaitFor<TournamentWindow>().Close();

            using var ben = ann.Join();
            // The coins go to Ben alone; Ann, who began with a million, must still have more.
            ben.Change(player => player.AddCoins(500));
            Assert.Equal(ben.BookedCoins, ben.Coins);
            Assert.True(ann.Coins > ben.Coins);

            ann.Change(player => player.State.Shields = 2);
            // The answer isn't waited for. The game starts again with the spin under way, and
            // afterwards it must show what the server made of it.
            _ = ann.SendSpin();
            ann.StartAgain();
            ann.Enter();
            Assert.Equal(ann.BookedCoins, ann.Coins);
            Assert.Equal(2, ann.Container.Resolve<IPlayerModel>().GuardAmount.CurrentValue);

            var energy = ann.Container.Resolve<IPlayerModel>().EnergyAmount;
            ann.Change(player => player.TakeEnergy(player.Energy));
            Assert.Equal(0, energy.CurrentValue);
            // A day refills the empty energy up to its maximum and no further.
            ann.Pass(TimeSpan.FromDays(1));
            Assert.Equal(ann.Container.Resolve<IPlayerModel>().MaxEnergy.CurrentValue, energy.CurrentValue);
        },
        newcomer: player =>
        {
            player.AddCoins(1_000_000);
            player.State.Village = VillageState.Empty(level: 4);
        });

    [Fact]
    public void A_spin_is_booked_once_whatever_befalls_it() => PlayedGame.Play(game =>
    {
        foreach (var trouble in (Action[])
            [
                () => game.LoseAnswers(every: 2),
                () => game.DelayAnswers(TimeSpan.FromSeconds(9), every: 2),
                () => game.RefuseCalls(every: 2),
                () => game.DoubleCalls(every: 2),
            ])
        {
            long energy = game.ReadPlayer().energy;
            trouble();
            Assert.NotNull(game.Spin(SlotType.Coins));
            Assert.NotNull(game.Spin(SlotType.Coins));
            game.MendNetwork();
            // Two spins cost two energy, even if a call was doubled or had to be sent again.
            // Mending first keeps one trouble from running into the next.
            Assert.Equal(energy - 2, game.ReadPlayer().energy);
        }
    });
}
