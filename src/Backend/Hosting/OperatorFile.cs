using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using HoardQuest.Protocol.Server;

namespace HoardQuest.Backend.Hosting;

/// <summary>What the operator of a server tells all games.</summary>
internal sealed record OperatorWishes
{
    /// <summary>The version that games must have; null for the one in the server's build.json.</summary>
    public long? ClientVersion { get; init; }

    /// <summary>Games report how new players get on.</summary>
    public bool Analytics { get; init; }

    /// <summary>When the next version comes. Games warn their players of it until the wish is taken back.</summary>
    public DateTimeOffset? UpdateAt { get; init; }

    /// <summary>What the warning says; {0} becomes the time, as the player's own clock shows it.</summary>
    public string UpdateMessage { get; init => field = value ?? ""; } = "";

    /// <summary>Features by name, with settings such as "Enabled".</summary>
    public IReadOnlyDictionary<string, IReadOnlyDictionary<string, JsonNode?>> Features { get; init => field = value ?? field; } =
        new Dictionary<string, IReadOnlyDictionary<string, JsonNode?>>();
}

[JsonSourceGenerationOptions(JsonSerializerDefaults.Web)]
[JsonSerializable(typeof(OperatorWishes))]
internal sealed partial class OperatorTypes : JsonSerializerContext;

/// <summary>Reads the operator's wishes from operator.json beside the players' data. A change counts without a restart.</summary>
internal sealed class OperatorFile(string folder, long clientVersion, TimeProvider time, ILogger logger)
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    private readonly string _path = Path.Combine(folder, "operator.json");
    private readonly Lock _gate = new();
    private OperatorWishes _wishes = new();
    private DateTime _writtenAt;
    private long _lookedAt;
    private Description? _description;

    public OperatorWishes Wishes
    {
        get
        {
            lock (_gate)
            {
                if (_lookedAt == 0 || time.GetElapsedTime(_lookedAt) >= Pause)
                {
                    _lookedAt = time.GetTimestamp();
                    Look();
                }

                return _wishes;
            }
        }
    }

    /// <summary>The wishes as every answer carries them, in JSON.</summary>
    public string Describe()
    {
        var data = DescribeNow();
        if (_description is not { } last || last.Data != data)
        {
            _description = last = new Description(data, WireJson.Write(data));
        }

        return last.Json;
    }

    private ServerDataModel DescribeNow()
    {
        var wishes = Wishes;
        ServerDataModel data = new() { clientVersion = wishes.ClientVersion ?? clientVersion };
        return wishes.UpdateAt is not { } update ? data : data with
        {
            turnedOnNotification = true,
            untilNewVersionTimeMillis = Math.Max(0, (long)(update - time.GetUtcNow()).TotalMilliseconds),
            message = wishes.UpdateMessage,
            timestamp = update.ToUnixTimeMilliseconds(),
        };
    }

    private void Look()
    {
        var writtenAt = File.GetLastWriteTimeUtc(_path);
        if (writtenAt == _writtenAt)
        {
            return;
        }

        _writtenAt = writtenAt;
        try
        {
            _wishes = File.Exists(_path)
                ? ProtocolJson.ReadByHand(File.ReadAllText(_path), OperatorTypes.Default.OperatorWishes) ?? new()
                : new();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            // The file is probably half written. The former wishes hold until it changes again.
            logger.LogWarning("{Path} can't be read: {Reason}", _path, error.Message);
        }
    }

    private sealed record Description(ServerDataModel Data, string Json);
}
