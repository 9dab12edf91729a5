using System.Text.Json;
using System.Text.Json.Serialization;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Engine.Storage;

/// <summary>
/// Small values that survive a restart, each under a key. A value read as another kind than it was set gives the fallback;
/// int and long are one kind, as far as the number fits. Changes reach the disk with <see cref="Save"/>.
/// </summary>
public sealed partial class Preferences : IDisposable
{
    private readonly SafeFile? _file;
    private readonly FileWriter? _writer;
    private Values _values = new();
    private Task _saved = Task.CompletedTask;
    private bool _isChanged;
    private bool _isHeld;

    /// <summary>Creates preferences that live in memory only.</summary>
    public Preferences()
    {
    }

    /// <summary>Reads the preferences of a data folder. If the file is damaged, its backup is read; without one they are empty.</summary>
    public Preferences(string folder, GameLoop loop, Log log)
    {
        _file = new SafeFile(Path.Combine(folder, "preferences.json"), log);
        _writer = new FileWriter(_file, loop, log);
        Reload();
    }

    /// <summary>Lets <see cref="Save"/> write nothing until <see cref="Release"/>: another running game may be using the folder.</summary>
    public void Hold() => _isHeld = true;

    /// <summary>Ends <see cref="Hold"/>, as the folder is this game's own now, and writes what was saved meanwhile.</summary>
    public void Release()
    {
        _isHeld = false;
        Save();
    }

    /// <summary>
    /// Throws if the system doesn't let the game read them. They would seem to be empty, and soon be overwritten. If it only didn't for a
    /// moment, they are read now.
    /// </summary>
    public void CheckAccess()
    {
        if (_file is { WasRefused: true })
        {
            Reload();
        }

        _file?.CheckAccess();
    }

    /// <summary>Takes over what another running game may have written to the disk since, in place of all changes of this one.</summary>
    public void Reload() => _values = _file?.Read(text => JsonSerializer.Deserialize(text, Json.Default.Values)) ?? _values;

    public int GetInt(string key, int fallback = 0) =>
        _values.Integers.TryGetValue(key, out long value) && value is >= int.MinValue and <= int.MaxValue ? (int)value : fallback;

    public long GetLong(string key, long fallback = 0) => _values.Integers.GetValueOrDefault(key, fallback);

    public float GetFloat(string key, float fallback = 0) => _values.Floats.GetValueOrDefault(key, fallback);

    public string GetString(string key, string fallback = "") => _values.Strings.GetValueOrDefault(key) ?? fallback;

    public void SetInt(string key, int value) => Set(_values.Integers, key, value);

    public void SetLong(string key, long value) => Set(_values.Integers, key, value);

    public void SetFloat(string key, float value) => Set(_values.Floats, key, value);

    public void SetString(string key, string value) => Set(_values.Strings, key, value);

    public bool HasKey(string key) =>
        _values.Integers.ContainsKey(key) || _values.Floats.ContainsKey(key) || _values.Strings.ContainsKey(key);

    public void Delete(string key) =>
        _isChanged |= _values.Integers.Remove(key) | _values.Floats.Remove(key) | _values.Strings.Remove(key);

    /// <summary>Renames all keys that end in <paramref name="from"/>, so that they end in <paramref name="to"/>.</summary>
    public void ChangeEndings(string from, string to)
    {
        ChangeEndings(_values.Integers, from, to);
        ChangeEndings(_values.Floats, from, to);
        ChangeEndings(_values.Strings, from, to);
    }

    /// <summary>
    /// Writes the changes since the last time. Await it only where the next step needs them on the disk, such as before the server is told
    /// of them. If the disk refuses, the log says so, the game goes on, and the next call tries again.
    /// </summary>
    public Task Save()
    {
        if (_writer is not null && !_isHeld && (_isChanged || _writer.HasFailed))
        {
            _isChanged = false;
            var values = _values.Copy();
            _saved = _writer.Write(() => JsonSerializer.Serialize(values, Json.Default.Values));
        }

        return _saved;
    }

    /// <summary>Waits until all that was saved is on the disk.</summary>
    public void Dispose() => _writer?.Finish();

    private void ChangeEndings<T>(Dictionary<string, T> values, string from, string to)
    {
        foreach (string key in values.Keys.Where(key => key.EndsWith(from, StringComparison.Ordinal)).ToArray())
        {
            Set(values, key[..^from.Length] + to, values[key]);
            Delete(key);
        }
    }

    private void Set<T>(Dictionary<string, T> values, string key, T value)
    {
        if (values.TryGetValue(key, out var former) && EqualityComparer<T>.Default.Equals(former, value))
        {
            return;
        }

        Delete(key);
        values[key] = value;
        _isChanged = true;
    }

    internal sealed record Values
    {
        public Dictionary<string, long> Integers { get; init; } = [];

        public Dictionary<string, float> Floats { get; init; } = [];

        public Dictionary<string, string> Strings { get; init; } = [];

        public Values Copy() => new() { Integers = new(Integers), Floats = new(Floats), Strings = new(Strings) };
    }

    [JsonSourceGenerationOptions(
        PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        RespectNullableAnnotations = true)]
    [JsonSerializable(typeof(Values))]
    private sealed partial class Json : JsonSerializerContext;
}
