/*
 * Plays one round of the question from the finished village to the present, and checks that the
 * coins fly to the player panel and that the panel comes to rest again.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Game.Player.Hud;
using R3;

namespace HoardQuest.Game.Tests.RateUs;

/// <summary>The present for players who like the game.</summary>
public sealed class RateUsPresentTests
{
    [Fact]
    public void It_flies_to_its_counters() => PlayedGame.Play(
        static game =>
        {
            var counters = game.Stage.Find<PlayerPanel>()!;
            game.Container.Resolve<GlobalEventsModel>().OnGreatVillageFinished.OnNext(Unit.Default);
            game.Run(1);
            game.Press(Texts.RateusButtonYes);
            game.Run(1);
            game.Press(Texts.RateusButtonSure);
            // The flight must start within a second of the last press.
            game.Until(() => counters.IsReceiving, seconds: 1, what: "the present flies");
            game.Run(4);

            // After four seconds nothing may be left behind: no order, no receiving and no coins
            // held back.
            Assert.Equal((null, false, false), (counters.Order, counters.IsReceiving, counters.CoinValue.IsWaiting));
        },
        newcomer: static player => player.State.Village = VillageState.Empty(level: 3));
}
