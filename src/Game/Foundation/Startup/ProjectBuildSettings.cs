using HoardQuest.Engine.Storage;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Foundation.Startup;

/// <summary>How this build behaves.</summary>
public sealed class ProjectBuildSettings(Preferences preferences, BuildFile build)
{
    private const string DynamicFramesKey = "hoardquest_enabledDynamicFrames";

    private bool _hidesDebugAids;
    private bool _analyticsEnabled;

    public long ClientVersion => build.ClientVersion;

    public bool UseProductionServer => build.IsProduction;

    /// <summary>Whether the build was made for development, not for players.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Whether the game uses the server on this machine, without asking which server this version belongs to.</summary>
    public bool UseLocalServer { get => field && !_hidesDebugAids; init; }

    /// <summary>The log's latest lines over the game.</summary>
    public bool DebugConsoleOn { get => field && !_hidesDebugAids; init; }

    /// <summary>Whether the loading stages are named while the game loads.</summary>
    public bool DebugLoadingStages { get => field && !_hidesDebugAids; init; }

    /// <summary>Buttons that force what a spin brings.</summary>
    public bool DebugSlotMachineButtons { get => field && !_hidesDebugAids; init; }

    public bool DebugWheelButtons { get => field && !_hidesDebugAids; init; }

    public bool DebugCollectionsButtons { get => field && !_hidesDebugAids; init; }

    /// <summary>The addresses of the game's pages on the web. The game shows no button for an empty one.</summary>
    public string WebPage => build.WebPage;

    public string StorePage => build.StorePage;

    public string SupportPage => build.SupportPage;

    /// <summary>Whether players can sign in with Facebook. A development build offers test players in its place.</summary>
    public bool EnabledFacebook => IsForDevelopers || build.FacebookAppId.Length > 0;

    public bool EnabledFacebookFriends => EnabledFacebook && (IsForDevelopers || build.EnabledFacebookFriends);

    /// <summary>How Facebook and Apple know the game, and where they send players back to.</summary>
    public string FacebookAppId => build.FacebookAppId;

    public string AppleServicesId => build.AppleServicesId;

    public string SignInPages => build.SignInPages;

    public bool EnabledApple => build is { AppleServicesId.Length: > 0, SignInPages.Length: > 0 };

    public CloudOptions ProductionCloud { get; init; } = new();

    public CloudOptions DevelopmentCloud { get; init; } = new();

    /// <summary>Whether players can share on Facebook. This needs a web page to lead their friends to.</summary>
    public bool EnabledFacebookShare => build is { FacebookAppId.Length: > 0, WebPage.Length: > 0 };

    /// <summary>Writes every answer of the server to the log.</summary>
    public bool DebugRestResponses { get => field && !_hidesDebugAids; init; }

    /// <summary>Whether events for analytics are also written to the log.</summary>
    public bool LogsEvents { get => field && !_hidesDebugAids; init; }

    public bool EnabledDebugLogger { get; init; }

    /// <summary>Whether the server wants reports of how players get on. Developers' own play isn't reported.</summary>
    public bool IsAnalyticsEnabled => _analyticsEnabled && !IsForDevelopers;

    /// <summary>The server's version, which is part of the path to its settings.</summary>
    public string ServerVersion { get; private set; } = "";

    /// <summary>Whether the frame rate falls while nothing moves. The first read stores what the build says, and that stays.</summary>
    public bool EnabledDynamicFrames
    {
        get
        {
            if (!preferences.HasKey(DynamicFramesKey))
            {
                SetEnabledDynamicFrames(build.EnabledDynamicFrames);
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

    /// <summary>Switches the aids for developers off, whatever the build says.</summary>
    public void ToReleaseConfiguration() => _hidesDebugAids = true;
}
