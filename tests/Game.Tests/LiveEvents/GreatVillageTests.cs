/*
 * These tests move a player from village index 6 to 7, where a present is promised, or mark the
 * present as due, and follow its windows through restarts, lost answers and other windows. Some
 * drive the whole path from the server's state; others call TurnOnReward and then ShowRewardWindow
 * on the service to bring the present at a chosen moment. The player's books on the server decide
 * whether it was paid.
 */
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Game.LiveEvents.GreatVillage;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Protocol.LiveEvents;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Tests.LiveEvents;

/// <summary>A present that is promised in the eighth village, and comes with the next one.</summary>
public sealed class GreatVillageTests
{
    /// <summary>
    /// Index 7 is the eighth village, as indices start at zero. The promise must not appear again
    /// after a restart, and the present must pay once although answers to its claim get lost.
    /// </summary>
    [Fact]
    public void The_promise_is_told_once_and_kept_once_whatever_befalls_it() => PlayedGame.Play(
        game =>
        {
            game.Change(static player => player.State.Village = VillageState.Empty(7));
            game.SeeAtLast<GreatVillageGameEventWindow>();
            Assert.DoesNotContain(nameof(GreatVillageGameEventWindow), game.StartAgainAndWatch());

            game.Change(static player => player.State.Gifts.GreatVillageIsDue = true);
            game.StartAgain();
            game.SignIn();
            // Counting starts before the claim, so a repeated call that reported the finish twice
            // would show as 2.
            int finished = 0;
            game.Container.Resolve<GlobalEventsModel>().OnGreatVillageFinished.Subscribe(_ => finished++);
            game.LoseAnswers(to: "guest/greatvillage", every: 2);
            var window = game.WaitFor<GreatVillageGameEventRewardWindow>();
            // Read before the press, so the difference is the present alone: 5,000,000 coins, not
            // 10,000,000 after a claim that had to be repeated.
            long coins = game.BookedCoins;
            game.Press<GreatVillageGameEventRewardWindow>();
            game.Until(() => !window.Exists, what: "the present is taken");
            game.WaitFor<TemplateWindow>().Close();
            game.WaitFor<ChestWindow>();

            Assert.Equal(1, finished);
            Assert.Equal(coins + 5_000_000, game.BookedCoins);
            Assert.Equal(game.BookedCoins, game.Coins);
            Assert.True(game.Await(game.Documents.Get<Dictionary<string, RewardRecord>>(
                $"rewards/{game.Rest.UserId.CurrentValue}"))!["GreatVillageReward"].IsIssued);
        },
        newcomer: static player => player.State.Village = VillageState.Empty(6));

    /// <summary>
    /// The open hint window keeps the promise from being shown. The restart comes only after the
    /// service knows of the promise, so the test shows that an unseen promise outlasts the session.
    /// </summary>
    [Fact]
    public void A_promise_that_finds_the_player_busy_is_not_lost() => PlayedGame.Play(
        game =>
        {
            game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
            game.Change(static player => player.State.Village = VillageState.Empty(7));
            var service = game.Container.Resolve<GreatVillageGameEventService>();
            game.Until(() => service.IsPromised, what: "the present is promised");
            game.Run(3);
            game.StartAgain();
            game.SignIn();

            game.SeeAtLast<GreatVillageGameEventWindow>();
        },
        newcomer: static player => player.State.Village = VillageState.Empty(6));

    [Fact]
    public void The_present_comes_before_a_prize_that_was_won_on_the_way() => PlayedGame.Play(
        game =>
        {
            game.PassUntil("TropicalTime");
            game.Run(1);
            game.Change(static player => player.State.Gifts.GreatVillageIsDue = true);
            var service = game.Container.Resolve<GreatVillageGameEventService>();
            service.TurnOnReward();
            service.ShowRewardWindow();
            // 25 chips reach the first mark of the tropical event, so its prize is waiting while
            // the present is still open.
            game.Change(static player => new GameEventBook(player).AddChips(static _ => 25));
            game.Run(1);

            game.Press<GreatVillageGameEventRewardWindow>();
            game.WaitFor<TemplateWindow>().Close();

            // Waits for whichever window comes first. Waiting for the chest alone would also
            // succeed if the prize had come before it.
            game.Until(() => game.See<ChestWindow>() is not null || game.See<GameEventRewardWindow>() is not null, what: "something comes");
            Assert.Null(game.See<GameEventRewardWindow>());
            game.See<ChestWindow>()!.Close();
            game.WaitFor<GameEventRewardWindow>();
        },
        newcomer: EventTimes.InSixthVillage);

    [Fact]
    public void A_player_who_wants_to_spin_when_the_present_comes_sees_it_first() => PlayedGame.Play(game =>
    {
        var service = game.Container.Resolve<GreatVillageGameEventService>();
        var chest = game.Container.Resolve<IWindowManager>().Show(new DuelHintWindow());
        service.TurnOnReward();
        // The present is asked for while another window is open, so it can only come up once that
        // one closes.
        var window = service.ShowRewardWindow()!;
        game.Run(1);
        chest.Close();
        game.Until(() => window.ActivatableState != ActivatableState.Inactive, what: "the present comes");
        game.Run(0.1);
        // Clicks a point on the screen rather than a node, so the press goes to whatever lies
        // there while the present is just coming up. The window has to be still active two seconds
        // later.
        game.Click(new Vector2(540, 1700));
        game.Run(2);
        Assert.True(window.IsActive);

        game.Press<GreatVillageGameEventRewardWindow>();
        game.Until(() => !window.Canvas.Exists, what: "the present is taken");
    });
}
