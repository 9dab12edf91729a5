namespace HoardQuest.Game.Server.Windows;

/// <summary>The server can't be reached. The button closes the window, and tries again if the server is back by then.</summary>
public sealed class InternetDialogueWindow : BlockingWindow<InternetDialogueWindow>
{
    public const string Id = nameof(InternetDialogueWindow);

    private Action? _retryButtonAction;
    private IInternetController? _internet;

    public InternetDialogueWindow()
        : base(32003, Pictures.OverlayNoConnection, Texts.ErrorInternetTitle, Texts.ErrorInternetText) => AddButton(Texts.ErrorInternetRetry, Retry);

    /// <param name="args">What to do on a press while the server can be reached, if anything.</param>
    public override void SetArgs(object?[] args) => _retryButtonAction = args.FirstOrDefault() as Action;

    /// <summary>Lets the button ask whether the server is back.</summary>
    public void Init(IInternetController internet) => _internet = internet;

    public override void Activate(bool immediately = false) => base.Activate(immediately: true);

    private void Retry()
    {
        if (_internet?.InternetIsAvailable == true)
        {
            _retryButtonAction?.Invoke();
        }

        Close();
    }
}
