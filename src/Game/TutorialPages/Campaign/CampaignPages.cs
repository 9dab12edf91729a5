using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;
using HoardQuest.Game.Server;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Campaign;

/// <summary>The player besieges a city, and finds the way home.</summary>
public class CampaignTutorialPage(string id = CampaignTutorialPage.TutorialPageKey) : Lesson(id, steps: 2)
{
    public const string TutorialPageKey = "campaign";

    protected static readonly LessonLook OnMap = new() { Top = 360, IsFramed = true };

    private const float TimeToLook = 1;

    /// <summary>Seconds in which the player watches walls fall, before the hand leads home.</summary>
    private const float TimeToSeeHit = 0.25f;

    [Inject] private readonly Live<ICampaignController> _campaign = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly IRESTService _restService = null!;
    private Task _isMarked = Task.CompletedTask;

    public override bool IsDue => HasSiege;

    [Inject] protected IAnalyticsController Analytics { get; private set; } = null!;

    [Inject] protected CampaignModel Model { get; private set; } = null!;

    protected CampaignHud Hud => _stage.Find<CampaignHud>()!;

    protected ICampaignController Map => _campaign.Value;

    /// <summary>Says what to do with the city.</summary>
    protected virtual TextKey? Message => Texts.TutorialCampaignText;

    /// <summary>The state of the cities that the lesson is about.</summary>
    protected virtual CityState Kind => CityState.Enemy;

    /// <summary>Whether the player can act against such a city now. The catapult leaves only a complete village.</summary>
    protected virtual bool MayBesiege => _village.IsComplete;

    protected CityView? Target => Map.Cities.Where(city => city.Model.State == Kind).MaxBy(static city => city.Model.Id);

    /// <summary>Whether the player has been told everything, and has only the way home left to find.</summary>
    protected bool IsTold { get; private set; }

    /// <summary>Whether the siege has reached its goal.</summary>
    protected virtual bool IsWon => PageCurrentCompleteValue > 0;

    // With a siege left, the player stays on the map for the next page.
    protected virtual bool LeadsHome => Map.MayLeave && !HasSiege;

    private bool HasSiege => Model.AvailableAttacks > 0 && Target is not null && MayBesiege;

    protected override async Task Teach(LessonView view)
    {
        if (!IsWon)
        {
            await Introduce(view);
            await Besiege(view);
        }

        if (IsWon)
        {
            await AfterSiege(view);
            IsTold = true;
        }

        // Asked before the player goes home: on a slow computer the map may be gone before the lesson is over.
        bool isWon = IsWon;
        if (LeadsHome)
        {
            await view.Press(Hud.ButtonToMap.Button, look: new() { Dims = false, HandMoves = true });
        }

        if (!isWon)
        {
            PutOff("It takes another siege.");
        }

        await view.WaitAside(_isMarked);
    }

    /// <summary>What comes before the player is shown the city.</summary>
    protected virtual Task Introduce(LessonView view) => view.Rest(TimeToLook);

    protected virtual Task AfterSiege(LessonView view) => view.Rest(TimeToSeeHit);

    /// <summary>Tells the server that a part of the map has opened. The page goes on meanwhile, and ends after the response.</summary>
    protected void Mark(string feature) => _isMarked = _restService.Mark(feature);

    private async Task Besiege(LessonView view)
    {
        // When a city falls, the player may leave the map at once. After that, neither map nor city can be looked up any more.
        var (map, target) = (Map, Target!);
        var city = target.Model;
        var (state, health) = (city.State, city.Health);
        var around = view.Foreground.Add(new CityArea(target));

        // The player may have pulled the map away before the lesson began.
        if (!view.IsInSight(target))
        {
            map.ShowCity(city.Id);
        }

        // The player's village may have been hit meanwhile, or the siege made on another computer. The server then refuses it, perhaps so
        // soon that this condition never sees it begin.
        await view.Let(
            view.Until(() => map.IsBusy || IsHit() || !MayBesiege || Model.AvailableAttacks == 0), target, Message,
            OnMap with { Dims = false, Mood = Pictures.GuidePoint, Hand = HandPlace.OnMiddle, IsSeenFirst = true });
        around.Destroy();
        await view.Until(() => IsHit() || !map.IsBusy);
        if (IsHit())
        {
            Advance();
        }

        view.Free(Hud.CityCapturedCongrats);
        await view.Until(() => !map.IsBusy);

        bool IsHit() => city.State != state || city.Health != health;
    }

    /// <summary>Lets a press near a city count as one on the city, as soon as that can be pressed.</summary>
    private sealed class CityArea : TouchArea
    {
        private readonly CityView _city;

        public CityArea(CityView city)
        {
            (_city, Size) = (city, new Vector2(800, 1080));
            Clicked += city.Click;
        }

        protected override void LateUpdate() => (Position, Touchable) = (PositionAt(_city.ToWindow(default)), _city.UsableUnderBlockers);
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
    private const float TimeToSeeNext = 1;

    private const float TimeToSeeTaxes = 3;

    // If the city fell before this page could begin, the celebration comes first. If that leads away, the page waits for the next visit.
    public override bool IsDue => IsOver(Campaign1TutorialPage.TutorialPageKey) && (IsWon ? !Map.IsBusy : base.IsDue);

    protected override TextKey? Message => null;

    // Walls mend while the player is away, and then it takes more sieges than one.
    protected override bool IsWon => Map.Cities.Any(static city => city.Model.State == CityState.Player);

    // A page that breaks off earlier is repeated, so that the player learns about taxes.
    protected override bool KnowsEnough => IsTold;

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
        Mark("campaignAvailable");
        await view.Rest(TimeToSeeNext);
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartCollectedTax);
        await view.Tell(Texts.TutorialCampaignTakenText, look: OnMap with { Mood = Pictures.GuideCheer });
        if (Model.Coins > 0 && Hud.CollectAnimation.IsOn)
        {
            await view.Let(
                view.Until(() => Model.Coins == 0), Hud.CollectAnimation, Texts.TutorialCampaignTaxesText,
                OnMap with { Dims = false, Mood = Pictures.GuidePoint, IsSeenFirst = true });
            Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishCollectedTax);
            await view.Rest(TimeToSeeTaxes);
            await view.Until(() => !Hud.CollectAnimation.CollectionStart);
        }
        else
        {
            Log.Error("Can't find Collect Taxes button.");
        }
    }
}

/// <summary>The player puts down the first riot.</summary>
public sealed class RiotTutorialPage() : CampaignTutorialPage(TutorialPageKey)
{
    public new const string TutorialPageKey = "riot";

    private CityView? _city;

    // During a siege, the lesson would lie over the celebration of a city that falls.
    public override bool IsDue => base.IsDue && !Map.IsBusy;

    protected override TextKey? Message => null;

    protected override CityState Kind => CityState.Resistance;

    protected override bool MayBesiege => true;

    protected override bool IsWon => Target is null;

    // A player who hasn't been told about taxes yet stays on the map for that lesson.
    protected override bool LeadsHome => base.LeadsHome && IsOver(Campaign2TutorialPage.TutorialPageKey);

    protected override bool KnowsEnough => IsTold;

    protected override async Task Introduce(LessonView view)
    {
        await base.Introduce(view);
        _city = Target!;
        var riot = Hud.Riot;
        riot.Show(Texts.TutorialRiotText, _city);
        try
        {
            await view.Press(riot.Torch.Button, look: new() { Dims = false, HasHand = false, IsSeenFirst = true });
        }
        finally
        {
            if (riot.Exists)
            {
                riot.Hide();
            }
        }

        Map.FocusRiotButton.Click(_city.Model.Id);
    }

    protected override async Task AfterSiege(LessonView view)
    {
        Mark("riotAvailable");
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartRiot);
        await view.Tell(
            Texts.TutorialRiotEndText,
            look: OnMap with { Top = RiotMessage.WouldHide(_city!) ? 1000 : OnMap.Top, Mood = Pictures.GuideCheer });
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishRiot);
    }
}
