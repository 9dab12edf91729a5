/*
 * Teaches the player's first strike and first dig during a village visit. Each lesson is due only
 * while the visit's current controller is of its kind, and Teach casts that same controller, so it
 * relies on IsDue still holding when it begins. Teach frees what the player may touch, points at
 * one target, waits for a task that the player's move completes, and then logs an analytics event.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.TutorialPages.Village;

/// <summary>The player strikes a building for the first time.</summary>
public sealed class AttackTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "attack";

    [Inject] private readonly Live<VillageController> _visit = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly Random _random = null!;

    public override bool IsDue => _visit.Value.Current is AttackVillageController;

    public override bool Interrupts => true;

    protected override async Task Teach(LessonView view)
    {
        var attack = (AttackVillageController)_visit.Value.Current!;
        var village = _stage.Find<VillageContainer>()!.Village!;
        // Walls and places not worth a shot are never pointed at, so this can come out empty.
        HouseContainerView[] targets =
            [.. village.HouseContainerViews.Where(place => place.Bonus != HouseBonus.Wall && attack.IsWorthAShot(place))];
        view.Free(village);
        // The wait also ends when the visit moves on to another controller; otherwise the lesson
        // would hang after an attack that ended without a strike.
        var struck = view.Until(() => attack.HasStruck || _visit.Value.Current != attack);
        // GetItems throws on an empty array, so with no target the lesson waits without pointing
        // at anything.
        await (targets.Length > 0
            ? view.Let(struck, _random.GetItems(targets, 1)[0].AttackParticles.Badge, look: new() { Dims = false })
            : view.Wait(struck));
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishComboAttack);
    }
}

/// <summary>The player digs for the first time. The raid itself shows where.</summary>
public sealed class RaidTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "raid";

    [Inject] private readonly Live<VillageController> _visit = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly Random _random = null!;

    /// <summary>
    /// At least one undug pit is required because Teach has to pick one to point at.
    /// </summary>
    public override bool IsDue => _visit.Value.Current is RaidVillageController { UndiggedPits.Count: > 0 };

    public override bool Interrupts => true;

    protected override async Task Teach(LessonView view)
    {
        var raid = (RaidVillageController)_visit.Value.Current!;
        // The raid's own TutorialPit wins while it is still undug; otherwise a random undug pit is
        // taken.
        var target = raid.UndiggedPits.FirstOrDefault(pit => pit == raid.TutorialPit) ?? _random.GetItems([.. raid.UndiggedPits], 1)[0];
        TaskCompletionSource dug = new();
        foreach (var pit in raid.UndiggedPits)
        {
            // A click on any undug pit completes the lesson, not just on the one pointed at.
            // TrySetResult lets further clicks pass, where SetResult would throw on the second.
            pit.OnClickedEvent += () => dug.TrySetResult();
            view.Free(pit);
        }

        await view.Let(dug.Task, target, look: new() { Dims = false });
        _analytics.LogAppEvent(AnalyticsAppEvent.OBSFinishComboRaid);
    }
}
