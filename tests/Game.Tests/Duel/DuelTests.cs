using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Game.Tests.Duel;

public sealed class DuelTests
{
    [Fact]
    public void A_duel_with_the_server_is_played_to_its_end() => PlayedGame.Play(
        static game =>
        {
            DuelGame duel = new(game);
            duel.Search(game);
            duel.Play();
            game.See<DuelResultWindow>()!.Close();
            duel.Until(() => game.See<DuelResultWindow>() is null, 10, "the window is closed");
            AssertBooked(game);
        },
        DuelGame.Prepare);

    [Fact]
    public void Two_players_duel_each_other() => PlayedGame.Play(
        static first =>
        {
            using var second = first.Join(DuelGame.Prepare);
            DuelGame duel = new(first, second);
            duel.Search(first);
            duel.Search(second);
            duel.Play();
            DuelGameResult[] results = [.. ((PlayedGame[])[first, second]).Select(static game => game.See<DuelResultWindow>()!.Outcome)];
            Assert.True(results is [DuelGameResult.Win, DuelGameResult.Lose] or [DuelGameResult.Lose, DuelGameResult.Win] or [DuelGameResult.Draw, DuelGameResult.Draw]);
        },
        DuelGame.Prepare);

    private static void AssertBooked(PlayedGame game)
    {
        game.Run(1);
        SyncPlayerModel booked = game.ReadPlayer();
        var shown = game.Container.Resolve<IPlayerModel>();
        Assert.Equal((booked.coins, booked.energy, booked.duelTokens), (shown.MoneyAmount.CurrentValue, shown.EnergyAmount.CurrentValue, shown.DuelTokensAmount.CurrentValue));
    }
}
