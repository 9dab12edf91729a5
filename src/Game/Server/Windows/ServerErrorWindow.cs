using System.Net;
using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells the player that something has failed, mostly at the server, and offers to try again.</summary>
public sealed class ServerErrorWindow()
    : RetryWindow<ServerErrorWindow>(32001, Pictures.OverlayAsleep, Texts.ErrorServerTitle, Texts.ErrorServerText, Texts.ErrorServerRetry)
{
    public const string ID = nameof(ServerErrorWindow);

    /// <summary>What the player can do about a failure, if that is known.</summary>
    public static TextKey? ReasonOf(Exception problem) => ReasonOf((problem as HttpRequestException)?.StatusCode);

    /// <inheritdoc cref="ReasonOf(Exception)"/>
    public static TextKey? ReasonOf(HttpStatusCode? status) => status == HttpStatusCode.InsufficientStorage ? Texts.ErrorDiskText : null;

    /// <param name="args">A text that says more than the usual one, if there is any.</param>
    public override void SetArgs(object?[] args)
    {
        if (args is [TextKey reason, ..])
        {
            Say(reason);
        }
    }
}
