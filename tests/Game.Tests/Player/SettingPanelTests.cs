/*
 * Plays the settings drawer through real clicks in a full game: opening, the switches inside, and
 * the ways it folds. The player's number is a separate view from the container, so its state is
 * checked beside the drawer's own.
 */
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.App;
using HoardQuest.Game.App.Grid;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Menu.Drawer;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Player.Settings;
using HoardQuest.Game.Screens;

namespace HoardQuest.Game.Tests.Player;

public sealed class SettingPanelTests
{
    [Fact]
    public void The_drawer_opens_with_all_that_lies_in_it_and_folds_when_the_player_leaves() => PlayedGame.Play(game =>
    {
        var settings = game.Stage.Find<SettingPanel>()!;
        var menu = game.Stage.Find<PlayerPanel>()!.Children.OfType<Button>().First();
        var number = game.Container.Resolve<UidView>();
        var audio = game.Container.Resolve<IAudioManager>();
        bool wasMuted = audio.MuteSound;

        // The second click follows the first at once, and the drawer is still expected to be open
        // a second later.
        game.Click(menu);
        game.Click(menu);
        game.Run(1);
        Assert.True(settings.IsOpen && number is { IsOn: true, Alpha: 1 });
        Assert.NotEmpty(number.UId);

        game.Click(number);
        Assert.True(settings.IsOpen);

        game.Click(settings.Find<ButtonStateWrapper>()!);
        Assert.Equal(!wasMuted, audio.MuteSound);

        // Presses away from the row's own origin: for a row 100 high, 44 off it. The press must
        // still reach this row and flip the music.
        var lowest = settings.FindAll<ButtonStateWrapper>().Last(static row => row.IsOn);
        bool wasQuiet = audio.MuteMusic;
        game.Click(lowest.ToWindow(new(0, -0.44f * lowest.Height)));
        Assert.Equal(!wasQuiet, audio.MuteMusic);

        // A press beside the drawer counts, and folds it.
        var floating = game.Stage.Find<MenuViewController>()!;
        // The number is off right after the press, whereas the drawer gets a second to finish
        // folding.
        game.Click(floating.Find<Button>()!);
        Assert.False(number.IsOn);
        game.Run(1);
        Assert.Equal((false, true), (settings.IsOpen, floating.IsOpened));

        // Closes the floating menu and opens the drawer again, so that the move to another sector
        // finds something to fold.
        game.Click(floating.Find<Button>()!);
        game.Run(1);
        game.Click(menu);
        game.Run(1);
        ((MainScene)game.Stage.Scene!).Switcher.MoveToSectorByName(ChunksSettings.PlayerVillage);
        game.Run(ScreenSwitcher.SwitchDuration);
        Assert.False(settings.IsOpen || number.IsOn || settings.Find<ButtonStateWrapper>()!.IsOn);
    });

    /// <summary>
    /// The banner comes once 0.3 seconds after the toggle and once after a full second, by which
    /// time the number is fully visible in the test above.
    /// </summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(1)]
    public void The_players_number_doesnt_float_before_a_banner(double later) => PlayedGame.Play(game =>
    {
        game.Stage.Find<SettingPanel>()!.Toggle();
        game.Run(later);

        game.Stage.Find<PlayerPanel>()!.StandBack(true);
        game.Run(1);

        Assert.False(game.Container.Resolve<UidView>().IsOn);
    });
}
