/*
 * Plays through what happens when other players act on a running player's village or coins. Most
 * tests change the player's stored state through game.Change, then let game time pass until
 * VisitorNews or the house models show the result. Game state arrives with a delay, so the tests
 * wait with Until, Run or Await before they assert. Two tests hold back a server answer to place
 * an event between a request and its reply, and the last one restarts the game to see which news
 * survives.
 */
using HoardQuest.Backend.Players;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

/// <summary>A player whom others visit during the game.</summary>
public sealed class VisitorTests
{
    [Fact]
    public void Who_has_lost_coins_while_he_plays_sees_it_and_finds_the_visit_in_his_news() => PlayedGame.Play(static game =>
    {
        // Read before the change, so the loss is checked against whatever balance the game started
        // with.
        long coins = game.Coins;
        var news = game.Container.Resolve<VisitorNews>();
        game.Change(static player =>
        {
            player.AddCoins(-1000);
            player.State.News = [new NewsState(InteractionType.Raid, "Boris", "1", player.Call.Now)];
        });

        game.Until(() => news.Visitors.Length > 0, what: "the news have come");

        Assert.Equal("Boris", Assert.Single(news.Visitors).Enemy.Name.CurrentValue);
        // Polled rather than asserted, because the arrival of the news doesn't prove that the
        // displayed balance has followed.
        game.Until(() => game.Coins == coins - 1000, what: "the coins are gone");
    });

    [Fact]
    public void News_tell_at_once_that_a_stone_was_stopped() => PlayedGame.Play(static game =>
    {
        var news = game.Container.Resolve<VisitorNews>();
        game.Change(static player => player.State.News =
            [new NewsState(InteractionType.AttackFailed, "Boris", "1", player.Call.Now)]);
        game.Until(() => news.Visitors.Length > 0, what: "the news have come");

        var window = game.Container.Resolve<IWindowManager>().Show(new VillageInteractionsWindow(news.Visitors));

        Assert.Contains(window.FindAll<Picture>(), static picture => picture.Id == Pictures.SymbolShield);
        // The news is stamped with the player's current time and the window opens soon after it
        // arrives, so its age rounds down to zero minutes.
        Assert.Contains(window.FindAll<Label>(), static label => label.Text == "0 minutes ago");
    });

    [Fact]
    public void News_that_come_late_arent_told_to_whoever_plays_by_then() => PlayedGame.Play(static game =>
    {
        var news = game.Container.Resolve<VisitorNews>();
        game.Alter("guest/interactions", """{"interactions":[{"type":2,"name":"Boris","avatar":"1"}]}""");
        game.DelayAnswers(TimeSpan.FromSeconds(3), to: "guest/interactions");
        // Started without waiting. The answer is held for 3 seconds and only 1 passes before
        // LeavePlayer, so the request is still open when the player goes. Awaiting it afterwards
        // makes sure the late answer has been dealt with before the list is checked.
        var late = news.Refresh();
        game.Run(1);
        news.LeavePlayer();
        game.Await(late);

        Assert.Empty(news.Visitors);
    });

    [Fact]
    public void A_stone_that_falls_while_the_builders_are_at_work_is_seen_once_they_are_done() => PlayedGame.Play(static game =>
    {
        var houses = game.Container.Resolve<VillageModel>().ContainerControllers;
        var (raised, other) = (
            houses.First(static house => house.Model.Bonus == HouseBonus.Wall),
            houses.First(static house => house.Model.Bonus == HouseBonus.Home));
        // The upgrade is still unanswered when both houses break after 1 second. The further 5
        // seconds outlast the 3-second delay, so the final check sees the wall after its upgrade
        // has ended, while the home shows the same break without an upgrade in the way.
        game.DelayAnswers(TimeSpan.FromSeconds(3), to: "village/upgrade");
        raised.Controller.Upgrade();
        game.Run(1);

        game.Change(static player => player.State.Village = player.State.Village
            .With(HouseBonus.Wall, new BuildingState(1, IsBroken: true))
            .With(HouseBonus.Home, new BuildingState(1, IsBroken: true)));
        game.Run(5);

        Assert.Equal((HouseStatus.Broken, HouseStatus.Broken), (raised.Model.Status.CurrentValue, other.Model.Status.CurrentValue));
    });

    [Fact]
    public void Who_leaves_without_a_look_at_his_news_is_told_at_the_next_start_and_then_no_more() => PlayedGame.Play(
        static game =>
        {
            game.Change(static player =>
                player.State.News = [new NewsState(InteractionType.AttackSuccessful, "Boris", "1", player.Call.Now)]);
            game.Until(() => game.Container.Resolve<VisitorNews>().Visitors.Length > 0, what: "the news have come");

            game.StartAgain();
            game.SignIn();
            game.WaitFor<VillageInteractionsWindow>();
            game.Run(1);

            // The window was shown after the first restart, so this second one must find no news
            // left.
            game.StartAgain();
            game.Enter();
            Assert.Empty(game.Container.Resolve<VisitorNews>().Visitors);
        },
        newcomer: static player => player.State.Spins.Count = 100);
}
