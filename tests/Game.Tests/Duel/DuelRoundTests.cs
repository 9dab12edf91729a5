/*
 * Checks the rounds of a duel: turns, their time, repairs and the log. Each test begins a duel
 * through DuelGame, changes the player's table, the network or an answer of the server, and waits
 * with Until for what should follow. Until moves the server's clock with the game, while game.Run
 * is used for short stretches within a turn. A wait that runs out throws, so in several tests the
 * last wait is itself the check.
 */
using HoardQuest.Backend.Duel;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Protocol.Duel;
using R3;
using static System.StringComparison;

namespace HoardQuest.Game.Tests.Duel;

public sealed class DuelRoundTests
{
    [Fact]
    public void Who_throws_in_time_misses_no_turn_though_his_throw_was_lost() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            var clock = game.Game.Loop.RealTime;
            // A turn lasts 10 seconds, so after 8 there are about two left to throw in.
            double end = clock.Seconds + 8;
            duel.Until(() => clock.Seconds > end, 10, "his time is almost up");

            game.RefuseCalls(to: "guest/duel/dice");
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            // Four more seconds take it to 12, past the end of the turn, with the throw still
            // refused. Only then does the network work again.
            duel.Until(() => clock.Seconds > end + 4, 10, "his time is up");
            game.MendNetwork();
            // Also ends when the screen is gone, as the duel may be over by then. The check below
            // allows for that: a missing screen gives null, which isn't true.
            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true } or null, 60, "it is his turn again");

            Assert.NotEqual(true, DuelGame.ScreenOf(game)?.Warning.Enabled);
        },
        DuelGame.Prepare);

    [Fact]
    public void What_a_lesson_lets_the_rival_throw_holds_for_one_throw() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            duel.In(game, () => ((DuelController)game.Container.Resolve<IDuelController>()).DoDice(DiceResult.Nothing, DiceResult.Nothing));
            duel.Until(() => game.Network.Count("duel/move_bot_tutorial/") > 0, 60, "the rival has thrown");

            // The player doesn't throw, so his turn runs out and a new round comes, in which the
            // rival's throw must go to the ordinary address. The slash after move_bot keeps that
            // address apart from move_bot_tutorial.
            duel.Until(() => DuelGame.ScreenOf(game) is { Warning.Enabled: true }, 60, "he has missed his turn");

            duel.Until(() => game.Network.Count("duel/move_bot/") > 0, 30, "the rival throws what he likes");
        },
        DuelGame.Prepare);

    [Fact]
    public void The_dice_are_there_when_the_duel_has_been_counted_down() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Until(() => game.See<StartCounterController>() is not null, 60, "the duel is counted down");
            var screen = DuelGame.ScreenOf(game)!;
            Assert.False(screen.DiceButton.Interactable);

            duel.Until(() => screen.DiceButton.Interactable, 5, "the duel has begun");
            // Taken in the first frame in which the dice can be pressed. If they were still
            // sliding in, their place would differ after 2.5 seconds.
            float place = screen.DiceButtonContainer.Y;
            game.Run(2.5);

            Assert.Equal(screen.DiceButtonContainer.Y, place);
        },
        DuelGame.Prepare);

    [Fact]
    public void A_repair_that_would_take_the_last_coin_is_too_expensive() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            var screen = DuelGame.ScreenOf(game)!;

            // The server refuses to repair a whole castle, and takes nothing for it.
            long coins = game.Coins;
            duel.In(game, screen.HealButton.Click);
            game.Run(0.5);
            Assert.Equal((1, coins), (game.Network.Count("duel/repair"), game.Coins));

            long price = 0;
            game.Change(player =>
            {
                var table = DuelTable.Find(player)!;
                price = table.Rules.RepairPrice(table.Self.townHallCost);
                // Leaves the player with exactly the price. A repair must leave at least one coin,
                // so this isn't enough.
                player.TakeCoins(player.Coins - price);
                table.Change(table.Self with { hp = 50 });

                // Only the lesson itself gives repairs away, not the rest of its duel.
                table.Room = table.Room with { isTutorial = true };
                table.Save();
            });
            // Waits until the game knows of the damage; otherwise the click would again be about a
            // whole castle.
            duel.Until(() => screen.Arena.Player1.HP == 50, 5, "there is something to repair");
            duel.In(game, screen.HealButton.Click);
            game.Run(0.5);
            // Still the one request from before: the game itself has turned this repair down.
            Assert.Equal(1, game.Network.Count("duel/repair"));

            game.Change(static player =>
            {
                player.AddCoins(1);
                DuelTable.Find(player)!.Save();
            });
            duel.Until(() => screen.Coins.Value == price + 1, 5, "there is a coin more");
            duel.In(game, screen.HealButton.Click);
            // With price + 1 coins the repair goes through and brings 15 points, from 50 to 65.
            duel.Until(() => screen.Arena.Player1.HP == 65, 5, "the castle is repaired");
        },
        DuelGame.Prepare);

    [Fact]
    public void A_round_is_logged_from_the_request_for_it_to_the_next_one() => PlayedGame.Play(
        static game =>
        {
            string[] round =
            [
                "[DUEL] try next round: 0",
                "[DUEL] start...",
                "[DUEL] try next round: 1",
                "[Duel] ready to Round #1.",
                "[DUEL] start round timer for 10 seconds.",
                "[DUEL] Dice button click",
                "<color=red>Animations competed 1</color>",
                "<color=blue>Round end</color>",
                "[DUEL] Start checking 1",
                "[DUEL] was attacked",
                "[DUEL] try next round: 2",
            ];
            var duel = DuelGame.Begin(game);
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);

            // On a slow computer, the next round may begin in the same frame.
            duel.Until(() => Lines().Contains(round[^1]), 20, "round 2");

            // Only the first eleven lines are compared, because the second round may have logged
            // more by now.
            Assert.Equal(round, Lines().Take(round.Length));

            // Ignoring case lets both "[DUEL]" and "[Duel]" through; other lines of the log are
            // left out.
            IEnumerable<string> Lines() => game.Game.Systems.Log.Recent.Select(static line => line.Text)
                .Where(static text => text.StartsWith("[DUEL]", OrdinalIgnoreCase) || text.StartsWith("<color", Ordinal));
        },
        DuelGame.Prepare);

    [Fact]
    public void The_clock_runs_on_while_a_throw_is_shown() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            var clock = ((DuelController)game.Container.Resolve<IDuelController>()).CurrentTime;
            duel.In(game, DuelGame.ScreenOf(game)!.DiceButton.Click);
            int left = clock.CurrentValue;

            // The clock counts whole seconds, and both must pass within 2.5 seconds although the
            // throw is being shown.
            duel.Until(() => clock.CurrentValue == left - 2, 2.5, "two seconds have passed on the clock");
        },
        DuelGame.Prepare);

    [Fact]
    public void A_turn_that_runs_out_is_over_though_the_games_clock_is_a_moment_ahead() => PlayedGame.Play(
        static game =>
        {
            var duel = DuelGame.Begin(game);
            DateTimeOffset end = default;
            game.Change(player =>
            {
                end = DuelTable.Find(player)!.Room.roundEndTimestamp;
                player.AddCoins(1);
            });
            duel.Until(() => game.ServerTime.GetUtcNow() > end.AddSeconds(-0.1), 12, "his time is almost up");

            // Runs the game without DuelGame.Step, which is what advances the server's clock. The
            // game starts less than 0.1 seconds before the end and gets about 0.2 past it, while
            // the server's turn isn't over yet.
            game.Run(0.3);

            duel.Until(() => DuelGame.ScreenOf(game) is { Warning.Enabled: true }, 10, "he has missed his turn");
        },
        DuelGame.Prepare);

    [Fact]
    public void Whose_last_word_on_the_time_is_old_doesnt_count_down_for_an_hour() => PlayedGame.Play(
        static game =>
        {
            var anHourAgo = game.Game.Loop.RealTime.GetUtcNow().AddHours(-1);
            // Must be set before the duel begins, so that the answer to ready already carries the
            // old time.
            game.Alter("guest/duel/ready", $$"""{ "synchorizeData": { "currentTime": {{anHourAgo.ToUnixTimeMilliseconds()}} } }""");
            // Begin is the check: it gives up after 60 seconds if the dice can't be pressed, so a
            // countdown of an hour would fail here.
            var duel = DuelGame.Begin(game);
        },
        DuelGame.Prepare);
}
