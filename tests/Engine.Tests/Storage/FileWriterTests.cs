/*
 * Tests that FileWriter saves in the background and skips texts that are out of date. Two events
 * make the timing certain: SlowText sets _isBusy when the writer asks for its text, then blocks on
 * _disk until the test lets it go. Meanwhile the test can queue more writes.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Engine.Tests.Storage;

public sealed class FileWriterTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly HeadlessGame _game = TestGame.Create();
    private readonly ManualResetEventSlim _isBusy = new();
    private readonly ManualResetEventSlim _disk = new();
    private readonly SafeFile _file;
    private readonly FileWriter _writer;

    public FileWriterTests()
    {
        _file = new SafeFile(_folder["save"], _game.Systems.Log);
        _writer = new FileWriter(_file, _game.Loop, _game.Systems.Log);
    }

    private string? Written => _file.Read(static text => text);

    public void Dispose()
    {
        // Must come before Finish, which waits for pending writes and would hang on a SlowText
        // that is still blocked.
        _disk.Set();
        _writer.Finish();
        _game.Dispose();
        _folder.Dispose();
        _isBusy.Dispose();
        _disk.Dispose();
    }

    [Fact]
    public void While_the_disk_is_busy_nobody_stands_still_and_only_the_newest_text_waits()
    {
        var first = _writer.Write(SlowText);
        // Makes sure that the first write has begun; otherwise a later one could replace it.
        _isBusy.Wait(TestContext.Current.CancellationToken);
        var second = _writer.Write(static () => throw new InvalidOperationException("Nobody needs this any more."));
        var third = _writer.Write(static () => "3");
        Assert.False(first.IsCompleted || second.IsCompleted || third.IsCompleted);

        _disk.Set();
        // The second text is never asked for, but its task still completes, once the newer text is
        // on the disk.
        _game.Await(second);
        Assert.Equal("3", Written);

        _game.Await(third);
        // The backup holds the text before the last, so nothing was written between "1" and "3".
        Assert.Equal("1", File.ReadAllText(_folder["save.backup"]));
        Assert.Empty(_game.Systems.Log.Recent);
    }

    [Fact]
    public void The_end_waits_for_everything()
    {
        _writer.Write(SlowText);
        _writer.Write(static () => "2");
        _disk.Set();

        _writer.Finish();

        Assert.Equal("2", Written);
    }

    private string SlowText()
    {
        _isBusy.Set();
        _disk.Wait(TestContext.Current.CancellationToken);
        return "1";
    }
}
