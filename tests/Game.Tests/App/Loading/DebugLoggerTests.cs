/*
 * Checks whether the log is on once the look is installed. A number stored under "DebugLogger"
 * decides, 1 for on and 0 for off, and only without one does the build count, which logs unless it
 * is for production.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Game.App;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.App.Loading;

public sealed class DebugLoggerTests
{
    [Theory]
    [InlineData(null, false, true)]
    [InlineData(null, true, false)]
    [InlineData(1, true, true)]
    [InlineData(0, false, false)]
    public void Log_starts_as_the_server_last_wanted_it_and_before_that_as_the_build_does(int? lastWord, bool isProduction, bool isEnabled)
    {
        using HeadlessGame game = new();
        if (lastWord is { } word)
        {
            game.Systems.Preferences.SetInt("DebugLogger", word);
        }

        GameInstaller.InstallLook(game.Systems, build: new BuildFile { IsProduction = isProduction });
        Assert.Equal(isEnabled, game.Systems.Log.IsEnabled);
    }
}
