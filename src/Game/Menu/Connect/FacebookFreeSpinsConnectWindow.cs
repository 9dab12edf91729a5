/*
 * Shows a guest the present that the settings name for signing in, and runs the sign-in when the
 * button is pressed. Press starts Link, which creates a FacebookLinkForRewardStrategy from the
 * container, keeps the result that its event reports and waits for the whole attempt to end. That
 * result then goes out through the window's own event and decides whether the window closes.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Offers a guest to keep their game in an account, and says what that brings.</summary>
public sealed class FacebookFreeSpinsConnectWindow : RewardLetter<FacebookFreeSpinsConnectWindow>
{
    [Inject] private readonly IAnalyticsController _analytics = null!;

    public FacebookFreeSpinsConnectWindow()
        : base(
            Texts.AccountConnectTitle,
            [new Picture(Pictures.AccountSafe) { Place = (106, 112, 665, 425) }],
            new Label(Texts.AccountConnectText),
            Texts.AccountConnectButton)
    {
    }

    /// <summary>Raised when an attempt to link the game to an account has ended.</summary>
    public event Action<LoginResult>? OnLinkCompleted;

    protected override (long Coins, long Energy) FindReward(InitialSettings settings) =>
        (settings.facebookConnectCoins, settings.facebookConnectEnergy);

    protected override void Press() => Link().Forget();

    protected override void Created()
    {
        base.Created();
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartRegFacebook);
    }

    private async Task Link()
    {
        MainButton.Interactable = false;
        // Stays null unless the strategy raises OnLinkFinished. Each raise overwrites it, so after
        // a retry the last result counts.
        LoginResult? link = null;
        try
        {
            var attempt = Container!.Create<FacebookLinkForRewardStrategy>();
            attempt.OnLinkFinished += result => link = result;
            await attempt.Link();
        }
        finally
        {
            MainButton.Interactable = true;
        }

        // Without a result the window stays open, and its button can be pressed again for another
        // attempt.
        if (link is null)
        {
            return;
        }

        OnLinkCompleted?.Invoke(link);
        // UserExists closes the offer too: the strategy has by then awaited the account switch for
        // it.
        if (link is { Successful: true } or { ErrorCode: LoginErrorCode.UserExists })
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishRegFacebook);
            Close();
        }
    }
}
