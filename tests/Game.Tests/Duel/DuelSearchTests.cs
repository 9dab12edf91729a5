/*
 * Leads a running game from the search window to the arena, and checks what the player sees and
 * which tokens he is left with. PlayedGame.Play gets a script and a step that sets up the player
 * in the backend; the script clicks, then waits with Until, because answers take time to come.
 * Delays and standstills are put on the network before the search whose requests they are meant to
 * hit. DuelGame drives the search for one or two games, and a throwable die or a window tells how
 * it ended.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.TutorialPages;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Duel;

/// <summary>The way into the arena.</summary>
public sealed class DuelSearchTests
{
    /// <summary>
    /// The limit lies between the two cases: 99 is still written out, while 100 is the first number
    /// to be cut to "99+".
    /// </summary>
    [Theory]
    [InlineData(99, "99")]
    [InlineData(100, "99+")]
    public void Who_has_more_tokens_than_the_arena_has_room_for_sees_that_there_are_more(long tokens, string shown)
    {
        DuelScreen screen = new(new Random(1));

        screen.ShowTokens(tokens);

        Assert.Contains(screen.FindAll<Label>(), label => label.Text == shown);
    }

    [Fact]
    public void Who_has_used_his_last_token_on_another_computer_sees_so_when_he_looks_for_a_rival() => PlayedGame.Play(
        static game =>
        {
            var player = game.Container.Resolve<IPlayerController>();
            // Only the game believes in this token, since the second lambda has taken them all
            // from the backend's player. Without it the test wouldn't start from a game that is
            // behind the server.
            player.SetDuelTokensValue(1);
            game.Container.Resolve<IWindowManager>().Show(
                new DuelWindow(game.Container.Resolve<ISettingsRepository>().GetSettings<DuelSettings>()));
            game.Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true }, what: "a rival can be looked for");

            game.Click(game.WaitFor<DuelWindow>().FindButton);

            // Nothing in this script lowers the game's number, so the zero has to come from what
            // follows the click.
            game.Until(() => player.Model.DuelTokensAmount.CurrentValue == 0, what: "the token has gone");
            Assert.Contains(game.See<DuelWindow>()!.FindAll<Label>(), static label => label.Text == "0");
        },
        static player =>
        {
            DuelGame.Prepare(player);
            player.TakeDuelTokens(player.DuelTokens);
        });

    [Fact]
    public void A_computer_that_stands_still_before_the_arena_still_brings_its_player_in() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            // With this option SetResult only schedules the held request to go on, instead of
            // running it inside the script's own call.
            TaskCompletionSource standstill = new(TaskCreationOptions.RunContinuationsAsynchronously);
            bool isBeforeArena = false;
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                // The flag lets just the first request to the arena stand still; those that come
                // after it pass at once.
                if (!isBeforeArena && request.RequestUri!.AbsolutePath.Contains("/duels/", StringComparison.Ordinal))
                {
                    isBeforeArena = true;
                    using (game.Game.Loop.LetTimePass())
                    using (game.Game.Loop.LetTimePass())
                    {
                        // Waiting with the token lets a cancelled request end, even if the
                        // standstill is never lifted.
                        await standstill.Task.WaitAsync(cancellation);
                    }
                }

                return await pass(request, cancellation);
            };
            duel.Search(game);
            duel.Until(() => isBeforeArena, 60, "the arena is near");

            // The server's clock and the game's loop leap by the same 17, the loop in a single
            // step. The request is released only afterwards, so the leap falls into the time
            // before the arena.
            game.ServerTime.Advance(TimeSpan.FromSeconds(17));
            game.Game.Loop.Step(17);
            standstill.SetResult();

            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 30, "he can throw");
        },
        DuelGame.Prepare);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whose_arena_never_comes_has_his_token_back_as_he_is_told(bool isAwaited) => PlayedGame.Play(
        game =>
        {
            // Read before the search, because the count has to be the same again at the end.
            long tokens = game.ReadPlayer().duelTokens;
            using var rival = isAwaited ? game.Join(DuelGame.Prepare) : null;
            DuelGame duel = rival is null ? new(game) : new(game, rival);
            TaskCompletionSource standstill = new(TaskCreationOptions.RunContinuationsAsynchronously);
            game.Network.Trouble = async (request, pass, cancellation) =>
            {
                // Unlike a single standstill, this holds each request to the arena, so a repeated
                // one doesn't get through either.
                if (request.RequestUri!.AbsolutePath.Contains("/duels/", StringComparison.Ordinal))
                {
                    using (game.Game.Loop.LetTimePass())
                    using (game.Game.Loop.LetTimePass())
                    {
                        await standstill.Task.WaitAsync(cancellation);
                    }
                }

                return await pass(request, cancellation);
            };
            duel.Search(game);
            if (rival is not null)
            {
                duel.Search(rival);
            }

            duel.Until(() => game.See<DuelMissedWindow>() is not null, 60, "he is told that he has missed it");
            // The held requests are let go only after the player has been told. Their late answers
            // then meet a game that has given up the duel, and the second that follows gives them
            // time to do harm.
            game.MendNetwork();
            standstill.SetResult();
            game.Run(1);
            game.Click(new Vector2(540, 60));
            game.Run(0.5);

            Assert.Null(game.See<DuelMissedWindow>());
            Assert.Equal(tokens, game.ReadPlayer().duelTokens);
        },
        DuelGame.Prepare);

    [Fact]
    public void The_door_follows_the_tokens_whenever_they_are_told() => PlayedGame.Play(
        static game =>
        {
            var door = game.Stage.Find<DuelButtonController>()!;
            // Waiting for the door to be enabled makes the check below one of a working door, not
            // of one that hasn't started.
            game.Until(() => door.Enabled);
            Assert.False(door.Opened);

            game.Change(static player => player.AddDuelTokens(1));
            game.Until(() => door.Opened, 2);

            game.Change(static player => player.TakeDuelTokens(1));
            game.Until(() => !door.Opened, 2);
        },
        static player => player.State.Village = VillageState.Empty(3));

    [Fact]
    public void Who_presses_for_a_duel_without_a_token_while_shields_are_won_no_longer_spins_after_them() => PlayedGame.Play(
        static game =>
        {
            var machine = game.Container.Resolve<SlotGameModel>();
            var spin = game.See<SlotGameView>()!.SpinButtonViewController;
            // Fixes the outcome of the spin, so that a shield is won and the machine comes to the
            // Delay state that the next wait needs.
            game.Alter("guest/random", """{"slotMachineTurn":{"leftTarget":1,"middleTarget":1,"rightTarget":1,"shield":1}}""");
            game.Click(spin);
            game.Until(() => machine.IsWaiting.Value == SlotGameModel.WaitingType.Delay, what: "a shield flies to its place");
            // This second press falls into the delay and asks for a further spin, which the press
            // on the duel button must call off.
            game.Click(spin);

            game.Click(game.See<DuelButtonController>()!);
            game.WaitFor<DuelHintWindow>();
            // Leaves time for a spin that was still remembered to start; checking at once would
            // miss it.
            game.Run(5);

            Assert.Equal((SlotGameModel.WaitingType.None, false), (machine.IsWaiting.Value, machine.SpinIsRoll.Value));
        },
        static player => player.State.Village = VillageState.Empty(3));

    // A second search for the tutorial duel leads to the same room.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_searches_anew_before_his_first_search_is_answered_comes_to_the_duel(bool staysSlow) => PlayedGame.Play(
        game =>
        {
            DuelGame duel = new(game);
            // The window is closed one second after the click, while the answer is held back for
            // four, so the second search starts with the first one unanswered.
            game.DelayAnswers(TimeSpan.FromSeconds(4), to: "guest/duel/join");
            Search();
            game.Run(1);
            game.See<DuelWindow>()!.Close();
            // Once mended, the network can answer the second search ahead of the first; otherwise
            // both are slow. Either order has to end in a duel.
            if (!staysSlow)
            {
                game.MendNetwork();
            }

            Search();

            duel.Until(() => DuelGame.ScreenOf(game) is { DiceButton.Interactable: true }, 60, "the duel has begun");

            void Search()
            {
                game.Container.Resolve<IWindowManager>().Show(new DuelWindow(null));
                game.Until(() => game.See<DuelWindow>() is { FindButton.Interactable: true });
                game.Click(game.WaitFor<DuelWindow>().FindButton);
            }
        },
        DuelGame.PrepareFirst);

    [Fact]
    public void The_first_duel_is_explained_also_if_the_player_goes_there_before_the_greeting()
    {
        using var game = PlayedGame.Open(DuelGame.PrepareFirst);
        game.SignIn();
        DuelGame duel = new(game);
        // The script signs in by itself instead of using Play, and goes on as soon as the loader
        // lets go, to be at the duel before the greeting.
        duel.Until(() => !game.Container.Resolve<LoaderScreenManager>().IsLocked, 10, "the game can be played");

        duel.GoToFirst(game);

        duel.Until(() => game.See<LessonView>() is not null, 30, "the duel is explained");
    }
}
