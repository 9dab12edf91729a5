/*
 * Loads the tuning files once and then serves them in two forms: as typed records through Settings
 * and Server, and as JSON text through SettingsJson. Load reads all files, runs the rules over the
 * raw JSON, and then turns each settings file into its record. Complaints from both steps are
 * collected and thrown as one exception, so an instance exists only if there were none. Nothing
 * here changes the dictionaries after that.
 */
using System.Buffers;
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
    /// <summary>
    /// Each name is the file's name without .json as well as the key for SettingsJson, so a new
    /// line here also demands a new file. The "server" file is left out on purpose of these lists
    /// and added only where files are read, which keeps it out of SettingsJson.
    /// </summary>
    private static readonly Dictionary<string, Type> SettingsTypes = new()
    {
        [InitialSettings.Name] = typeof(InitialSettings),
        [OneSignalSettings.Name] = typeof(OneSignalSettings),
        [SlotMachineSettings.Name] = typeof(SlotMachineSettings),
        [CollectionsSettings.Name] = typeof(CollectionsSettings),
        [VillageSettings.Name] = typeof(VillageSettings),
        [MechanicsUnlockSettings.Name] = typeof(MechanicsUnlockSettings),
        [DynamicIapSettings.Name] = typeof(DynamicIapSettings),
        [WheelSettings.Name] = typeof(WheelSettings),
        [CampaignSettings.Name] = typeof(CampaignSettings),
        [AdsSettings.Name] = typeof(AdsSettings),
        [DuelSettings.Name] = typeof(DuelSettings),
        [Rewards.Name] = typeof(Rewards),
        [Offers.Name] = typeof(Offers),
        [Events.Name] = typeof(Events),
        [TournamentsSettings.Name] = typeof(TournamentsSettings),
        [Triggers.Name] = typeof(Triggers),
        [MarathonSettings.Name] = typeof(MarathonSettings),
    };

    private readonly Dictionary<string, string> _settings;
    private readonly Dictionary<Type, object> _typed;

    private TuningFiles(Dictionary<string, string> settings, Dictionary<Type, object> typed, ServerTuning server) =>
        (_settings, _typed, Server) = (settings, typed, server);

    /// <summary>What only the server needs to know.</summary>
    public ServerTuning Server { get; }

    /// <summary>Reads and checks the files of a folder.</summary>
    /// <exception cref="TuningException">A file is missing, or the game could not be played with it.</exception>
    public static TuningFiles Load(string folder, string language = "")
    {
        // An unreadable file ends the loading at once, since the rules need every file to compare
        // them with each other.
        var files = SettingsTypes.Keys.Append("server").ToDictionary(name => name, name => ReadFile(folder, name));
        // Copied into a list because ReadSettings appends its own complaints, which must happen
        // before the count is tested.
        List<string> complaints = [.. TuningRules.Check(files)];
        TuningSet tuning = new(files);
        var typed = ReadSettings(tuning, complaints);
        if (complaints.Count > 0)
        {
            throw new TuningException(string.Join(Environment.NewLine, complaints));
        }

        // The text comes from the file's own JSON, not from the typed records. A fault in the form
        // of server.json found by this last read is thrown directly.
        return new TuningFiles(
            SettingsTypes.Keys.ToDictionary(name => name, name => WriteCompactly(files[name])),
            typed,
            NameBots((ServerTuning)SettingsForm.Read(tuning["server"], TuningJson.Default.ServerTuning), language));
    }

    /// <summary>A settings document as its record.</summary>
    public T Settings<T>()
        where T : class, ISettings => (T)_typed[typeof(T)];

    /// <summary>
    /// Gives null for a name that isn't in SettingsTypes, "server" included.
    /// </summary>
    internal string? SettingsJson(string name) => _settings.GetValueOrDefault(name);

    private static JsonElement ReadFile(string folder, string name)
    {
        string path = Path.Combine(folder, name + ".json");
        try
        {
            // As a stream, it may begin with a byte order mark.
            using var content = File.OpenRead(path);
            using var file = JsonDocument.Parse(content);
            // The clone outlives the document, which is disposed on return and would take its
            // elements with it.
            return file.RootElement.Clone();
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            throw new TuningException($"{name}.json can't be read: {error.Message}", error);
        }
    }

    /// <summary>
    /// Reads on after a fault, so that one start reports every broken file, though only the first
    /// fault of each. A type that failed is absent from the result, which is usable only while the
    /// list of complaints is empty.
    /// </summary>
    private static Dictionary<Type, object> ReadSettings(TuningSet tuning, List<string> complaints)
    {
        Dictionary<Type, object> typed = [];
        foreach ((string name, var type) in SettingsTypes)
        {
            try
            {
                typed.Add(type, SettingsForm.Read(tuning[name], type));
            }
            catch (TuningException fault)
            {
                complaints.Add(fault.Message);
            }
        }

        return typed;
    }

    private static string WriteCompactly(JsonElement json)
    {
        ArrayBufferWriter<byte> text = new();
        // The writer must be disposed before the buffer is read, because that flushes what it
        // still holds.
        using (Utf8JsonWriter writer = new(text))
        {
            json.WriteTo(writer);
        }

        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    /// <summary>
    /// A bot keeps its usual name if it has no translations or none for this language. The records
    /// are copied, and the bots stay in order.
    /// </summary>
    private static ServerTuning NameBots(ServerTuning server, string language) =>
        server with { Bots = [.. server.Bots.Select(bot => bot with { Name = bot.NameIn?.GetValueOrDefault(language) ?? bot.Name })] };
}
