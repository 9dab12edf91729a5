/*
 * Checks how SafeFile replaces a text by way of two neighbours: the new text goes to a ".new"
 * file, the former one ends as ".backup", and reading picks the newest whole one. Tests lay these
 * files out by hand with Leave, as an interrupted write would, then read or write through
 * SafeFile. Parse plays the caller's format, in which a whole text stands in square brackets.
 */
using HoardQuest.Engine.Storage;

namespace HoardQuest.Engine.Tests.Storage;

public sealed class SafeFileTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly Log _log = new(TimeProvider.System);

    public void Dispose()
    {
        _folder.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Each_write_keeps_the_former_text_as_backup()
    {
        // The "new" folder is part of the path, so the first write has to find or make it.
        var file = new SafeFile(_folder["new/save"], _log);

        file.Write("[1]");
        file.Write("[2]");
        file.Write("[3]");

        Assert.Equal("[3]", file.Read(Parse));
        Assert.Equal("[2]", File.ReadAllText(_folder["new/save.backup"]));
        // The text and its backup are the two files; a third would be a ".new" left behind.
        Assert.Equal(2, Directory.GetFiles(_folder["new"]).Length);
    }

    [Fact]
    public void Nobody_else_on_the_computer_can_read_it()
    {
        // Unix file modes do not exist on Windows, where GetUnixFileMode throws.
        if (OperatingSystem.IsWindows())
        {
            Assert.Skip("His folder is his own there.");
            return;
        }

        new SafeFile(_folder["save"], _log).Write("[a secret]");

        Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(_folder["save"]));
    }

    /// <summary>The files as a kill leaves them: null is a missing file, a text without its bracket a damaged one.</summary>
    [Theory]
    [InlineData(null, null, null, null)]
    [InlineData("[old]", "[ne", "[older]", "[old]")] // while the new text was written
    [InlineData(null, "[new]", "[old]", "[new]")] // between the two moves
    [InlineData(null, null, "[old]", "[old]")]
    [InlineData("\0\0\0", null, "[old]", "[old]")] // the disk lost its cache
    [InlineData("", "[ne", "[old]", "[old]")]
    [InlineData("[ol", null, null, null)]
    public void After_a_kill_the_newest_whole_text_is_read_and_writing_works(
        string? current, string? fresh, string? backup, string? expected)
    {
        Leave("save", current);
        Leave("save.new", fresh);
        Leave("save.backup", backup);
        var file = new SafeFile(_folder["save"], _log);

        Assert.Equal(expected, file.Read(Parse));

        // Writing must also work on top of whatever the kill left, including a cut ".new" file.
        file.Write("[next]");
        Assert.Equal("[next]", file.Read(Parse));
    }

    [Fact]
    public void A_text_left_between_the_two_moves_is_kept_while_the_next_one_is_written()
    {
        Leave("save.new", "[new]");
        Leave("save.backup", "[old]");

        // No Read comes first, so Write itself has to notice the whole "[new]" and make it the
        // backup in place of "[old]".
        new SafeFile(_folder["save"], _log).Write("[next]");

        Assert.Equal("[new]", File.ReadAllText(_folder["save.backup"]));
    }

    [Fact]
    public void A_text_that_could_not_be_read_for_a_moment_is_not_overwritten()
    {
        Leave("save", "[old]");
        var file = new SafeFile(_folder["save"], _log);
        using (File.Open(_folder["save"], FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Null(file.Read(Parse));
        }

        // The lock is gone by now, yet Write still refuses, because the last read failed and
        // "[old]" would be lost unseen. A read that succeeds lifts this.
        Assert.Throws<IOException>(() => file.Write("[new]"));
        Assert.Equal("[old]", file.Read(Parse));
        file.Write("[new]");
        Assert.Equal("[new]", file.Read(Parse));
    }

    /// <summary>
    /// Shows both ways to reject a text: "[ne" throws, while "" and "\0\0\0" give null. Either must
    /// send the reader on to the next file.
    /// </summary>
    private static string? Parse(string text) =>
        text.StartsWith('[') ? text.EndsWith(']') ? text : throw new FormatException("cut off") : null;

    private void Leave(string name, string? text)
    {
        if (text is not null)
        {
            File.WriteAllText(_folder[name], text);
        }
    }
}
