/*
 * Shows the start gift on a single panel that grows from nothing and shrinks again on closing. The
 * constructor builds the panel at scale 0 and puts the inherited Goods and CollectButton inside
 * it, so they scale along with the picture and the text. Created fills in the plates and the
 * sentence from the reward settings, Begin lets the panel grow, and Claim reports whether the
 * server granted the gift.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Rewards;

/// <summary>Gives a new player something for the road.</summary>
public sealed class StartAwardWindow : GiftWindow<StartAwardWindow>, IWindowAnalytics
{
    private const string RewardId = "StartAwardReward";

    private readonly Node _panel;
    private readonly Label _text = new("") { Font = Fonts.Heading, FontSize = 38, Wraps = true, Place = (150, 962, 780, 112) };
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ITextTable _texts = null!;

    public StartAwardWindow()
        : base(740, Texts.CommonCollect, (300, 1366, 480, 154))
    {
        Goods.Place = (120, 1084, 840, 224);
        _panel = Add(new Node
        {
            Anchor = Anchor.Stretch,
            Scale = 0,
            Children =
            [
                new Picture(Pictures.WindowLetter) { Place = (90, 790, 900, 800) },
                new Picture(Pictures.OfferBag)
                {
                    Place = (260, 400, 560, 560),
                    Children =
                    [
                        new Picture(Pictures.PoseCorgiPushing) { Place = (-152, 196, 274, 329) },
                        new Picture(Pictures.PoseRaccoonAdding) { Place = (400, 180, 337, 345) },
                    ],
                },
                Ribbon(Texts.GiftStartTitle, (130, 250, 820, 218), 80),
                _text,
                Goods,
                CollectButton,
            ],
        });
    }

    /// <summary>
    /// Also times the panel's growth in Begin and its shrinking in Deactivate, so a change here
    /// alters both.
    /// </summary>
    protected override float FadeTime => 0.5f;

    public override void Deactivate(bool immediately = false)
    {
        _panel.ScaleTo(0, FadeTime).OwnedBy(this);
        base.Deactivate(immediately);
    }

    protected override void Created()
    {
        // Parts with an amount of 0 get neither a plate nor a name, and an unknown reward id gives
        // an empty array.
        RewardItem[] goods =
            [.. RewardHelper.GetGoods(RewardId, _eventsService).Where(static item => item.Amount != 0).OrderBy(static item => item.Type)];
        foreach (var item in goods)
        {
            // Three plates of 250 take 750 of the 840 that Goods is wide, where three of 356 would
            // need 1068.
            Offer(item, goods.Length > 2 ? 250 : 356, 224);
        }

        // Names come from the same sorted array as the plates, so both have one order.
        var names = goods.Select(item => new Translated(_texts, item.Type.GetResourceName()));
        _text.SetKey(Texts.GiftStartText, new TranslatedWithParamsTranslationParams([.. names]));
    }

    protected override void Begin()
    {
        base.Begin();
        ShowCounters();
        _panel.ScaleTo(1, FadeTime).OwnedBy(this);
    }

    // If the request fails, the gift is offered again at the next start. It may also have been taken on another computer.
    protected override async Task<bool> Claim() => await _restService.Get(new StartAwardCollectRequest()) is { successful: true };
}
