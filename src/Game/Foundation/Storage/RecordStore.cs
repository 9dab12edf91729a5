using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Game.Foundation.Storage;

/// <summary>Records by their id, each as the JSON text it was stored with, in the order in which they were written.</summary>
internal sealed class RecordStore
{
    private List<RawDataRecord> _records = [];

    /// <summary>Whether records have changed since they were last written.</summary>
    public bool HasChanged { get; set; }

    public string? Get(string id) => _records.Find(record => record.key == id)?.value;

    public void Set(string id, string json)
    {
        _records.RemoveAll(record => record.key == id);
        _records.Add(new RawDataRecord(id, json));
        HasChanged = true;
    }

    public bool Remove(string id)
    {
        bool wasThere = _records.RemoveAll(record => record.key == id) > 0;
        HasChanged |= wasThere;
        return wasThere;
    }

    public void Read(string text) => _records = JsonSerializer.Deserialize(text, RecordStoreTypes.Default.RawData)?.rawData ?? [];

    public override string ToString() => JsonSerializer.Serialize(new RawData(_records), RecordStoreTypes.Default.RawData);
}

internal sealed record RawData(List<RawDataRecord> rawData);

internal sealed record RawDataRecord(string key, string value);

[JsonSerializable(typeof(RawData))]
internal sealed partial class RecordStoreTypes : JsonSerializerContext;
