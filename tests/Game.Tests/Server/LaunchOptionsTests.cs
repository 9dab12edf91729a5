/*
 * Checks that the command line yields the server's address and a full data path, and that reading
 * gives null for words it can't accept.
 */
using HoardQuest.Game.Server;

namespace HoardQuest.Game.Tests.Server;

public sealed class LaunchOptionsTests
{
    [Fact]
    public void Another_server_and_another_folder_can_be_named()
    {
        var options = LaunchOptions.Read(["--server", "http://127.0.0.1:5080", "--data", "second"])!;

        Assert.Equal("http://127.0.0.1:5080/", options.Server!.AbsoluteUri);
        Assert.Equal(Path.GetFullPath("second"), options.DataFolder);
        Assert.Null(LaunchOptions.Read([])!.Server);
    }

    /// <summary>
    /// In turn: a missing value, no scheme, a scheme that isn't for the web, an empty folder, an
    /// unknown option.
    /// </summary>
    [Theory]
    [InlineData("--server")]
    [InlineData("--server", "127.0.0.1:5080")]
    [InlineData("--server", "file:///tmp")]
    [InlineData("--data", "")]
    [InlineData("--date", "second")]
    public void What_can_not_be_meant_is_refused(params string[] words) => Assert.Null(LaunchOptions.Read(words));
}
