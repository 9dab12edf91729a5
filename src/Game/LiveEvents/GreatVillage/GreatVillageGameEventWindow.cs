/*
 * Shows the promise with a button that just closes it, and logs that it was seen.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Analytics;

namespace HoardQuest.Game.LiveEvents.GreatVillage;

/// <summary>Promises a present for the next village.</summary>
public sealed class GreatVillageGameEventWindow() : GreatVillageWindow<GreatVillageGameEventWindow>(
    Texts.EventGreatVillageTitle, Texts.EventGreatVillageText, Texts.CommonOk, Pictures.WindowSign, canClose: true)
{
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GreatVillageGameEventService _greatVillage = null!;

    public override void Activate(bool immediately = false)
    {
        base.Activate(immediately);
        // Noted on opening, not on closing, so it counts however the window is left, and also when
        // the icon opened it.
        _greatVillage.NoteEventWindow();
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartOfferGreatVillage);
    }

    protected override void Press() => Close();
}
