using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Tests.Foundation.Startup;

public sealed class ProjectBuildSettingsTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly Log _log = new(TimeProvider.System);
    private readonly Preferences _preferences = new();

    public void Dispose()
    {
        _log.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void Files_beside_the_game_decide_as_soon_as_they_are_there()
    {
        var settings = Create();
        Assert.Equal((1, false), (settings.ClientVersion, settings.UseProductionServer));

        File.WriteAllText(_folder["temp_clientVersion.txt"], "911");
        File.WriteAllText(_folder["temp_isProdServer.txt"], " True\n");
        Assert.Equal((911, true), (settings.ClientVersion, settings.UseProductionServer));

        // What was read once stays for as long as the game runs.
        File.WriteAllText(_folder["temp_clientVersion.txt"], "912");
        Assert.Equal(911, settings.ClientVersion);
    }

    [Theory]
    [InlineData("")]
    [InlineData("nine")]
    [InlineData("99999999999999999999")]
    public void Unreadable_file_counts_as_none(string text)
    {
        File.WriteAllText(_folder["temp_clientVersion.txt"], text);
        Assert.Equal(1, Create().ClientVersion);
    }

    [Fact]
    public void Release_has_no_aids_for_finding_faults()
    {
        var settings = new ProjectBuildSettings(_preferences, _log, _folder.Path) { DebugSlotMachineButtons = true, UseLocalServer = true };
        Assert.True(settings.DebugSlotMachineButtons && settings.UseLocalServer);
        settings.ToReleaseConfiguration();
        Assert.False(settings.DebugSlotMachineButtons || settings.UseLocalServer);
    }

    [Theory]
    [InlineData("True", "for real", "2")]
    [InlineData("False", "for trying out", "3")]
    public void Each_environment_has_its_own_accounts(string isProduction, string cloud, string facebook)
    {
        File.WriteAllText(_folder["temp_isProdServer.txt"], isProduction);
        var settings = new ProjectBuildSettings(_preferences, _log, _folder.Path)
        {
            ProductionCloud = new() { ProjectId = "for real" },
            DevelopmentCloud = new() { ProjectId = "for trying out" },
            FacebookAppIds = ["1", "2", "3"],
        };

        Assert.Equal((cloud, facebook), (settings.GetFirebaseAppOptions().ProjectId, settings.FacebookAppId));
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Only_players_are_worth_a_report(bool isForDevelopers, bool isReported)
    {
        var settings = new ProjectBuildSettings(_preferences, _log, _folder.Path) { IsForDevelopers = isForDevelopers };
        Assert.False(settings.IsAnalyticsEnabled);
        settings.SetAnalyticsEnabled(true);
        Assert.Equal(isReported, settings.IsAnalyticsEnabled);
    }

    [Fact]
    public void Dynamic_frames_stay_as_they_were_set()
    {
        Assert.False(Create().EnabledDynamicFrames);
        Create().SetEnabledDynamicFrames(true);
        Assert.True(Create().EnabledDynamicFrames);
    }

    private ProjectBuildSettings Create() => new(_preferences, _log, _folder.Path);
}
