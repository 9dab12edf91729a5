using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.App.Loading;

/// <summary>Decides whether the game writes to its log. Unexpected errors always are written.</summary>
public sealed class DebugLoggerInstaller(Preferences preferences, ProjectBuildSettings projectBuildSettings, Log log)
{
    private const string Key = DebugLoggerModel.Id;

    /// <summary>Applies what was decided last, or what the build wants.</summary>
    public void Install() => Apply(EnableCondition());

    public bool EnableCondition() =>
        preferences.HasKey(Key)
            ? preferences.GetInt(Key) > 0
            : projectBuildSettings.EnabledDebugLogger && !projectBuildSettings.UseProductionServer;

    /// <summary>Switches the log and remembers it for the next start.</summary>
    public void SetActive(bool state)
    {
        preferences.SetInt(Key, state ? 1 : 0);
        preferences.Save();
        Apply(state);
    }

    // The line comes before the change: once the log is off, it would be lost.
    private void Apply(bool state)
    {
        log.Info($"[DebugLoggerInstaller]: Logger is {(state ? "enabled" : "<color=red>disabled</color>")}");
        log.IsEnabled = state;
    }
}
