using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.TutorialPages.Campaign;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>Coins first, then the stone that leads to somebody else's village.</summary>
public sealed class SpinUntilAttack1TutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new(SlotType.DoubleCoins), new(SlotType.Chest), new(SlotType.Coins), new(SlotType.Attack, Texts.TutorialAttackText))
{
    public const string TutorialPageKey = "spin_until_attack1";

    public override string LeadsTo => AttackTutorialPage.TutorialPageKey;

    // One of the two is enough: a player at the slot machine has found the way there.
    protected override bool IsNext =>
        IsOver(VillageBuildingUiTutorialPage.TutorialPageKey) || IsOver(SwipeToSlotMachineTutorialPage.TutorialPageKey);

    protected override TextKey? Greeting => Texts.TutorialSpinText;

    protected override void Explains(SlotType outcome) => Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartComboAttack);
}

/// <summary>What protects a village, what turns the reels, and where others have buried their coins.</summary>
public sealed class SpinUntilRaidTutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey,
    new(SlotType.Coins),
    new(SlotType.Defence, Texts.TutorialShieldText, Pictures.GuideCheer),
    new(SlotType.SingleCoin),
    new(SlotType.Energy, Texts.TutorialEnergyText),
    new(SlotType.Raid, Texts.TutorialRaidText, Pictures.GuideWow))
{
    public const string TutorialPageKey = "spin_until_raid";

    public override string LeadsTo => RaidTutorialPage.TutorialPageKey;

    protected override bool IsNext => IsOver(AttackTutorialPage.TutorialPageKey);

    protected override void Explains(SlotType outcome) => Analytics.LogAppEvent(outcome switch
    {
        SlotType.Defence => AnalyticsAppEvent.OBSStartComboGate,
        SlotType.Energy => AnalyticsAppEvent.OBSStartComboLamp,
        _ => AnalyticsAppEvent.OBSStartComboRaid,
    });

    protected override void HasExplained(SlotType outcome)
    {
        if (outcome != SlotType.Raid)
        {
            Analytics.LogAppEvent(
                outcome == SlotType.Defence ? AnalyticsAppEvent.OBSFinishComboGate : AnalyticsAppEvent.OBSFinishComboLamp);
        }
    }
}

/// <summary>Single coins until there is auto-spin, and then what it does.</summary>
public sealed class SpinUntilAutoSpinTutorialPage() : SlotMachineTutorialPageBase(TutorialPageKey)
{
    public const string TutorialPageKey = "spin_until_autospin";

    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IRESTService _restService = null!;

    protected override bool IsNext => IsOver(FacebookConnectRewardsTutorialPage.TutorialPageKey);

    protected override bool LetsBet => true;

    // The player knows by now how to spin.
    protected override bool HasHand => false;

    protected override IEnumerable<ScriptedSpin> Ahead
    {
        get
        {
            while (!AutoSpinIsOn)
            {
                yield return new(SlotType.SingleCoin);
            }
        }
    }

    private bool AutoSpinIsOn => _player.NumSpins.CurrentValue >= _settings.GetSettings<SlotMachineSettings>().numSpinsForAutospinEnabled;

    protected override async Task Teach(LessonView view)
    {
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartAutoSpin);
        if (!AutoSpinIsOn)
        {
            await base.Teach(view);
        }

        await Container.Create<UnlockMessage>()
            .Tell(view, new(Texts.TutorialAutospinTitle, Texts.TutorialAutospinText, new AutoSpinHint()));
        Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishAutoSpin);
        await view.WaitAside(_restService.Mark("slotsAvailable"));
    }
}

/// <summary>A siege, once the village is complete.</summary>
public sealed class SpinUntilCampaignTutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new ScriptedSpin(SlotType.Campaign, Texts.TutorialSiegeText, Pictures.GuideCheer))
{
    public const string TutorialPageKey = "spin_until_campaign";

    [Inject] private readonly VillageModel _village = null!;

    public override string? LeadsTo => HasBegun(CampaignTutorialPage.TutorialPageKey) ? null : CampaignTutorialPage.TutorialPageKey;

    protected override bool IsNext => IsOver(SpinUntilAutoSpinTutorialPage.TutorialPageKey) && _village.IsComplete;

    protected override void Explains(SlotType outcome) => Analytics.LogAppEvent(AnalyticsAppEvent.OBSStartGlobalMap);

    protected override void HasExplained(SlotType outcome) => Analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishGlobalMap);
}

/// <summary>The second siege of the same city.</summary>
public sealed class SpinUntilCampaign1TutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new(SlotType.SingleCoin), new(SlotType.Campaign))
{
    public const string TutorialPageKey = "spin_until_campaign1";

    [Inject] private readonly VillageModel _village = null!;

    public override string LeadsTo => Campaign1TutorialPage.TutorialPageKey;

    // Also for a player who still has a siege: the last spin leads back to the map.
    protected override bool IsNext => HasBegun(CampaignTutorialPage.TutorialPageKey) && !HasBegun(LeadsTo) && _village.IsComplete;
}

/// <summary>The siege that takes the city.</summary>
public sealed class SpinUntilCampaign2TutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new(SlotType.SingleCoin), new(SlotType.Campaign))
{
    public const string TutorialPageKey = "spin_until_campaign2";

    [Inject] private readonly VillageModel _village = null!;

    public override string LeadsTo => Campaign2TutorialPage.TutorialPageKey;

    // Also for a player who still has a siege: the last spin leads back to the map.
    protected override bool IsNext => HasBegun(Campaign1TutorialPage.TutorialPageKey) && !IsOver(LeadsTo) && _village.IsComplete;
}

/// <summary>A siege for a city that has risen.</summary>
public sealed class SpinUntilRiotTutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new(SlotType.SingleCoin), new(SlotType.Campaign))
{
    public const string TutorialPageKey = "spin_until_riot";

    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly IRESTService _restService = null!;

    public override string LeadsTo => RiotTutorialPage.TutorialPageKey;

    protected override bool IsNext => _village.Level > 0;

    protected override Task Teach(LessonView view)
    {
        // The response doesn't matter: the map asks by itself how its cities stand.
        _restService.Get(new ProvokeRiotRequest()).Forget();
        return base.Teach(view);
    }
}
