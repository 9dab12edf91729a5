/*
 * Checks that records survive a restart, whether they are kept in the save file or in the
 * preferences. Start plays a new run of the game: it first disposes what ran before, so that its
 * writing is finished, and then opens preferences and manager over the same temporary folder.
 * Finish alone ends the writing when a test wants to look at the file or damage it. Minimising the
 * window triggers the writing of what is still held back.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Storage;

namespace HoardQuest.Game.Tests.Foundation.Storage;

public sealed class PersistentManagerTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();
    private readonly GameLoop _loop = new(DateTimeOffset.UnixEpoch);
    private readonly Log _log = new(TimeProvider.System);
    /// <summary>
    /// Gathers the parts of every run and is not emptied, so Finish may dispose the same part more
    /// than once.
    /// </summary>
    private readonly List<IDisposable> _started = [];

    public void Dispose()
    {
        // Writing has to end while loop, log and folder still exist; the folder is deleted last.
        Finish();
        _loop.Dispose();
        _log.Dispose();
        _folder.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Records_outlive_the_game(bool asPlayerPrefs)
    {
        var manager = Start();
        manager.Persist(new Treats { Count = 3 }, asPlayerPrefs);
        manager.Persist(new Treats { Count = 7 }, asPlayerPrefs);

        manager = Start();
        Assert.Equal(7, manager.GetPersistentValue<Treats>().Count);
        // The record is found by its PersistentId, so an empty Treats is enough to remove it. The
        // second Remove finds nothing, and the removal also holds after a restart.
        Assert.True(manager.Remove(new Treats()));
        Assert.False(manager.Remove(new Treats()));

        Assert.False(Start().Restore(new Treats()));
    }

    [Fact]
    public void File_holds_each_record_as_a_text_of_its_own()
    {
        Start().Persist(new Treats { Count = 3 });
        // The file can be relied on only after this, when pending writing is done.
        Finish();
        using var file = JsonDocument.Parse(File.ReadAllText(_folder["savedata.json"]));
        var record = Assert.Single(file.RootElement.GetProperty("rawData").EnumerateArray());
        Assert.Equal("treats", record.GetProperty("key").GetString());
        // The value is JSON held as a string inside the JSON. It has only Count, because
        // PersistentId is read-only and the serializer options leave such properties out.
        Assert.Equal("""{"Count":3}""", record.GetProperty("value").GetString());
    }

    [Fact]
    public void Lazy_record_is_written_when_the_game_is_left()
    {
        var window = new ImaginaryWindow();
        var manager = Start(window);
        manager.Persist(new Treats { Count = 5 }, lazy: true);
        // Start disposes the first manager, and still the new one finds nothing: disposal does not
        // write a lazy record. Minimising the first manager's window does.
        Assert.False(Start().Restore(new Treats()));

        window.Minimise();
        Assert.Equal(5, Start().GetPersistentValue<Treats>().Count);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"rawData\":[{\"key\":\"tre")]
    public void Damaged_file_gives_way_to_its_backup(string remains)
    {
        var manager = Start();
        manager.Persist(new Treats { Count = 1 });
        // Splits the two records into two separate writes, so the second leaves the file with
        // Count 1 behind as the backup. That is why 1 and not 2 is restored.
        Finish();
        manager.Persist(new Treats { Count = 2 });
        Finish();
        File.WriteAllText(_folder["savedata.json"], remains);

        manager = Start();
        Assert.True(manager.IsReady);
        Assert.Equal(1, manager.GetPersistentValue<Treats>().Count);
    }

    [Fact]
    public void Damaged_record_begins_anew()
    {
        // The file itself is sound, but Count holds a text. Only this record is given up, and
        // Count is 0 as in a new Treats.
        File.WriteAllText(_folder["savedata.json"], """{"rawData":[{"key":"treats","value":"{\"Count\":\"many\"}"}]}""");
        Assert.Equal(0, Start().GetPersistentValue<Treats>().Count);
    }

    [Fact]
    public void What_the_disk_refuses_is_written_later()
    {
        var window = new ImaginaryWindow();
        var manager = Start(window);
        // A folder under the name that is needed for the new file makes the writing fail. The
        // record stays in memory and gets to the disk with the next occasion, once the folder is
        // gone.
        Directory.CreateDirectory(_folder["savedata.json.new"]);
        manager.Persist(new Treats { Count = 4 });
        Finish();
        Assert.False(File.Exists(_folder["savedata.json"]));

        Directory.Delete(_folder["savedata.json.new"]);
        window.Minimise();
        Assert.Equal(4, Start().GetPersistentValue<Treats>().Count);
    }

    [Fact]
    public void File_is_asked_before_the_preferences()
    {
        var manager = Start();
        manager.Persist(new Treats { Count = 1 });
        // Written later than the one in the file and yet not returned: the place decides, not the
        // time.
        manager.Persist(new Treats { Count = 2 }, asPlayerPrefs: true);
        Assert.Equal(1, manager.GetPersistentValue<Treats>().Count);
    }

    private PersistentManager Start(IWindowEvents? window = null)
    {
        Finish();
        Preferences preferences = new(_folder.Path, _loop, _log);
        PersistentManager manager = new(preferences, window ?? new ImaginaryWindow(), _loop, _log, _folder.Path);
        // The manager stands before the preferences it writes to, so it is disposed while they are
        // still open. Both are listed before Initialize, so they are disposed even if that throws.
        _started.AddRange([manager, preferences]);
        manager.Initialize();
        return manager;
    }

    /// <summary>Disposes all that was started, which finishes its writing first.</summary>
    private void Finish() => _started.ForEach(static part => part.Dispose());
}

internal sealed class Treats : IPersistent<Treats>
{
    public static JsonTypeInfo<Treats> Format => TreatsTypes.Default.Treats;

    public int Count { get; set; }

    public string PersistentId => "treats";

    /// <summary>
    /// Copies the stored values into the existing object, so whoever holds it keeps the same
    /// instance.
    /// </summary>
    public void Restore(Treats data) => Count = data.Count;
}

[JsonSourceGenerationOptions(IgnoreReadOnlyProperties = true)]
[JsonSerializable(typeof(Treats))]
internal sealed partial class TreatsTypes : JsonSerializerContext;
