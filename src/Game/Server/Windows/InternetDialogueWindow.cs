namespace HoardQuest.Game.Server.Windows;

/// <summary>The server can't be reached, or has left a request undone.</summary>
public sealed class InternetDialogueWindow()
    : RetryWindow<InternetDialogueWindow>(
        32003, Pictures.OverlayNoConnection, Texts.ErrorInternetTitle, Texts.ErrorInternetText, Texts.ErrorInternetRetry)
{
    public const string Id = nameof(InternetDialogueWindow);

    public override void Activate(bool immediately = false) => base.Activate(immediately: true);
}
