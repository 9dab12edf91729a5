using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Rewards;

/// <summary>Gives a new player something for the road.</summary>
public sealed class StartAwardWindow : PanelWindow<StartAwardWindow>, IWindowAnalytics
{
    private const string RewardId = "StartAwardReward";
    private const float PopTime = 0.5f;

    private readonly Label _text = Message(Texts.GiftStartText);
    private readonly Row _items = new() { Spacing = 30 };
    private readonly Button _collect = new(Buttons.Green.Large(), Texts.CommonCollect) { Width = 440, Height = 128 };
    [Inject] private readonly IEventsService _eventsService = null!;
    [Inject] private readonly Lazy<IRESTService> _restService = null!;
    [Inject] private readonly ITextTable _texts = null!;

    public StartAwardWindow()
        : base(Texts.GiftStartTitle, canClose: false, heading: Pictures.WindowRibbon, panel: Pictures.WindowLetter)
    {
        Content.Children = [_text, _items, _collect];
        _collect.Clicked += () => Claim().Forget();
    }

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, PopTime, Ease.BackOut);

    protected override (float Scale, float Seconds) Exit => (0, PopTime);

    protected override void Created()
    {
        var reward = _eventsService.RewardsSettings.FirstOrDefault(static reward => reward.Id == RewardId);
        var resources = RewardHelper.GetResources(reward, null, _eventsService)
            .Where(static resource => resource.Value != 0)
            .OrderBy(static resource => resource.Key)
            .ToArray();
        foreach (var (type, amount) in resources)
        {
            _items.Add(new RewardItemView(new RewardItem(type, amount)));
        }

        var names = resources.Select(resource => new Translated(_texts, RewardItemView.NameOf(resource.Key)));
        _text.SetKey(Texts.GiftStartText, new TranslatedList([.. names]));
    }

    protected override void OnBlendClick()
    {
    }

    // A gift that couldn't be had now is offered again at the next start.
    private async Task Claim()
    {
        _collect.Interactable = false;
        await _restService.Value.Get(new StartAwardCollectRequest());
        Close();
    }
}
