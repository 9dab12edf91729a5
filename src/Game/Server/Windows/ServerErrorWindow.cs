using HoardQuest.Engine.Text;

namespace HoardQuest.Game.Server.Windows;

/// <summary>A request has failed. The button closes the window, and whoever opened it tries again.</summary>
public sealed class ServerErrorWindow : BlockingWindow<ServerErrorWindow>
{
    public const string ID = nameof(ServerErrorWindow);

    private Action? _onRetryButtonClickAction;

    public ServerErrorWindow()
        : base(32001, Pictures.OverlayAsleep, Texts.ErrorServerTitle, Texts.ErrorServerText) => AddButton(Texts.ErrorServerRetry, Retry);

    /// <param name="args">What to do after the window has closed, if anything, and a text that says more than the usual one.</param>
    public override void SetArgs(object?[] args)
    {
        if (args is [{ } action, ..])
        {
            _onRetryButtonClickAction = action as Action ?? throw new ArgumentException("The retry action must be an action.", nameof(args));
        }

        if (args is [_, TextKey reason, ..])
        {
            Say(reason);
        }
    }

    private void Retry()
    {
        Close();
        _onRetryButtonClickAction?.Invoke();
    }
}
