using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Offers a guest to keep their game in an account, and says what that brings.</summary>
public sealed class FacebookFreeSpinsConnectWindow : PanelWindow<FacebookFreeSpinsConnectWindow>, IWindowAnalytics
{
    private readonly Row _rewards = new() { Spacing = 16, Place = (80, 676, 800, 238) };
    private readonly Button _signIn;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;

    public FacebookFreeSpinsConnectWindow()
        : base(height: 1190, Texts.AccountConnectTitle, panel: Pictures.WindowLetter) =>
        Panel.Children =
        [
            new Picture(Pictures.ViewDay) { Place = (70, 200, 820, 316) },
            new Picture(Pictures.AccountSafe) { Place = (106, 112, 665, 425) },
            new Label(Texts.AccountConnectText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (100, 548, 760, 116) },
            _rewards,
            _signIn = new Button(Buttons.Blue.Large(), Texts.AccountConnectButton)
            {
                Place = (250, 968, 460, 150), Pressed = () => Link().Forget(),
            },
        ];

    /// <summary>Raised when an attempt to link the game to an account has ended.</summary>
    public event Action<LoginResult>? OnLinkCompleted;

    protected override void Created()
    {
        base.Created();
        var settings = _settings.GetSettings<InitialSettings>();
        _rewards.Children =
        [
            .. ConnectReward.Of(settings.facebookConnectCoins, settings.facebookConnectEnergy)
                .Select(static reward => new RewardItemView(reward, picture: GoodsPictures.Of(reward))),
        ];
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartRegFacebook);
    }

    private async Task Link()
    {
        _signIn.Interactable = false;
        LoginResult? link = null;
        try
        {
            var attempt = Container!.Create<FacebookLinkForRewardStrategy>();
            attempt.OnLinkFinished += result => link = result;
            await attempt.Link();
        }
        finally
        {
            _signIn.Interactable = true;
        }

        if (link is null)
        {
            return;
        }

        OnLinkCompleted?.Invoke(link);
        if (link is { Successful: true } or { ErrorCode: LoginErrorCode.UserExists })
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishRegFacebook);

            // It stays dark until the present comes. Only if another player has come instead, the offer is gone at once.
            Close(immediately: !link.Successful);
        }
    }
}
