using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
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
    private const float PopTime = 0.4f;

    private readonly Picture _bag = new(Pictures.OfferBag)
    {
        Place = (260, 400, 560, 560),
        Children =
        [
            new Picture(Pictures.PoseCorgiPushing) { Place = (-152, 196, 274, 329) },
            new Picture(Pictures.PoseRaccoonAdding) { Place = (400, 180, 337, 345) },
        ],
    };
    private readonly Label _text = new("") { Font = Fonts.Heading, FontSize = 38, Wraps = true, Place = (150, 962, 780, 112) };
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly Lazy<IRESTService> _restService = null!;
    [Inject] private readonly ITextTable _texts = null!;

    public StartAwardWindow()
        : base(740, Texts.CommonCollect, (300, 1366, 480, 154))
    {
        Goods.Place = (120, 1084, 840, 224);
        Children =
        [
            new Picture(Pictures.WindowLetter) { Place = (90, 790, 900, 800) },
            _bag,
            Ribbon(Texts.GiftStartTitle, (130, 250, 820, 218), 80),
            _text,
            Goods,
            CollectButton,
        ];
    }

    protected override void Created()
    {
        var reward = _eventsService.RewardsSettings.FirstOrDefault(static reward => reward.Id == RewardId);
        var resources = RewardHelper.GetResources(reward, null, _eventsService)
            .Where(static resource => resource.Value != 0)
            .OrderBy(static resource => resource.Key)
            .ToArray();
        foreach (var (type, amount) in resources)
        {
            Offer(new RewardItem(type, amount), resources.Length > 2 ? 250 : 356, 224);
        }

        var names = resources.Select(resource => new Translated(_texts, resource.Key.GetResourceName()));
        _text.SetKey(Texts.GiftStartText, new TranslatedList([.. names]));
    }

    protected override void Begin()
    {
        base.Begin();
        ShowCounters();
        Pop(_bag, PopTime).OwnedBy(this);
    }

    // If the request fails, the gift is offered again at the next start.
    protected override Task Claim() => _restService.Value.Get(new StartAwardCollectRequest());
}
