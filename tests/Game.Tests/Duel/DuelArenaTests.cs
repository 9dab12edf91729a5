/*
 * Checks how long the visuals of a duel last, by running the game to just before and just after
 * the moment when something should change. Views are put straight on the stage, so no duel has to
 * be found or played first. Bare widgets run in a HeadlessGame, and what needs the rest of the
 * game runs inside PlayedGame.Play. The duel screens get a Random with a fixed seed, which keeps
 * their runs repeatable.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Protocol.Duel;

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

        // Losing 4 points moved the gold at once, but losing 50 leaves it at 0.96 for a while. It
        // is still there after 0.45 seconds, on its way after 1.4 and at 0.46 after 1.6.
        bar.ChangeHP(46);
        game.Run(0.45);
        Assert.Equal(0.96f, gold.Fill, 0.001f);
        game.Run(0.95);
        Assert.True(gold.Fill > 0.46f);
        game.Run(0.2);
        Assert.Equal(0.46f, gold.Fill, 0.001f);
    }

    [Fact]
    public void A_castle_smokes_when_its_bar_has_come_to_rest() => PlayedGame.Play(static game =>
    {
        var castle = game.Stage.Permanent.Add(new DuelScreen(new Random(1))).Arena.Player1;
        var smoke = castle.Find<CastleView>()!.FindAll<Emitter>().First();

        castle.TakeHit(DiceResult.Catapults, hp: 60);
        // The bar is still moving after 1.2 seconds and has come to rest by 1.4, so the smoke must
        // start between the two.
        game.Run(1.2);
        Assert.False(smoke.IsPlaying);
        game.Run(0.2);
        Assert.True(smoke.IsPlaying);
    });

    [Fact]
    public void A_falling_castle_flashes_no_more_than_three_times_within_a_second() => PlayedGame.Play(static game =>
    {
        var castle = game.Stage.Permanent.Add(new DuelScreen(new Random(1))).Arena.Player1;
        List<double> blasts = [];
        // Subscribed before the hit, so that the blast of the hit itself would be counted with
        // those of the fall.
        castle.Struck += _ => blasts.Add(game.Game.Loop.RealTime.Seconds);

        castle.TakeHit(DiceResult.Catapults, hp: 0);
        castle.Fall();
        game.Run(2);
        Assert.Equal(5, blasts.Count);
        // If any four blasts in a row take more than a second, no second can hold four of them.
        // Five blasts have two such runs, 0 to 3 and 1 to 4, and the shorter one must still be
        // long enough.
        Assert.True(Math.Min(blasts[3] - blasts[0], blasts[4] - blasts[1]) > 1);
    });

    [Theory]
    [InlineData(DiceResult.Rider)]
    [InlineData(DiceResult.Warrior)]
    public void A_missile_is_gone_as_soon_as_it_strikes(DiceResult thrown) => PlayedGame.Play(game =>
    {
        var arena = game.Stage.Permanent.Add(new DuelScreen(new Random(1))).Arena;
        var attack = arena.Player1.Attack(thrown, arena.Player2);

        // Without first seeing a missile in flight, the last check would also pass if none had
        // ever been shown.
        game.Until(() => arena.FindAll<ArcherArrowView>().Any(static missile => missile.Visible), what: "it flies");
        game.Until(() => attack.IsOver, what: "it strikes");

        Assert.DoesNotContain(arena.FindAll<ArcherArrowView>(), static missile => missile.Visible);
    });

    [Fact]
    public void A_player_who_doesnt_say_whether_to_leave_stays_in_the_duel() => PlayedGame.Play(static game =>
    {
        bool hasLeft = false;
        var question = game.Container.Resolve<IWindowManager>().Show(new DuelExitWindow(() => hasLeft = true));

        // The question is still open after 1.9 seconds and gone after 2.1, without having called
        // the action for leaving.
        game.Run(1.9);
        Assert.True(question.IsActive);
        game.Run(0.2);
        Assert.Equal((false, false), (question.IsActive, hasLeft));
    });

    [Fact]
    public void Prizes_roll_by_at_one_speed_until_the_right_one_is_there()
    {
        using HeadlessGame game = new();
        Node[] prizes = [.. Enumerable.Range(0, 6).Select(static _ => new Node())];
        var roulette = game.Stage.Permanent.Add(new DuelRoulette(prizes));
        int passed = 0;
        roulette.Ticked += () => passed++;

        // Six ticks in three seconds make two prizes a second.
        game.Run(3);
        Assert.Equal(6, passed);

        roulette.StopAt(4);
        game.Run(1.5);
        Assert.Equal(205, prizes[4].X, 20f);
        game.Run(1.6);
        // Four more ticks follow the first six. Ten ticks over six prizes are one full turn and
        // four steps, which brings index 4 to rest at exactly 0.
        Assert.Equal((0, 10), (prizes[4].X, passed));
    }

    [Fact]
    public void Whose_turn_it_is_is_said_for_a_moment_and_never_over_the_last_text() => PlayedGame.Play(static game =>
    {
        var screen = game.Stage.Permanent.Add(new DuelScreen(new Random(1)));
        // The label is looked up by its first key and kept, because its key changes later in the
        // test.
        var text = screen.FindAll<Label>().First(static label => label.Key == Texts.DuelTurnYour);

        screen.ShowEnemyTurnText(Texts.DuelTurnYour);
        game.Run(1.9);
        // The first text is still shown after 1.9 seconds, so this call must change nothing. The
        // same call succeeds once the text has faded.
        screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        Assert.Equal(Texts.DuelTurnYour, text.Key);

        game.Run(0.2);
        Assert.Equal(0, text.Parent!.Alpha);
        screen.ShowEnemyTurnText(Texts.DuelTurnEnemy);
        Assert.Equal(Texts.DuelTurnEnemy, text.Key);
    });

    [Fact]
    public void The_alarm_of_the_last_seconds_ends_with_the_last_of_them() => PlayedGame.Play(static game =>
    {
        var screen = game.Stage.Permanent.Add(new DuelScreen(new Random(1)));
        var alarm = screen.FindAll<Picture>().Single(static picture => picture.Id == Pictures.DuelLastSeconds);

        screen.Press(isAlarm: true);
        game.Run(0.1);
        Assert.True(alarm.Alpha > 0.5f);

        game.Run(1);
        Assert.Equal(0, alarm.Alpha);
    });

    [Fact]
    public void Missing_coins_are_pointed_out_for_two_seconds() => PlayedGame.Play(static game =>
    {
        var screen = game.Stage.Permanent.Add(new DuelScreen(new Random(1)));
        var notice = screen.FindAll<Label>().First(static label => label.Key == Texts.DuelCoinsLabel).Parent!;

        screen.ShowNotEnoughMoney();
        // The notice is still fully opaque at 1.95 seconds, and the remaining 0.35 leave time for
        // it to fade.
        game.Run(1.95);
        Assert.Equal(1, notice.Alpha);
        game.Run(0.35);
        Assert.Equal(0, notice.Alpha);
    });
}
