/*
 * Shows fireworks over a window whose button collects the present from the server. A press, or a
 * click beside the window, leads to Collect, which sends one request, logs a success and closes
 * the window whatever the answer. Close then tells the rest of the game through
 * OnGreatVillageFinished.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Hands out the promised present. The server adds it to the player's rewards, and it is paid like all others.</summary>
public sealed class GreatVillageGameEventRewardWindow : GreatVillageWindow<GreatVillageGameEventRewardWindow>
{
    private const float FireworkTime = 1.2f;
    private const float FireworksApart = 0.6f;

    private readonly Picture[] _fireworks =
    [
        new(Pictures.FxFirework1) { Place = (20, 60, 260, 260), Scale = 0 },
        new(Pictures.FxFirework2) { Place = (420, 10, 220, 220), Scale = 0 },
        new(Pictures.FxFirework3) { Place = (800, 40, 260, 260), Scale = 0 },
    ];

    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GlobalEventsModel _globalEvents = null!;

    public GreatVillageGameEventRewardWindow()
        : base(
            Texts.EventGreatVillageRewardTitle,
            Texts.EventGreatVillageRewardText,
            Texts.CommonCollect,
            Pictures.WindowRibbon,
            canClose: false) =>
        Backdrop.Children = _fireworks;

    public override void Activate(bool immediately = false)
    {
        base.Activate(immediately);

        // The window comes by itself right after the new village's chest, when many players already press the spin button.
        Add(new FirstLook(this, FirstLook.AtSurprise));
        for (int i = 0; i < _fireworks.Length; i++)
        {
            var firework = _fireworks[i];
            // The wait stretches a pass to 3 * 0.6 = 1.8 s, of which the firework takes 1.2 s.
            // Delays of 0, 0.6 and 1.2 s set the three apart. The joined fade of no length makes
            // the picture visible again after the last pass faded it out.
            Motions.Sequence()
                .Append(firework.ScaleTo(1, FireworkTime / 2, from: 0.2f).SetEase(Ease.QuadOut))
                .Join(firework.FadeTo(1, 0, from: 1))
                .Append(firework.FadeTo(0, FireworkTime / 2, from: 1))
                .Wait((_fireworks.Length * FireworksApart) - FireworkTime)
                .SetDelay(i * FireworksApart)
                .SetLoops(-1)
                .OwnedBy(this);
        }
    }

    public override bool Close(bool immediately = false)
    {
        // The base may refuse to close, and the end must be announced only when it really closes.
        bool isClosing = base.Close(immediately);
        if (isClosing)
        {
            _globalEvents.OnGreatVillageFinished.OnNext(Unit.Default);
        }

        return isClosing;
    }

    protected override void Press() => Collect().Forget();

    protected override void OnBlendClick() => Press();

    // If the present can't be collected now, it is offered again at the next start.
    private async Task Collect()
    {
        // The button serves as the lock: while a request is on its way, another press or a click
        // beside the window does nothing.
        if (!Button.Interactable)
        {
            return;
        }

        Button.Interactable = false;
        // A missing answer fails the pattern just like an unsuccessful one, so neither is logged
        // as a success.
        if (await _restService.Get(new GreatVillageCollectRequest()) is { successful: true })
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishOfferGreatVillage);
        }

        Close();
    }
}
