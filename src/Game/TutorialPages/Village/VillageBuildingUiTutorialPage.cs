/*
 * Leads the player through the first building: the building button, the choice from the list, the
 * wait for the work to end, and a word about the stars. Teach runs these steps in order and reads
 * from the village's models how far things have come, so a player who returns with a house begun
 * or finished skips the choice. ChooseBuilding and OpenList handle the list window, and Teach
 * repeats the choice until a house stands.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.TutorialPages.Village;

/// <summary>The player builds the first house.</summary>
public sealed class VillageBuildingUiTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "build_tutor_page";

    private const float DimTime = 1;

    /// <summary>Seconds before the next page begins, for a player who isn't signed in with Facebook.</summary>
    private const float RestAfterStars = 0.5f;

    /// <summary>Seconds in which the player sees the list, if there is a building already.</summary>
    private const float TimeToSeeList = 0.3f;

    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly VillageModel _village = null!;
    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Stage _stage = null!;

    /// <summary>
    /// Coins matter only while nothing is built or under way. A player with neither a building nor
    /// enough coins is left to SwipeToSlotMachineTutorialPage.
    /// </summary>
    public override bool IsDue =>
        _screens.CurrentSectorName == ChunksSettings.PlayerVillage && (HasBuilt || IsBuilding || _village.CanBuild(_player));

    public override bool BeginsDark => true;

    private bool HasBuilt => _village.HouseModels.Values.Any(static house => house.Stage.CurrentValue > 0);

    /// <summary>
    /// Either sign is enough. Teach relies on this to wait instead of offering a second building.
    /// </summary>
    private bool IsBuilding =>
        _village.HouseModels.Values.Any(static house => house.Status.CurrentValue == HouseStatus.WaitOk)
        || _village.ContainerControllers.Any(static place => place.IsImproved.CurrentValue);

    protected override async Task Teach(LessonView view)
    {
        var hud = _stage.Find<VillageBuildingUIView>()!;
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBuildButton);
        await view.Press(
            hud.BuildingButton, Texts.TutorialBuildText,
            new() { Mood = Pictures.GuidePoint, Hand = HandPlace.OnRightEnd, DimTime = DimTime });
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBuildButton);
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSStartBuildTownhall);
        // Taken once before the loop, since HasBuilt turns true in it. For a late player the list
        // is only shown briefly, the loop is skipped and no finish is logged for the town hall.
        bool isLate = HasBuilt && !IsBuilding;
        if (isLate)
        {
            var list = await OpenList(view);
            Log.Error("Building already upgraded.");
            await view.Rest(TimeToSeeList);
            list.Close(immediately: true);
        }

        // If the server refuses the step, there is no building when the scaffolding has gone, and the player chooses again.
        while (!HasBuilt || IsBuilding)
        {
            if (!IsBuilding)
            {
                await ChooseBuilding(view);
            }

            // If the list was closed without building, this returns at once and the loop offers
            // the choice again.
            await view.Until(() => !IsBuilding);
        }

        if (!isLate)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishBuildTownhall);
        }

        // The loop ends only when HasBuilt is true, so there is a house to find.
        var first = _village.HouseModels.Values.First(static house => house.Stage.CurrentValue > 0);
        var overlay = hud.GetConcreteOverlayController(first.Bonus);

        // The arrow would seem to point at the price.
        overlay.UpgradeButton.Visible = false;
        try
        {
            await view.Tell(
                Texts.TutorialBuildStarsText, look: new() { Top = 300, IsFramed = true, Mood = Pictures.GuideCheer },
                point: () =>
                {
                    var arrow = view.Point(overlay.Stars, TutorialArrowController.Up());
                    arrow.Position += new Vector2(55, -40);
                    return arrow;
                });
            await view.Wait(view.Cleared);
        }
        finally
        {
            // Also reached when the lesson breaks off, so the button can't stay hidden.
            overlay.UpgradeButton.Visible = true;
        }

        if (_player.Profile.CurrentValue is { UserType: UserType.Guest })
        {
            await view.Rest(RestAfterStars);
        }
    }

    // The caller repeats this if the player has closed the list without building anything.
    private async Task ChooseBuilding(LessonView view)
    {
        if (!_village.CanBuild(_player))
        {
            // Ends the lesson, because the loop in Teach would otherwise go on without a building
            // the player could pay for.
            throw new OperationCanceledException("There are no coins left to build with.");
        }

        var window = await OpenList(view);
        var row = window.BuildingViews.First(row => row.Model.Price <= _player.MoneyAmount.CurrentValue);
        // Waits for the list to close, whether or not something was built; Teach finds out which.
        await view.Let(view.Until(() => !window.IsActive), row.UpgradeButton, look: new() { Dims = false, Hand = HandPlace.FromBelow });
    }

    private async Task<VillageBuildingWindow> OpenList(LessonView view)
    {
        VillageBuildingWindow list = new();
        view.Window = list;
        _windows.Show(list, Container);
        // Without this wait, ChooseBuilding could take a list that isn't active yet for one that
        // has already been closed.
        await view.Until(() => list.IsActive);
        return list;
    }
}
