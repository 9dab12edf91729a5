using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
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

    protected static readonly LessonLook OnMap = new() { Top = 360, IsFramed = true };

    /// <summary>In which walls fall, and the map is whole again.</summary>
    private static readonly TimeSpan TimeToSeeHit = TimeSpan.FromSeconds(2.5);

    [Inject] private readonly CampaignModel _model = null!;
    [Inject] private readonly Live<ICampaignController> _campaign = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly Stage _stage = null!;

    public override bool IsDue => HasSiege;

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

    /// <summary>What the siege is for has come about.</summary>
    protected virtual bool IsWon => Step > 0;

    // A siege that is left is for the next page.
    protected virtual bool LeadsHome => Map.MayLeave && !HasSiege;

    private bool HasSiege => _model.AvailableAttacks > 0 && Target is not null && MayBesiege;

    protected override async Task Teach(LessonView view)
    {
        if (!IsWon)
        {
            await Besiege(view);
        }

        var hit = Task.Delay(TimeToSeeHit, GameLoop.Current.RealTime);
        if (IsWon)
        {
            await AfterSiege(view);
        }

        // On a slow computer the way home leaves the map behind before the lesson is over.
        bool isWon = IsWon;
        if (LeadsHome)
        {
            await view.Press(Hud.ButtonToMap.Button, look: new() { Dims = false, HandAfter = hit });
        }

        if (!isWon)
        {
            PutOff("It takes another siege.");
        }
    }

    protected virtual Task AfterSiege(LessonView view) => Task.CompletedTask;

    private async Task Besiege(LessonView view)
    {
        // A city that falls may lead the player away at once, and then nobody else knows this map any more.
        var (map, city) = (Map, Target!.Model);
        var (state, health) = (city.State, city.Health);

        // Somebody may have hit his village meanwhile. Then the server says no, perhaps sooner than anybody looks.
        await view.Let(
            view.Until(() => map.IsBesieging || IsHit() || !MayBesiege), Target!, Message,
            OnMap with { Dims = false, Mood = Pictures.GuidePoint, Hand = HandPlace.FromUpperRight });
        await view.Until(() => IsHit() || !map.IsBesieging);
        Advance();
        view.Free(Hud.CityCapturedCongrats);
        await view.Until(() => !map.IsBesieging);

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

    // Who took it before this could begin celebrates first. If that leads him away, he is told when he comes back to the map.
    public override bool IsDue => IsOver(Campaign1TutorialPage.TutorialPageKey) && (IsWon ? !Map.IsBesieging : base.IsDue);

    protected override TextKey? Message => null;

    // Walls mend while the player is away, and then it takes more sieges than one.
    protected override bool IsWon => Taken is not null;

    // The taxes are worth coming back for.
    protected override bool KnowsEnough => false;

    private CityView? Taken => Map.Cities.FirstOrDefault(static city => city.Model.State == CityState.Player);

    protected override async Task Teach(LessonView view)
    {
        var celebration = Hud.CityCapturedCongrats;
        celebration.LeadsAway = false;
        try
        {
            await base.Teach(view);
        }
        finally
        {
            celebration.LeadsAway = true;
        }
    }

    protected override async Task AfterSiege(LessonView view)
    {
        var taken = Taken!;
        await view.Wait(RestService.Mark("campaignAvailable"));
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartCollectedTax);
        await view.Rest(TimeToSeeNext);
        Map.LookAt(taken);
        await view.Tell(Texts.TutorialCampaignTakenText, look: OnMap with { Mood = Pictures.GuideCheer });
        if (Model.Coins > 0 && Hud.Taxes.IsOn)
        {
            await view.Let(
                view.Until(() => Model.Coins == 0), Hud.Taxes, Texts.TutorialCampaignTaxesText,
                OnMap with { Dims = false, Mood = Pictures.GuidePoint });
            Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishCollectedTax);
            await view.Until(() => !Hud.Taxes.CollectionStart);
        }
    }
}

/// <summary>The player puts down his first riot.</summary>
public sealed class RiotTutorialPage() : CampaignTutorialPage(TutorialPageKey)
{
    public new const string TutorialPageKey = "riot";

    private const float DustSettles = 1.2f;

    private CityView? _city;

    // It would lie over the celebration of a city that falls now.
    public override bool IsDue => base.IsDue && !Map.IsBesieging;

    protected override TextKey? Message => null;

    protected override CityState Kind => CityState.Resistance;

    protected override bool MayBesiege => true;

    protected override bool IsWon => Target is null;

    // Who hasn't been told of taxes yet is told now.
    protected override bool LeadsHome => base.LeadsHome && IsOver(Campaign2TutorialPage.TutorialPageKey);

    protected override bool KnowsEnough => false;

    protected override async Task Teach(LessonView view)
    {
        _city = Target!;
        Hud.Riot.Show(Texts.TutorialRiotText, _city);
        await view.Press(Hud.Riot.Torch.Button, look: new() { Dims = false, HasHand = false });
        await base.Teach(view);
    }

    protected override async Task AfterSiege(LessonView view)
    {
        await view.Wait(RestService.Mark("riotAvailable"));
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartRiot);
        await view.Rest(DustSettles);
        await view.Tell(
            Texts.TutorialRiotEndText,
            look: OnMap with { Top = RiotMessage.WouldHide(_city!) ? 1000 : OnMap.Top, Mood = Pictures.GuideCheer });
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishRiot);
    }
}
