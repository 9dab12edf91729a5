/*
 * Checks how the settings of a build come about from the file beside the game, the launch options
 * and the stored preferences. BuildFile supplies the defaults, LaunchOptions may fit them to
 * another server, and ProjectBuildSettings combines the result with the preferences and a few
 * switches. A test that creates several settings shares one Preferences object between them, so a
 * value stored through one is seen by the next.
 */
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Tests.Foundation.Startup;

public sealed class ProjectBuildSettingsTests
{
    private readonly Preferences _preferences = new();

    // An update that is broken off may leave an empty file.
    [Theory]
    [InlineData("""{ "clientVersion": "nine" }""")]
    [InlineData("""{ "clientVersoin": 912 }""")]
    [InlineData("")]
    public void What_lies_beside_the_game_says_which_build_it_is(string damaged)
    {
        using TemporaryFolder folder = new();
        // A sound file is read first and then overwritten. The damaged ones hold a text in place
        // of a number, a misspelt key, or nothing at all; each must be refused with a message that
        // names the file instead of falling back to defaults.
        File.WriteAllText(
            folder[BuildFile.Name], """{ "clientVersion": 912, "isProduction": true, "storePage": "https://example.org/game" }""");
        ProjectBuildSettings settings = new(_preferences, BuildFile.Read(folder.Path));
        Assert.Equal((912, true, "https://example.org/game"), (settings.ClientVersion, settings.UseProductionServer, settings.StorePage));

        File.WriteAllText(folder[BuildFile.Name], damaged);
        Assert.Contains(
            BuildFile.Name, Assert.Throws<InvalidDataException>(() => BuildFile.Read(folder.Path)).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void The_games_own_file_can_be_read() => Assert.Equal(1, BuildFile.Read(AppContext.BaseDirectory).ClientVersion);

    [Fact]
    public void Release_has_no_aids_for_finding_faults()
    {
        ProjectBuildSettings settings = new(_preferences, new BuildFile()) { DebugSlotMachineButtons = true, UseLocalServer = true };
        // Makes sure both switches were really on, as otherwise the check after
        // ToReleaseConfiguration would prove nothing.
        Assert.True(settings.DebugSlotMachineButtons && settings.UseLocalServer);
        settings.ToReleaseConfiguration();
        Assert.False(settings.DebugSlotMachineButtons || settings.UseLocalServer);
    }

    /// <summary>
    /// Facebook needs sign-in pages, and those count only for the server the build was made for.
    /// The same server with a slash at its end still matches, a different one loses the pages.
    /// Developers get Facebook even without pages. Apple stays off throughout.
    /// </summary>
    [Theory]
    [InlineData("", "", false, false, false)]
    [InlineData("https://example.org/signIn/", "", true, false, false)]
    [InlineData("https://example.org/signIn/", "https://example.org/", true, false, false)]
    [InlineData("https://example.org/signIn/", "https://elsewhere.example/", false, false, false)]
    [InlineData("", "https://elsewhere.example/", true, false, true)]
    public void Players_sign_in_elsewhere_only_where_the_build_knows_the_way(
        string pages, string server, bool facebook, bool apple, bool isForDevelopers)
    {
        BuildFile build = new() { FacebookAppIds = ["1", "2", "3"], SignInPages = pages, Server = "https://example.org" };
        // An empty text stands for a start without arguments, which leaves the build's own server
        // in place.
        var options = LaunchOptions.Read(server.Length > 0 ? ["--server", server] : [])!;
        ProjectBuildSettings settings = new(_preferences, options.FitToServer(build)) { IsForDevelopers = isForDevelopers };
        Assert.Equal((facebook, apple), (settings.EnabledFacebook, settings.EnabledApple));
    }

    /// <summary>
    /// Production takes the second of the three ids, other builds the third.
    /// </summary>
    [Theory]
    [InlineData(true, "2")]
    [InlineData(false, "3")]
    public void Each_environment_has_its_own_accounts(bool isProduction, string facebook) =>
        Assert.Equal(
            facebook,
            new BuildFile { IsProduction = isProduction, SignInPages = "x", FacebookAppIds = ["1", "2", "3"] }.FacebookAppId);

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Only_players_are_worth_a_report(bool isForDevelopers, bool isReported)
    {
        ProjectBuildSettings settings = new(_preferences, new BuildFile()) { IsForDevelopers = isForDevelopers };
        // Off until it is switched on. For developers it stays off even after
        // SetAnalyticsEnabled(true).
        Assert.False(settings.IsAnalyticsEnabled);
        settings.SetAnalyticsEnabled(true);
        Assert.Equal(isReported, settings.IsAnalyticsEnabled);
    }

    [Fact]
    public void Dynamic_frames_stay_as_they_were_set()
    {
        Assert.True(Create(build: true).EnabledDynamicFrames);
        // The build now says false, yet the value from the line before is kept: what the
        // preferences hold outweighs the build file. An explicit setting replaces it, and then
        // false outlasts a build that says true.
        Assert.True(Create(build: false).EnabledDynamicFrames);
        Create(build: true).SetEnabledDynamicFrames(false);
        Assert.False(Create(build: true).EnabledDynamicFrames);
    }

    private ProjectBuildSettings Create(bool build) => new(_preferences, new BuildFile { EnabledDynamicFrames = build });
}
