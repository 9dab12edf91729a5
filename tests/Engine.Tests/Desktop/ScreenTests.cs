using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Hosting;

namespace HoardQuest.Engine.Tests.Desktop;

public sealed class ScreenTests
{
    [Fact]
    public void The_screen_goes_dark_only_while_nobody_sees_the_game()
    {
        ImaginaryScreen screen = new();
        ImaginaryWindow window = new();
        using var game = TestGame.Create(new Surroundings { Screen = screen, WindowEvents = window });
        Assert.True(screen.StaysOn);

        window.Minimise();
        Assert.False(screen.StaysOn);

        window.Restore();
        Assert.True(screen.StaysOn);
    }
}
