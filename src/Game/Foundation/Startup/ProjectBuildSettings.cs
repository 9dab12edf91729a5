using System.Globalization;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Startup;

/// <summary>How this build behaves. Two small files beside the game can say that it is another version or plays for real.</summary>
public sealed class ProjectBuildSettings(Preferences preferences, Log log, string contentFolder)
{
    private const string DynamicFramesKey = "hoardquest_enabledDynamicFrames";
    private const string ClientVersionFile = "temp_clientVersion.txt";
    private const string ProductionServerFile = "temp_isProdServer.txt";
    private const long DefaultClientVersion = 1;

    private long? _clientVersion;
    private bool? _useProductionServer;
    private bool _hidesDebugAids;
    private bool _analyticsEnabled;

    /// <summary>The version that the server expects of this client.</summary>
    public long ClientVersion =>
        (_clientVersion ??= ReadFile<long>(ClientVersionFile, "[ProjectBuildSettings] Temp Client Version: {0}")) ?? DefaultClientVersion;

    public bool UseProductionServer =>
        (_useProductionServer ??= ReadFile<bool>(ProductionServerFile, "[ProjectBuildSettings] Is Production Server: {0}")) ?? false;

    /// <summary>Made by a developer for himself, not for players.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Talks to the server on this machine, whatever address another one names.</summary>
    public bool UseLocalServer { get => field && !_hidesDebugAids; init; }

    /// <summary>The log's latest lines over the game.</summary>
    public bool DebugConsoleOn { get => field && !_hidesDebugAids; init; }

    /// <summary>Buttons that force what a spin brings.</summary>
    public bool DebugSlotMachineButtons { get => field && !_hidesDebugAids; init; }

    public bool DebugWheelButtons { get => field && !_hidesDebugAids; init; }

    public bool DebugCollectionsButtons { get => field && !_hidesDebugAids; init; }

    /// <summary>The game's page in the web; without one there is no button for it.</summary>
    public string? WebPage { get; init; }

    public CloudOptions ProductionCloud { get; init; } = new();

    public CloudOptions DevelopmentCloud { get; init; } = new();

    /// <summary>How Facebook knows the game: the second entry when it is played for real, the third while it is made.</summary>
    public IReadOnlyList<string> FacebookAppIds { get; init; } = [];

    public string FacebookAppId => FacebookAppIds[UseProductionServer ? 1 : 2];

    public bool EnabledFacebook { get; init; }

    public bool EnabledFacebookFriends { get; init; }

    public bool EnabledFacebookShare { get; init; }

    /// <summary>Writes every answer of the server to the log.</summary>
    public bool DebugRestResponses { get; init; }

    /// <summary>Writes what the game reports to the log.</summary>
    public bool LogsEvents { get; init; }

    public bool EnabledDebugLogger { get; init; }

    /// <summary>The server wants to hear how players get on. What developers do tells nothing of that.</summary>
    public bool IsAnalyticsEnabled => _analyticsEnabled && !IsForDevelopers;

    /// <summary>Names the settings that belong to the server's version.</summary>
    public string ServerVersion { get; private set; } = "";

    /// <summary>Whether the frame rate falls while nothing moves. The first build that a player sees decides.</summary>
    public bool EnabledDynamicFrames
    {
        get
        {
            if (!preferences.HasKey(DynamicFramesKey))
            {
                SetEnabledDynamicFrames(false);
            }

            return preferences.GetInt(DynamicFramesKey) > 0;
        }
    }

    public void SetEnabledDynamicFrames(bool isEnabled)
    {
        preferences.SetInt(DynamicFramesKey, isEnabled ? 1 : 0);
        preferences.Save();
    }

    public void SetServerVersion(string version) => ServerVersion = version;

    public void SetAnalyticsEnabled(bool isEnabled) => _analyticsEnabled = isEnabled;

    /// <summary>The cloud that keeps the players of this environment.</summary>
    public CloudOptions GetFirebaseAppOptions() => UseProductionServer ? ProductionCloud : DevelopmentCloud;

    /// <summary>Puts everything away that only helps to find faults, whatever the build says.</summary>
    public void ToReleaseConfiguration() => _hidesDebugAids = true;

    // A file that is missing now may be there the next time.
    private T? ReadFile<T>(string name, string message)
        where T : struct, IParsable<T>
    {
        string file = Path.Combine(contentFolder, name);
        if (!File.Exists(file))
        {
            return null;
        }

        if (!T.TryParse(File.ReadAllText(file).Trim(), CultureInfo.InvariantCulture, out var value))
        {
            log.LogOnce(file, $"[ProjectBuildSettings] {name} can't be read.");
            return null;
        }

        log.Info(string.Format(CultureInfo.InvariantCulture, message, value));
        return value;
    }
}
