using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Menu.Profile;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Village;

/// <summary>A guest is asked for a name. Then the player finds the way from the village to the slot machine.</summary>
public sealed class SwipeToSlotMachineTutorialPage() : Lesson(TutorialPageKey, steps: 2)
{
    public const string TutorialPageKey = "swipe_to_slots_tutor_page";

    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;

    // Without coins there is nothing to build, and all the more reason to spin. On a bad line it takes a while to know whether to ask for a
    // name, and the player is asked only here.
    public override bool IsDue =>
        _screens.CurrentSectorName == ChunksSettings.PlayerVillage
        && _player.Profile.CurrentValue is not null
        && (IsOver(VillageBuildingUiTutorialPage.TutorialPageKey) || !_village.CanBuild(_player));

    public override bool BeginsDark => true;

    // A player who leaves before finding the way is shown it again, but isn't asked for a name twice.
    protected override bool KnowsEnough => false;

    protected override async Task Teach(LessonView view)
    {
        if (PageCurrentCompleteValue == 0 && _player.Profile.CurrentValue is { UserType: UserType.Guest })
        {
            await view.Open(new GuestProfileCorrectionWindow());
        }

        Advance();
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartSlotMachine);
        _screens.IgnoreLockers = true;
        _screens.AvailableGridPositions = new HashSet<Point> { ChunksSettings.StartChunkCoordinate };
        try
        {
            var hint = view.Foreground.Add(new SwipeHint { Alpha = 0 });
            _ = view.Show(hint);
            await view.LetRead(Swipe(view, hint), Texts.TutorialSwipeText, new() { Top = 1050 });
            await view.Until(() => _screens.CurrentSectorName == ChunksSettings.SlotGame);
        }
        finally
        {
            (_screens.IgnoreLockers, _screens.AvailableGridPositions) = (false, null);
        }

        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishSlotMachine);
    }

    private async Task Swipe(LessonView view, SwipeHint hint)
    {
        await view.Until(() => _screens.IsInTransition);
        _ = view.Hide(hint).OnComplete(hint.Destroy);
    }
}
