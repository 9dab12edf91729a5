/*
 * Compares the version that the server plays with to this build's, and logs the server's notice if
 * that is turned on. Initialize subscribes to the server data that the REST service publishes, and
 * each value goes through Take until Dispose ends the subscription.
 */
using System.Globalization;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server;

/// <summary>Follows what the server says of coming versions, and tells the player once if this version is the wrong one.</summary>
public interface IServerDataManager
{
    ReadOnlyReactiveProperty<ServerDataModel?> LastData { get; }

    void Initialize();
}

public sealed class ServerDataManager(IRESTService rest, IWindowManager windowManager, ProjectBuildSettings projectBuildSettings, Log log)
    : IServerDataManager, IDisposable
{
    private IDisposable? _subscription;
    private IWindow? _showedWindow;

    public ReadOnlyReactiveProperty<ServerDataModel?> LastData => rest.ServerData;

    /// <summary>
    /// Further calls keep the first subscription, so no value is handled twice.
    /// </summary>
    public void Initialize() => _subscription ??= rest.ServerData.Subscribe(Take);

    public void Dispose() => _subscription?.Dispose();

    private void Take(ServerDataModel? data)
    {
        // The property holds null until an answer has brought server data.
        if (data is null)
        {
            return;
        }

        if (data.turnedOnNotification)
        {
            string notice = Notice(data);
            log.LogOnce(notice, notice);
        }

        // Any difference counts, whether this build is older or newer. The window is remembered
        // and not cleared, so later data doesn't open another.
        if (data.clientVersion != projectBuildSettings.ClientVersion && _showedWindow is null)
        {
            log.Warning(string.Create(
                CultureInfo.InvariantCulture,
                $"[ServerDataManager]: This is version {projectBuildSettings.ClientVersion}, and the server plays with version "
                + $"{data.clientVersion} only."));
            _showedWindow = windowManager.ForceShowWindow(NotActualVersionWindow.ID);
        }
    }

    private static string Notice(ServerDataModel data)
    {
        try
        {
            // The timestamp counts milliseconds from the start of 1970, so 86400000 gives 2
            // January 1970. The message can place the time with {0}.
            var time = DateTime.UnixEpoch.AddMilliseconds(data.timestamp);
            return string.Format(CultureInfo.InvariantCulture, data.message, time);
        }
        catch (Exception problem) when (problem is FormatException or ArgumentOutOfRangeException)
        {
            // A stray brace in the message or a timestamp outside DateTime's range leaves the text
            // as it came, and Take goes on to the version check.
            return data.message;
        }
    }
}
