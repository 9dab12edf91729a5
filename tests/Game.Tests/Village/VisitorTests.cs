using HoardQuest.Backend.Players;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Tests.Village;

/// <summary>A player whom others visit while he plays.</summary>
public sealed class VisitorTests
{
    [Fact]
    public void Who_has_lost_coins_while_he_plays_sees_it_and_hears_to_whom() => PlayedGame.Play(static game =>
    {
        long coins = game.Coins;
        game.Change(static player =>
        {
            player.AddCoins(-1000);
            player.State.News = [new NewsState(InteractionType.Raid, "Boris", "1", player.Call.Now)];
        });

        game.WaitFor<VisitorNote>();

        Assert.Equal(coins - 1000, game.Coins);
        Assert.Equal("Boris", Assert.Single(game.Container.Resolve<VisitorNews>().Visitors).Enemy.Name.CurrentValue);
    });
}
