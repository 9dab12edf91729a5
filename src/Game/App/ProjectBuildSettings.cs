using System.Globalization;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.App;

/// <summary>How this build behaves. Two small files beside the game can say that it is another version or plays for real.</summary>
public sealed class ProjectBuildSettings(Preferences preferences, Log log, string contentFolder)
{
    private const string DynamicFramesKey = "hoardquest_enabledDynamicFrames";
    private const string ClientVersionFile = "temp_clientVersion.txt";
    private const string ProductionServerFile = "temp_isProdServer.txt";

    private long? _clientVersion;
    private bool? _useProductionServer;

    /// <summary>The version that the server expects of this client.</summary>
    public long ClientVersion => _clientVersion ??= ReadFile(
        ClientVersionFile, static text => long.Parse(text, CultureInfo.InvariantCulture), 1, "[ProjectBuildSettings] Temp Client Version: {0}");

    public bool UseProductionServer => _useProductionServer ??= ReadFile(ProductionServerFile, bool.Parse, false, "[ProjectBuildSettings] Is Production Server: {0}");

    /// <summary>Talks to the server on this machine, whatever address another one names.</summary>
    public bool UseLocalServer { get; init; }

    /// <summary>Buttons that force what a spin brings.</summary>
    public bool DebugSlotMachineButtons { get; private set; }

    public bool DebugWheelButtons { get; private set; }

    public bool DebugCollectionsButtons { get; private set; }

    public bool EnabledFacebook { get; init; }

    public bool EnabledFacebookFriends { get; init; }

    public bool EnabledFacebookShare { get; init; }

    /// <summary>Writes every answer of the server to the log.</summary>
    public bool DebugRestResponses { get; init; }

    /// <summary>Writes what the game reports to the log.</summary>
    public bool LogsEvents { get; init; }

    public bool EnabledDebugLogger { get; init; }

    public bool AnalyticsEnabled { get; private set; }

    /// <summary>Names the settings that belong to the server's version.</summary>
    public string ServerVersion { get; private set; } = "";

    /// <summary>Whether the frame rate falls while nothing moves. The first build that a player sees decides.</summary>
    public bool EnabledDynamicFrames
    {
        get
        {
            if (!preferences.HasKey(DynamicFramesKey))
                SetEnabledDynamicFrames(false);

            return preferences.GetInt(DynamicFramesKey) > 0;
        }
    }

    public void SetEnabledDynamicFrames(bool isEnabled)
    {
        preferences.SetInt(DynamicFramesKey, isEnabled ? 1 : 0);
        preferences.Save();
    }

    public void SetServerVersion(string version) => ServerVersion = version;

    public void SetAnalyticsEnabled(bool isEnabled) => AnalyticsEnabled = isEnabled;

    public void ToDevConfiguration() => (DebugSlotMachineButtons, DebugWheelButtons, DebugCollectionsButtons) = (true, true, true);

    public void ToReleaseConfiguration() => (DebugSlotMachineButtons, DebugWheelButtons, DebugCollectionsButtons) = (false, false, false);

    private T ReadFile<T>(string name, Func<string, T> parse, T fallback, string message)
    {
        string file = Path.Combine(contentFolder, name);
        if (!File.Exists(file))
            return fallback;

        try
        {
            var value = parse(File.ReadAllText(file).Trim());
            log.Info(string.Format(CultureInfo.InvariantCulture, message, value));
            return value;
        }
        catch (FormatException)
        {
            log.Warning($"[ProjectBuildSettings] {name} can't be read.");
            return fallback;
        }
    }
}
