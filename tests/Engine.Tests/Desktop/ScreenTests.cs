/*
 * Checks that a game step passes the window's focus on to the screen, which stays on with it, may
 * go off without it and stays on again once it returns.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;

namespace HoardQuest.Engine.Tests.Desktop;

public sealed class ScreenTests
{
    [Fact]
    public void The_screen_stays_on_only_while_the_game_has_the_focus()
    {
        ImaginaryScreen screen = new();
        ImaginaryWindow window = new();
        using var game = TestGame.Create(new Surroundings { Screen = screen, WindowEvents = window });
        game.Step();
        Assert.True(screen.StaysOn);

        window.HasFocus = false;
        game.Step();
        Assert.False(screen.StaysOn);

        window.HasFocus = true;
        game.Step();
        Assert.True(screen.StaysOn);
    }
}
