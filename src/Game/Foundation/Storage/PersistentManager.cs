using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.Foundation.Storage;

/// <summary>A small record that outlives the game. It knows its own id and takes over what was stored.</summary>
public interface IPersistent<T>
{
    /// <summary>How the record is written and read: its own fields, and nothing that it works out from them, such as its id.</summary>
    static abstract JsonTypeInfo<T> Format { get; }

    string PersistentId { get; }

    void Restore(T data);
}

/// <summary>Keeps small records between two starts.</summary>
public interface IPersistentManager
{
    /// <summary>Stores a record in the save file or the preferences. A lazy one is written when the game is left, if not before.</summary>
    void Persist<T>(T data, bool asPlayerPrefs = false, bool lazy = false)
        where T : class, IPersistent<T>;

    /// <summary>Fills a record from what is stored; false if there is nothing.</summary>
    bool Restore<T>(T data)
        where T : class, IPersistent<T>;

    T GetPersistentValue<T>()
        where T : class, IPersistent<T>, new();

    bool Remove<T>(T? data)
        where T : class, IPersistent<T>;
}

public sealed class PersistentManager : IPersistentManager, IGameService, IDisposable
{
    private const string Key = "vault_west";
    private const string FileName = "savedata.json";

    private readonly Preferences _preferences;
    private readonly Log _log;
    private readonly SafeFile? _file;
    private readonly FileWriter? _writer;
    private readonly RecordStore _prefsStore = new();
    private readonly RecordStore _fileStore = new();

    /// <param name="preferences">Holds one of the two stores.</param>
    /// <param name="windowEvents">Tells when the game is left.</param>
    /// <param name="loop">Its clock stands still in tests while a record is being written.</param>
    /// <param name="log">Hears of a save that can't be read.</param>
    /// <param name="dataFolder">Where the save file lies; null keeps it in memory.</param>
    public PersistentManager(Preferences preferences, IWindowEvents windowEvents, GameLoop loop, Log log, string? dataFolder)
    {
        (_preferences, _log) = (preferences, log);
        if (dataFolder is not null)
        {
            _file = new SafeFile(Path.Combine(dataFolder, FileName), log);
            _writer = new FileWriter(_file, loop, log);
        }

        windowEvents.Minimised += Save;
        windowEvents.QuitWished += Save;
    }

    public event GameServiceReadyHandler? ReadyEvent;

    public bool IsReady { get; private set; }

    public void Initialize(params object[] args)
    {
        if (IsReady)
        {
            _log.Error("Persistent manager already initialized.");
            return;
        }

        _file?.Read(text =>
        {
            _fileStore.Read(text);
            return text;
        });
        ReadPreferences();
        IsReady = true;
        ReadyEvent?.Invoke(this);
    }

    public void Persist<T>(T data, bool asPlayerPrefs = false, bool lazy = false)
        where T : class, IPersistent<T>
    {
        var store = asPlayerPrefs ? _prefsStore : _fileStore;
        store.Set(data.PersistentId, JsonSerializer.Serialize(data, T.Format));
        if (!lazy)
        {
            Write(store);
        }
    }

    public bool Restore<T>(T data)
        where T : class, IPersistent<T>
    {
        string? stored = _fileStore.Get(data.PersistentId) ?? _prefsStore.Get(data.PersistentId);
        if (stored is null || Parse<T>(data.PersistentId, stored) is not { } read)
        {
            return false;
        }

        data.Restore(read);
        return true;
    }

    public T GetPersistentValue<T>()
        where T : class, IPersistent<T>, new()
    {
        var data = new T();
        Restore(data);
        return data;
    }

    public bool Remove<T>(T? data)
        where T : class, IPersistent<T> => data is not null && Remove(data.PersistentId);

    public bool Remove(string id)
    {
        bool fromFile = _fileStore.Remove(id), fromPrefs = _prefsStore.Remove(id);
        if (fromFile)
        {
            Write(_fileStore);
        }

        if (fromPrefs)
        {
            Write(_prefsStore);
        }

        return fromFile || fromPrefs;
    }

    /// <summary>Waits until the records are on the disk.</summary>
    public void Dispose() => _writer?.Finish();

    private T? Parse<T>(string id, string stored)
        where T : class, IPersistent<T>
    {
        try
        {
            return JsonSerializer.Deserialize(stored, T.Format);
        }
        catch (JsonException problem)
        {
            _log.Warning($"[PersistentManager]: The record {id} can't be read and begins anew: {problem.Message}");
            return null;
        }
    }

    private void Save()
    {
        Write(_prefsStore);
        Write(_fileStore);
    }

    // What the disk refuses is written with the next record or when the game is left.
    private void Write(RecordStore store)
    {
        if (!store.HasChanged && !(store == _fileStore && _writer?.HasFailed == true))
        {
            return;
        }

        store.HasChanged = false;
        string text = store.ToString();
        if (store == _fileStore)
        {
            _writer?.Write(() => text);
        }
        else
        {
            _preferences.SetString(Key, text);
            _preferences.Save();
        }
    }

    private void ReadPreferences()
    {
        if (!_preferences.HasKey(Key))
        {
            return;
        }

        try
        {
            _prefsStore.Read(_preferences.GetString(Key));
        }
        catch (JsonException problem)
        {
            _log.Warning($"[PersistentManager]: The stored records can't be read and begin anew: {problem.Message}");
        }
    }
}
