using System.Buffers;
using System.Collections.Concurrent;
using System.Text;
using System.Text.Json;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Monetisation;
using HoardQuest.Protocol.PetsCollections;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Backend.Tuning;

/// <summary>All amounts of the game: the settings that clients read too, and the server's own.</summary>
public sealed class TuningFiles
{
    private static readonly string[] SettingsNames =
    [
        InitialSettings.Name, OneSignalSettings.Name, SlotMachineSettings.Name, CollectionsSettings.Name, VillageSettings.Name,
        MechanicsUnlockSettings.Name, DynamicIapSettings.Name, WheelSettings.Name, CampaignSettings.Name, AdsSettings.Name, DuelSettings.Name,
        Rewards.Name, Offers.Name, Events.Name, TournamentsSettings.Name, Triggers.Name, MarathonSettings.Name,
    ];

    private readonly Dictionary<string, string> _settings;
    private readonly ConcurrentDictionary<Type, object> _typed = [];

    private TuningFiles(Dictionary<string, string> settings, ServerTuning server) => (_settings, Server) = (settings, server);

    /// <summary>What only the server needs to know.</summary>
    public ServerTuning Server { get; }

    /// <summary>Reads and checks the files of a folder.</summary>
    /// <exception cref="TuningException">A file is missing, or the game could not be played with it.</exception>
    public static TuningFiles Load(string folder, string language = "")
    {
        Dictionary<string, JsonElement> files = SettingsNames.Append("server").ToDictionary(name => name, name => ReadFile(folder, name));
        string[] complaints = [.. TuningRules.Check(files)];
        if (complaints.Length > 0)
        {
            throw new TuningException(string.Join(Environment.NewLine, complaints));
        }

        return new TuningFiles(
            SettingsNames.ToDictionary(name => name, name => WriteCompactly(files[name])),
            NameBots(ReadServer(files["server"]), language));
    }

    /// <summary>A settings document, read into its record once.</summary>
    public T Settings<T>()
        where T : class, ISettings =>
        (T)_typed.GetOrAdd(typeof(T), _ => WireJson.Read<T>(_settings[T.Name])!);

    internal string? SettingsJson(string name) => _settings.GetValueOrDefault(name);

    private static JsonElement ReadFile(string folder, string name)
    {
        string path = Path.Combine(folder, name + ".json");
        try
        {
            using JsonDocument file = JsonDocument.Parse(File.ReadAllBytes(path));
            return file.RootElement.Clone();
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw new TuningException($"{name}.json can't be read: {error.Message}", error);
        }
    }

    private static string WriteCompactly(JsonElement json)
    {
        ArrayBufferWriter<byte> text = new();
        using (Utf8JsonWriter writer = new(text))
        {
            json.WriteTo(writer);
        }

        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    private static ServerTuning NameBots(ServerTuning server, string language) =>
        server with { Bots = [.. server.Bots.Select(bot => bot with { Name = bot.NameIn?.GetValueOrDefault(language) ?? bot.Name })] };

    private static ServerTuning ReadServer(JsonElement json)
    {
        try
        {
            return json.Deserialize(TuningJson.Default.ServerTuning)!;
        }
        catch (JsonException error)
        {
            throw new TuningException($"server.json: {error.Message}", error);
        }
    }
}
