/*
 * Opens the leaderboard once by a press on the player's rating and once directly with a made-up
 * ranking, then compares the rows on the stage with the model. The second test replaces the
 * model's list, so it has to wait until the first one has arrived.
 */
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Player.Hud;

namespace HoardQuest.Game.Tests.LiveEvents;

public sealed class LeaderboardTests
{
    [Fact]
    public void A_press_on_the_rating_shows_the_player_among_the_others() => PlayedGame.Play(game =>
    {
        game.Click(game.WaitFor<RaitingValue>());
        game.Until(() => game.Container.Resolve<IWindowManager>().GetWindow(typeof(TournamentWindow)) is { IsActive: true });

        var ranking = game.Container.Resolve<ITournamentModel>().Characters;
        Assert.True(ranking.Count > 10);
        // The sort is stable, so players with equal points keep their order and the comparison
        // fails only if the list is not descending.
        Assert.Equal(ranking.OrderByDescending(static player => player.PointOfRaiting), ranking);
        Assert.Single(ranking, static player => player.IsPlayer);
        Assert.NotEmpty(Rows(game));
    });

    [Fact]
    public void Far_down_only_those_are_shown_whose_place_is_known() => PlayedGame.Play(game =>
    {
        var ranking = (LeaderboardModel)game.Container.Resolve<ITournamentModel>();

        // It comes by itself, before anybody has asked for it.
        game.Until(() => ranking.Characters.Count > 0);
        // 35 characters of one country, of whom only the last has a known place. The view shows 30
        // rows: places 1 to 29 from the order of the list, then the last character with 412, as
        // its position 411 counts from zero.
        ranking.Characters =
        [
            .. Enumerable.Range(0, 34).Select(_ => new TournamentCharacter { IsInOneCountry = true }),
            new TournamentCharacter
            {
                IsInOneCountry = true, HasCustomPosition = true, CustomPositions = new Dictionary<string, int> { ["country"] = 411 },
            },
        ];

        game.Container.Resolve<IWindowManager>().Show(new TournamentWindow(TournamentState.Country));
        game.Run(1);

        var rows = Rows(game);
        Assert.Equal(30, rows.Length);
        Assert.NotNull(rows[28].FindAll<Label>().FirstOrDefault(static label => label.Text == "29"));
        Assert.NotNull(rows[29].FindAll<Label>().FirstOrDefault(static label => label.Text == "412"));

        // Nobody in the list has a place in the world, so that page stays empty.
        game.Press(Texts.LeaderboardWorldLabel);
        Assert.Empty(Rows(game));
    });

    private static TournamentItemView[] Rows(PlayedGame game) => [.. game.Stage.Foreground.FindAll<TournamentItemView>()];
}
