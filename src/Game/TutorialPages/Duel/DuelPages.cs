using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.TutorialPages.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.TutorialPages.Duel;

/// <summary>The first token, and what it buys.</summary>
public sealed class SpinUntilDuelTutorialPage() : SlotMachineTutorialPageBase(TutorialPageKey)
{
    public const string TutorialPageKey = "spin_until_duel";

    [Inject] private readonly FirstStartDuelStateHolder _first = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly Player.IVillageModel _village = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;

    // A duel that the player has left open goes on by itself.
    protected override bool IsNext =>
        IsOver(UnlockCollectionsTutorialPage.TutorialPageKey)
        && IsOver(Collections.CollectionsTutorialPage.TutorialPageKey)
        && _data.RoomId.Length == 0
        && _first.Settings is { } settings
        && _village.Level >= settings.availableFromLevel;

    protected override bool LetsBet => true;

    // The spin is no step of its own: a page that breaks off after it begins anew.
    protected override IEnumerable<ScriptedSpin> Ahead => [new(SlotType.Duel, Texts.TutorialDuelText)];

    protected override async Task Teach(LessonView view)
    {
        await base.Teach(view);

        // The player should see the token fly to the duel's button before the button opens.
        await view.Until(() => IsStill);
        var marked = _restService.Mark("slotsAvailable");
        var door = _machine.Value.View.JoinDuel;
        door.StartAnimation();
        door.Invite().Forget();
        await view.WaitAside(marked);
    }
}

/// <summary>The player sets out for the first duel.</summary>
public sealed class DuelStartTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "duel_start";

    [Inject] private readonly IWindowManager _windows = null!;

    public override bool IsDue => Window is { IsActive: true, FindButton.Interactable: true };

    public override bool Interrupts => true;

    private DuelWindow? Window => _windows.GetWindow(typeof(DuelWindow)) as DuelWindow;

    protected override async Task Teach(LessonView view)
    {
        var window = Window!;
        (view.Window, view.FadeOutDuration) = (window, 0.5f);
        var closed = window.Closed();

        // The hand goes with the press, and comes back if no rival can be looked for.
        while (!closed.IsCompleted)
        {
            var pressed = view.Until(() => closed.IsCompleted || !window.FindButton.Interactable);
            await view.Let(pressed, window.FindButton, look: new() { Dims = false, IsSeenFirst = true });
            await view.Until(() => closed.IsCompleted || window.FindButton.Interactable);
        }
    }
}

/// <summary>The first duel: whose turn it is, what the dice do, and how a castle is mended.</summary>
public sealed class DuelTutorialPage() : Lesson(TutorialPageKey, steps: 8)
{
    public const string TutorialPageKey = "duel";

    private const int LastSeconds = 3;
    private const float WholeCastle = 0.99f;

    // The arrow's seconds, once it is there. Then a finger takes its place.
    private const float ArrowTime = 3;

    /// <summary>The middle of the hand lies on the upper left corner of the dice's button.</summary>
    private static readonly HandPlace OnCorner = new(0.095f, 0.7f, 175);

    // A message below the castles leaves them in sight, and the button that mends them.
    private static readonly LessonLook OverCastles = new() { Top = 590 };
    private static readonly LessonLook BelowCastles = new() { Top = 1090, Rise = 86 };

    [Inject] private readonly Live<IDuelController> _duel = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly DuelStateHolder _state = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly Stage _stage = null!;

    // A player who has just been asked whether to leave answers that first.
    public override bool IsDue =>
        _state.IsTutorial
        && Duel is { IsPlayersMove: true, DiceButtonShowed.CurrentValue: true }
        && _windows.GetWindow(typeof(DuelExitWindow)) is null;

    public override bool Interrupts => true;

    // A player who leaves early is shown the rest in the next duel.
    protected override bool KnowsEnough => false;

    private DuelController Duel => (DuelController)_duel.Value;

    private DuelScreen Screen => _stage.Find<DuelScreen>()!;

    protected override async Task Teach(LessonView view)
    {
        (view.FadeInDuration, view.FadeOutDuration) = (0.5f, 0.25f);
        while (PageCurrentCompleteValue < PageFinalCompleteValue - 1)
        {
            await Take(view, PageCurrentCompleteValue);
            Advance();
            await WaitForEnemyMove(view);
        }

        await Take(view, PageFinalCompleteValue - 1);
    }

    private Task Take(LessonView view, int step) => step switch
    {
        0 => WithoutClock(() => view.Tell(Texts.TutorialDuelStartText, look: OverCastles)),
        1 => PointRoundTime(view),
        2 => PointDice(view),
        3 => ShowDamageLegend(view),
        4 => RollDice(view, DiceResult.Money, DiceResult.Nothing),
        5 => GetGate(view),
        6 => RollDice(view, DiceResult.Rider, DiceResult.Rider),
        _ => RepairCastle(view),
    };

    private Task PointRoundTime(LessonView view) => WithoutClock(() => view.Tell(
        Texts.TutorialDuelTimeText, Screen.Timer, OverCastles,
        () => view.Point(Screen.Timer, TutorialArrowController.Up(), vertical: VerticalPointerAlign.Bottom)));

    private async Task PointDice(LessonView view)
    {
        await view.StayDark();
        var arrow = view.Point(Screen.DiceButton, new TutorialArrowController(), vertical: VerticalPointerAlign.Top);
        var arrowIsGone = AsyncHelper.WaitEndTween(
            GameLoop.Current.Motions.Wait(view.FadeInDuration + ArrowTime, () => view.Unpoint(arrow)).SetRealTime().OwnedBy(arrow));
        await RollDice(
            view, DiceResult.Catapults, DiceResult.Catapults, Texts.TutorialDuelDiceText,
            new() { Mood = Pictures.GuidePoint, HandAfter = arrowIsGone });
        view.Unpoint(arrow);
    }

    private async Task ShowDamageLegend(LessonView view)
    {
        var legend = view.Foreground.Add(new DamageMessageViewController(_data.Settings) { Alpha = 0 });
        legend.Ok.Clicked += () => view.Hide(legend).OnComplete(legend.Destroy);
        _ = view.Show(legend);
        await WithoutClock(() => view.Press(legend.Ok, look: new() { HasHand = false, Dims = false, IsSeenFirst = true }));
    }

    private async Task GetGate(LessonView view)
    {
        await RollDice(view, DiceResult.Gates, DiceResult.Nothing);
        await WaitForEnemyMove(view);
        await WithoutClock(() => view.Tell(Texts.TutorialDuelGateText, look: BelowCastles));
    }

    private async Task RepairCastle(LessonView view)
    {
        var duel = Duel;
        if (duel.HP >= WholeCastle)
        {
            await view.LetPlay(Screen, () => duel.IsOver || duel.HP < WholeCastle);
            await WaitForEnemyMove(view);
        }

        float before = duel.HP;
        await WithoutClock(() => view.Let(
            view.Until(() => duel.HP > before), Screen.HealButton, Texts.TutorialDuelRepairText,
            new() { Mood = Pictures.GuideWorry, IsSeenFirst = true }));
        await WithoutClock(() => view.Tell(Texts.TutorialDuelEndText, look: BelowCastles with { Mood = Pictures.GuideCheer }));
        await RollDice(view, DiceResult.Catapults, DiceResult.Nothing);
    }

    // While there is something to read, the clocks stand still.
    private async Task WithoutClock(Func<Task> teach)
    {
        var duel = Duel;
        await duel.PauseTimer(true);
        try
        {
            await teach();
        }
        finally
        {
            await duel.PauseTimer(false);
        }
    }

    // The lesson decides what both sides throw. The round's clock runs on, but never out.
    private async Task RollDice(LessonView view, DiceResult own, DiceResult rivals, TextKey? text = null, LessonLook? look = null)
    {
        var duel = Duel;
        TaskCompletionSource pressed = new();
        duel.DicePressed = () => pressed.TrySetResult();
        var lastSeconds = duel.CurrentTime.Where(seconds => duel.IsPlayersMove && seconds <= LastSeconds)
            .Subscribe(_ => duel.PauseTimer(true).Forget());
        try
        {
            await view.Let(
                pressed.Task, Screen.DiceButton, text, (look ?? new() { Dims = false }) with { Hand = OnCorner, IsSeenFirst = true });
            duel.DoDice(own, rivals);
        }
        finally
        {
            lastSeconds.Dispose();
            duel.DicePressed = null;
            await duel.PauseTimer(false);
        }

        await view.Until(() => !duel.DiceButtonShowed.CurrentValue);
    }

    private async Task WaitForEnemyMove(LessonView view)
    {
        var duel = Duel;
        await view.Until(() => duel is { IsOver: true } or { IsPlayersMove: true, DiceButtonShowed.CurrentValue: true });
        if (duel.IsOver)
        {
            // The duel can end while the player is away for minutes. The next one teaches the rest.
            PutOff("The duel is over.");
        }
    }
}
