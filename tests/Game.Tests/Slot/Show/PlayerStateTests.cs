/*
 * Checks the parts of the slot screen that reflect the player's state: the energy label, the
 * sleeping wisp, the card of the raid's target, and the duel button. Each test changes a value in
 * the player model or on the widget, lets time run where something has to move, and reads the
 * labels and figures that are then visible. Widgets are looked up by type in the view, so some
 * checks depend on the order of their children.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Player;
using HoardQuest.Game.Slot.Effects;

namespace HoardQuest.Game.Tests.Slot.Show;

public sealed class PlayerStateTests : IDisposable
{
    private readonly ShowStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(30, "+5 in 12:40")]
    [InlineData(30, "+5 in 26:12:40", 26)]
    [InlineData(50, "Full up!")]
    [InlineData(51, "+1 spare")]
    [InlineData(350, "+300 spare")]
    public void One_label_says_how_energy_stands(long energy, string text, int hours = 0)
    {
        _stage.Game.Container.Resolve<GameModel>().EnergyRecover = 5;
        _stage.Player.EnergyAmount.Value = energy;
        // Hours are told only when there are any, and they do not roll over into days: 26 hours
        // stay 26. From 50 energy on the time no longer matters, and the label tells what lies
        // above 50, so 350 gives 300.
        _stage.Player.RemainingTimeRestoreEnergy.Value = new TimeSpan(hours, 12, 40);
        _stage.Game.Run(2);

        // Fails also when two labels are visible at once, not just when the text is wrong.
        var shown = Assert.Single(_stage.View.Find<EnergyTimer>()!.Children.OfType<Label>(), static label => label.IsOn);
        Assert.Equal(text, shown.Text);
    }

    [Fact]
    public void The_wisp_sleeps_only_while_there_is_no_energy()
    {
        var machine = _stage.View.Find<WinningDummySpineController>()!;
        Figure? Sleeper() => machine.Find<Figure>();
        Assert.Null(Sleeper());

        _stage.Player.EnergyAmount.Value = 0;
        var sleeper = Sleeper();
        // Setting zero again must not put a second wisp there or start the first one anew, hence
        // the check for the same object below.
        _stage.Player.EnergyAmount.Value = 0;
        _stage.Game.Run(3);
        Assert.NotNull(sleeper);
        Assert.Same(sleeper, Sleeper());
        Assert.Equal("sleep", sleeper.Player.ClipOn(0));

        _stage.Player.EnergyAmount.Value = 3;
        _stage.Game.Run(2);
        Assert.Null(Sleeper());
    }

    [Theory]
    [InlineData("Mirabel", 10, 3, "Mirabel|10|x3")]
    [InlineData("Bartholomew", 12_345, 100, "Bartholo...|12,345|x100")]
    [InlineData("Ann", 0, 0, "Ann|0")]
    public void The_card_shows_whom_a_raid_would_visit(string name, long coins, int bet, string shown)
    {
        var card = _stage.View.SlotGameSkin.EnemyPlayerViewController;
        card.SetEnemyPlayerData(name, null, coins);
        card.SetWinFactor(bet);

        // Hidden labels are left out, which is why a bet of 0 leaves no third part. A name that is
        // too long keeps its first eight letters and gets three dots.
        Assert.Equal(shown, string.Join('|', card.FindAll<Label>().Where(static label => label.IsOn).Select(static label => label.Text)));
    }

    [Fact]
    public void The_duel_opens_with_the_first_token_and_shuts_with_the_last()
    {
        var duel = _stage.View.Find<DuelButtonController>()!;
        duel.Enabled = true;
        var counter = duel.FindAll<Label>().First();
        Assert.False(duel.Opened);

        _stage.Player.DuelTokensAmount.Value = 99;
        // Tokens alone do not move the door. It opens and shuts only when StartAnimation is
        // called, and the same holds for the last token below.
        Assert.False(duel.Opened);
        duel.StartAnimation();
        Assert.Equal((true, "99"), (duel.Opened, counter.Text));

        _stage.Player.DuelTokensAmount.Value = 100;
        // The counter has room for two digits, so 99 is the last number that it tells exactly.
        Assert.Equal("99+", counter.Text);

        _stage.Player.DuelTokensAmount.Value = 0;
        Assert.True(duel.Opened);
        duel.StartAnimation();
        Assert.False(duel.Opened);
        Assert.False(counter.IsOn);
    }

    [Theory]
    [InlineData(99, 0.3, false)]
    [InlineData(100, 0.1, false)]
    [InlineData(100, 0.3, true)]
    public void Holding_the_duel_button_counts_what_it_has_no_room_for(long tokens, double seconds, bool counts)
    {
        var duel = _stage.View.Find<DuelButtonController>()!;
        duel.Enabled = true;
        _stage.Player.DuelTokensAmount.Value = tokens;
        // The centre of the button is turned into window coordinates, because touches are given in
        // those.
        _stage.Game.Stage.Touches.Press(duel.ToWindow(duel.Rectangle.Center));
        _stage.Game.Run(seconds);

        // The last picture belongs to the full number. It needs more than 99 tokens and a finger
        // that stays: 0.1 seconds is too short, 0.3 is enough.
        Assert.Equal(counts, duel.FindAll<Picture>().Last().IsOn);

        // The number goes when the button is released, wherever the finger is by then.
        _stage.Game.Stage.Touches.Release(default);
        _stage.Game.Run(1);
        Assert.False(duel.FindAll<Picture>().Last().IsOn);
    }
}
