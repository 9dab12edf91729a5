using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel.Arena;

namespace HoardQuest.Game.Tests.Duel;

public sealed class DuelArenaTests
{
    [Fact]
    public void Lost_health_shows_in_gold_for_a_moment_unless_it_is_very_little()
    {
        using HeadlessGame game = new();
        var bar = game.Stage.Permanent.Add(new DuelHpBarController(isFirst: true));
        var gold = bar.FindAll<Picture>().First(static picture => picture.Id == Pictures.BarFillGold);

        bar.ChangeHP(96);
        Assert.Equal(0.96f, gold.Fill, 0.001f);

        bar.ChangeHP(46);
        game.Run(0.45);
        Assert.Equal(0.96f, gold.Fill, 0.001f);
        game.Run(0.95);
        Assert.True(gold.Fill > 0.46f);
        game.Run(0.2);
        Assert.Equal(0.46f, gold.Fill, 0.001f);
    }

    [Fact]
    public void Whose_turn_it_is_is_said_for_a_moment_and_never_over_the_last_text() => PlayedGame.Play(static game =>
    {
        var screen = game.Stage.Permanent.Add(new DuelScreen(new Random(1)));
        var text = screen.FindAll<Label>().First(static label => label.Key == Texts.DuelTurnYour);

        screen.ShowEnemyTurnText(Texts.DuelTurnYour);
        game.Run(1.9);
        screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        Assert.Equal(Texts.DuelTurnYour, text.Key);

        game.Run(0.2);
        Assert.Equal(0, text.Parent!.Alpha);
        screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        Assert.Equal(Texts.DuelTurnEnemy, text.Key);
    });
}
