/*
 * Shows a basket with energy and coins, and asks the server for it when the player collects. The
 * constructor fills the list of goods, Begin logs the start and lets the basket pop up, and Claim
 * sends the request. Claim's result says whether the gift was granted, while the player's flag
 * says whether the server has answered at all.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Player;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Windows;

/// <summary>Hands out the gift that each player gets once for running out of energy.</summary>
public sealed class ZeroEnergyRewardWindow : GiftWindow<ZeroEnergyRewardWindow>
{
    /// <summary>
    /// The request carries no amounts, so Energy and Coins have to agree with what the server
    /// grants.
    /// </summary>
    private const long Energy = 50;
    private const long Coins = 3_500_000;
    private const float PopTime = 0.4f;

    private readonly Picture _basket = new(Pictures.OfferBasket) { Place = (320, 360, 440, 440) };
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;

    public ZeroEnergyRewardWindow()
        : base(600, Texts.CommonCollect, (320, 1424, 440, 128))
    {
        Goods.Place = (120, 1110, 840, 280);
        Children =
        [
            new Picture(Pictures.WindowLetter) { Place = (60, 600, 960, 1010) },
            _basket,
            Ribbon(Texts.GiftZeroEnergyTitle, (130, 750, 820, 186), 68),
            new Label(Texts.GiftZeroEnergyText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (130, 966, 820, 130) },
            Goods,
            CollectButton,
        ];
        Offer(new RewardItem(ResourceType.Energy, Energy), 360, 280);
        Offer(new RewardItem(ResourceType.Coins, Coins), 360, 280, isShort: true);
    }

    protected override void Begin()
    {
        base.Begin();
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartPlayerTakeSuccessOffer);
        Pop(_basket, PopTime).OwnedBy(this);
    }

    // Only an answer counts: without one the basket comes again.
    protected override async Task<bool> Claim()
    {
        var answer = await _restService.Get(new ZeroEnergyRewardRequest());
        if (answer is not null)
        {
            // Set after a refusal too, because the server has then decided and asking again is
            // pointless. Only a missing answer leaves the flag as it was.
            _player.IsZeroEnergyRewardReceived = true;
        }

        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerTakeSuccessOffer);
        // False both for a missing answer and for a refusal; the two differ only in the flag
        // above.
        return answer is { refused: false };
    }
}
