using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.TutorialPages.Campaign;

/// <summary>The player besieges a city, and finds the way home.</summary>
public class CampaignTutorialPage(string id = CampaignTutorialPage.TutorialPageKey) : Lesson(id, steps: 2)
{
    public const string TutorialPageKey = "campaign";

    [Inject] private readonly CampaignModel _model = null!;
    [Inject] private readonly Live<ICampaignController> _campaign = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly Stage _stage = null!;

    public override bool IsDue => _model.AvailableAttacks > 0 && Target is not null && (MayBesiege || HasReached(1));

    [Inject] protected IAnalyticsController Analytics { get; private set; } = null!;

    [Inject] protected IRESTService RestService { get; private set; } = null!;

    protected CampaignHud Hud => _stage.Find<CampaignHud>()!;

    protected CampaignModel Model => _model;

    protected ICampaignController Map => _campaign.Value;

    /// <summary>Says what to do with the city.</summary>
    protected virtual TextKey? Message => Texts.TutorialCampaignText;

    /// <summary>Cities that the lesson is about.</summary>
    protected virtual CityState Kind => CityState.Enemy;

    /// <summary>The catapult leaves only a finished village.</summary>
    protected virtual bool MayBesiege => _village.IsComplete;

    protected CityView? Target => _campaign.Value.Cities.Where(city => city.Model.State == Kind).MaxBy(static city => city.Model.Id);

    protected override async Task Teach(LessonView view)
    {
        if (Step == 0)
        {
            await Besiege(view, Message);
        }

        await AfterSiege(view);

        // Who closed the game after his siege has another one by now, which the next page is about.
        if (Map.MayLeave)
        {
            await view.Press(Hud.ButtonToMap.Button, look: new() { Dims = false });
        }
    }

    protected virtual Task AfterSiege(LessonView view) => Task.CompletedTask;

    protected async Task Besiege(LessonView view, TextKey? message)
    {
        var city = Target!.Model;
        var (state, health) = (city.State, city.Health);
        await view.Let(view.Until(() => _campaign.Value.IsBesieging || IsHit()), Target!, message, new() { Dims = false, Top = 360, Mood = Pictures.GuidePoint, Hand = HandPlace.FromUpperRight });
        await view.Until(() => IsHit() || !_campaign.Value.IsBesieging);
        Advance();
        view.Free(Hud.CityCapturedCongrats);
        await view.Until(() => !_campaign.Value.IsBesieging);

        bool IsHit() => city.State != state || city.Health != health;
    }
}

/// <summary>The second siege, without a word.</summary>
public sealed class Campaign1TutorialPage() : CampaignTutorialPage(TutorialPageKey)
{
    public new const string TutorialPageKey = "campaign1";

    public override bool IsDue => base.IsDue && IsOver(CampaignTutorialPage.TutorialPageKey);

    protected override TextKey? Message => null;
}

/// <summary>The first city is taken, and pays its first taxes.</summary>
public sealed class Campaign2TutorialPage() : CampaignTutorialPage(TutorialPageKey)
{
    public new const string TutorialPageKey = "campaign2";

    /// <summary>Seconds in which the player sees the fog give way to the next city.</summary>
    private const float TimeToSeeNext = 1.6f;

    public override bool IsDue => base.IsDue && IsOver(Campaign1TutorialPage.TutorialPageKey);

    protected override TextKey? Message => null;

    // The taxes are worth coming back for.
    protected override bool KnowsEnough => false;

    protected override async Task Teach(LessonView view)
    {
        Hud.CityCapturedCongrats.LeadsAway = false;
        try
        {
            await base.Teach(view);
        }
        finally
        {
            Hud.CityCapturedCongrats.LeadsAway = true;
        }
    }

    protected override async Task AfterSiege(LessonView view)
    {
        await view.Wait(RestService.Mark("campaignAvailable"));
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartCollectedTax);
        if (Map.Cities.FirstOrDefault(static city => city.Model.State == CityState.Player) is { } taken)
        {
            await view.Rest(TimeToSeeNext);
            Map.LookAt(taken);
        }

        await view.Tell(Texts.TutorialCampaignTakenText, look: new() { Top = 360, Mood = Pictures.GuideCheer });
        if (Model.Coins > 0 && Hud.Taxes.IsOn)
        {
            await view.Let(view.Until(() => Model.Coins == 0), Hud.Taxes, Texts.TutorialCampaignTaxesText, new() { Dims = false, Top = 360, Mood = Pictures.GuidePoint });
            Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishCollectedTax);
            await view.Until(() => !Hud.Taxes.CollectionStart);
        }
    }
}

/// <summary>The player puts down his first riot.</summary>
public sealed class RiotTutorialPage() : CampaignTutorialPage(TutorialPageKey)
{
    public new const string TutorialPageKey = "riot";

    private const float WayToRiot = 1;

    protected override CityState Kind => CityState.Resistance;

    protected override bool MayBesiege => true;

    protected override bool KnowsEnough => false;

    protected override async Task Teach(LessonView view)
    {
        if (Step == 0)
        {
            Hud.Riot.Show(Texts.TutorialRiotText, Target!);
            await view.Press(Hud.Riot.Torch.Button, look: new() { Dims = false, HasHand = false });
            await view.Rest(WayToRiot);
            await Besiege(view, message: null);
        }

        await view.Wait(RestService.Mark("riotAvailable"));
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartRiot);
        await view.Tell(Texts.TutorialRiotEndText, look: new() { Top = 360, Mood = Pictures.GuideCheer });
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishRiot);
        await view.Press(Hud.ButtonToMap.Button, look: new() { Dims = false });
    }
}
