/*
 * Checks in a played game that counters held for a coming reward stay held after an earlier one
 * has ended, and on a bare stage which shield place is next.
 */
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Tests.Slot.Show;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Player;

public sealed class PlayerPanelTests
{
    [Fact]
    public void The_end_of_a_present_leaves_the_counters_to_the_next_one() => PlayedGame.Play(static game =>
    {
        var counters = game.Stage.Find<PlayerPanel>()!;
        counters.Receive([new RewardItem(ResourceType.Coins, 1000)], new Vector2(540, 960), order: 1001);
        game.Until(() => !counters.IsReceiving, what: "the coins have arrived");

        // Both holds are taken just after the first coins have landed; three seconds later they
        // must still stand, so nothing left over from that reward may reset them.
        var waiting = counters.AwaitGoods();
        var raised = counters.RiseAbove(order: 1003, withEnergy: true);
        game.Run(3);
        Assert.Equal((1003, true), (counters.Order, counters.CoinValue.IsWaiting));

        // Disposing the two handles is what gives the order back to null and ends the waiting.
        waiting.Dispose();
        raised.Dispose();
        Assert.Equal((null, false), (counters.Order, counters.CoinValue.IsWaiting));
    });

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    public void The_next_shield_flies_to_the_first_free_place(int shields, int place)
    {
        using ShowStage stage = new();
        stage.Player.GuardAmount.Value = shields;
        var row = stage.Game.Stage.Permanent.Add(new PlayerPanel()).Shields;
        // Places count from 0, so with one shield held the next goes to Children[1].
        Assert.Same(row.Children[place], row.LastShield);
    }
}
