/*
 * Checks that stored preferences outlive a restart, a damaged file, a refused write and a folder
 * that is held back. Most tests write through one Preferences, then open another on the same
 * temporary folder with Open, which plays the next run of the game. Save is followed by Dispose
 * before the next reader opens, as the later steps count on the text being on the disk by then.
 * The folder, loop and log are shared by the instances within a test, while xUnit builds this
 * class anew for the next test.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Engine.Tests.Storage;

public sealed class PreferencesTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly GameLoop _loop = new(DateTimeOffset.UnixEpoch);
    private readonly Log _log = new(TimeProvider.System);

    public void Dispose()
    {
        _loop.Dispose();
        _folder.Dispose();
        _log.Dispose();
    }

    [Fact]
    public void Every_kind_of_value_survives_a_restart_once_saved()
    {
        var preferences = Open();
        preferences.SetInt("int", -5);
        preferences.SetLong("long", long.MaxValue);
        preferences.SetFloat("float", 0.1f);
        preferences.SetFloat("nan", float.NaN);
        preferences.SetString("string", "Сундук \"ё\"\n");
        preferences.SetInt("gone", 1);
        preferences.Delete("gone");
        preferences.Save();
        // Set after the last Save, so Dispose must finish what was saved without taking this value
        // along.
        preferences.SetInt("unsaved", 1);
        preferences.Dispose();

        var next = Open();

        // Tuples compare their items with Equals, under which NaN equals NaN; the == operator
        // would call them different.
        Assert.Equal(
            (-5, long.MaxValue, 0.1f, float.NaN, "Сундук \"ё\"\n"),
            (next.GetInt("int"), next.GetLong("long"), next.GetFloat("float"), next.GetFloat("nan"), next.GetString("string")));
        Assert.False(next.HasKey("gone") || next.HasKey("unsaved"));
    }

    [Fact]
    public void A_value_of_another_kind_gives_the_fallback()
    {
        var preferences = new Preferences();
        preferences.SetString("text", "12");
        preferences.SetFloat("float", 1);
        // This is 2147483648, one more than an int holds, so GetInt has to give the fallback and
        // not a wrapped negative number.
        preferences.SetLong("large", 1L + int.MaxValue);
        preferences.SetInt("changed", 1);
        preferences.SetString("changed", "one");

        Assert.All(["text", "float", "large", "changed", "missing"], key => Assert.Equal(7, preferences.GetInt(key, 7)));
        Assert.Equal("one", preferences.GetString("changed"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"integers\":{\"coins\":")]
    [InlineData("{\"integers\":null}")]
    [InlineData("{\"integers\":{\"coins\":\"many\"}}")]
    public void A_damaged_file_gives_way_to_the_backup(string damaged)
    {
        var preferences = Open();
        preferences.SetInt("coins", 1);
        preferences.Save();
        preferences.Dispose();
        // The disposed instance still takes values and saves them. This second save moves the text
        // with 1 into the backup, which is why the backup gives 1 and not 2.
        preferences.SetInt("coins", 2);
        preferences.Save();
        preferences.Dispose();
        File.WriteAllText(_folder["preferences.json"], damaged);

        Assert.Equal(1, Open().GetInt("coins"));
        Assert.Contains("preferences.json", _log.Recent[0].Text);

        // With the backup gone too, opening still works and simply finds no values.
        File.Delete(_folder["preferences.json.backup"]);
        Assert.False(Open().HasKey("coins"));
    }

    [Fact]
    public void A_file_that_could_not_be_read_for_a_moment_is_read_before_it_counts()
    {
        var former = Open();
        former.SetString("player", "Marina");
        former.Save();
        former.Dispose();
        Preferences preferences;
        using (File.Open(_folder["preferences.json"], FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            // Opening under the lock does not throw; CheckAccess reports the failure, and its next
            // call after the lock reads the file.
            preferences = Open();
            Assert.Throws<IOException>(preferences.CheckAccess);
        }

        preferences.CheckAccess();

        Assert.Equal("Marina", preferences.GetString("player"));
    }

    [Fact]
    public void A_save_that_the_disk_refuses_is_logged_and_tried_again()
    {
        // A file of that name keeps the folder from being made, so the write fails on any system.
        File.WriteAllText(_folder["data"], "a file where the folder should be");
        var preferences = new Preferences(_folder["data"], _loop, _log);
        preferences.SetInt("coins", 3);

        preferences.Save();
        preferences.Dispose();
        Assert.Equal(LogLevel.Warning, Assert.Single(_log.Recent).Level);

        File.Delete(_folder["data"]);
        // Nothing was set since the failure, so this writes just because the refused values still
        // count as unsaved.
        preferences.Save();
        preferences.Dispose();
        Assert.Equal(3, new Preferences(_folder["data"], _loop, _log).GetInt("coins"));
    }

    [Fact]
    public void Who_waits_for_the_folder_writes_nothing_until_it_is_his()
    {
        var waiting = Open();
        waiting.Hold();
        waiting.SetString("player", "nobody");
        waiting.Save();
        var other = Open();
        other.SetString("player", "Marina");
        other.Save();
        other.Dispose();
        waiting.Dispose();

        Assert.Equal("Marina", Open().GetString("player"));
        // Reload drops the "nobody" that was set while waiting and takes what the other instance
        // wrote.
        waiting.Reload();
        Assert.Equal("Marina", waiting.GetString("player"));

        waiting.SetInt("coins", 4);
        waiting.Save();
        // The save was asked for while the folder was still held; it has to be on the disk once
        // Release and Dispose have run.
        waiting.Release();
        waiting.Dispose();
        Assert.Equal(("Marina", 4), (Open().GetString("player"), Open().GetInt("coins")));
    }

    private Preferences Open() => new(_folder.Path, _loop, _log);
}
