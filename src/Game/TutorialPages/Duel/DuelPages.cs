using HoardQuest.Engine.Injection;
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

namespace HoardQuest.Game.TutorialPages.Duel;

/// <summary>The first token, and what it buys.</summary>
public sealed class SpinUntilDuelTutorialPage() : SlotMachineTutorialPageBase(
    TutorialPageKey, new ScriptedSpin(SlotType.Duel, Texts.TutorialDuelText))
{
    public const string TutorialPageKey = "spin_until_duel";

    private const float TimeToSeeDoor = 0.8f;

    [Inject] private readonly FirstStartDuelStateHolder _first = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly Player.IVillageModel _village = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;

    public override string LeadsTo => DuelStartTutorialPage.TutorialPageKey;

    // A duel that the player has left open goes on by itself.
    protected override bool IsNext =>
        IsOver(Collections.CollectionsTutorialPage.TutorialPageKey)
        && _data.RoomId.Length == 0
        && _first.Settings is { } settings
        && _village.Level >= settings.availableFromLevel;

    protected override bool LetsBet => true;

    protected override async Task Teach(LessonView view)
    {
        await base.Teach(view);

        // The player should see the token fly to the duel's button before the button opens.
        await view.Until(() => IsStill);
        await view.Wait(_restService.Mark("slotsAvailable"));
        var door = _machine.Value.View.JoinDuel;
        door.StartAnimation();
        await view.Rest(TimeToSeeDoor);
        door.Invite().Forget();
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
        view.Window = window;
        await view.Let(window.Closed(), window.FindButton, look: new() { Dims = false });
    }
}

/// <summary>The first duel: whose turn it is, what the dice do, and how a castle is mended.</summary>
public sealed class DuelTutorialPage() : Lesson(TutorialPageKey, steps: 8)
{
    public const string TutorialPageKey = "duel";

    // A message below the castles leaves them in sight, and the button that mends them.
    private static readonly LessonLook OverCastles = new() { Top = 590 };
    private static readonly LessonLook BelowCastles = new() { Top = 1090, Rise = 86, Dims = false, HasOk = true };

    [Inject] private readonly Live<IDuelController> _duel = null!;
    [Inject] private readonly DuelStateHolder _state = null!;
    [Inject] private readonly DuelData _data = null!;
    [Inject] private readonly Stage _stage = null!;

    public override bool IsDue => _state.IsTutorial && Duel is { IsPlayersMove: true, DiceButtonShowed.CurrentValue: true };

    public override bool Interrupts => true;

    private DuelController Duel => (DuelController)_duel.Value;

    private DuelScreen Screen => _stage.Find<DuelScreen>()!;

    protected override async Task Teach(LessonView view)
    {
        while (Step < PageFinalCompleteValue - 1)
        {
            await Take(view, Step);
            Advance();
            await AwaitTurn(view);
        }

        await Take(view, PageFinalCompleteValue - 1);
    }

    private Task Take(LessonView view, int step) => step switch
    {
        0 => Explain(view, Texts.TutorialDuelStartText),
        1 => Explain(view, Texts.TutorialDuelTimeText, Screen.Timer, TutorialArrowController.Up()),
        2 => Throw(
            view, DiceResult.Catapults, DiceResult.Catapults,
            Texts.TutorialDuelDiceText, OverCastles with { Dims = false, Mood = Pictures.GuidePoint }),
        3 => ExplainDamage(view),
        4 => Throw(view, DiceResult.Money, DiceResult.Nothing),
        5 => Throw(view, DiceResult.Gates, DiceResult.Nothing),
        6 => Throw(view, DiceResult.Rider, DiceResult.Rider, Texts.TutorialDuelGateText, BelowCastles),
        _ => Repair(view),
    };

    private async Task Explain(LessonView view, TextKey text, Node? about = null, PointerController? arrow = null)
    {
        await Duel.PauseTimer(true);
        try
        {
            await view.Tell(
                text, about, OverCastles, arrow is null ? null : () => view.Point(about!, arrow, vertical: VerticalPointerAlign.Bottom));
        }
        finally
        {
            await Duel.PauseTimer(false);
        }
    }

    private async Task ExplainDamage(LessonView view)
    {
        var legend = view.Foreground.Add(new DamageMessageViewController(_data.Settings) { Alpha = 0 });
        legend.Ok.Clicked += () => view.Hide(legend).OnComplete(legend.Destroy);
        _ = view.Show(legend);
        await Duel.PauseTimer(true);
        try
        {
            await view.Press(legend.Ok, look: new() { HasHand = false, Dims = false });
        }
        finally
        {
            await Duel.PauseTimer(false);
        }
    }

    // The lesson decides what both sides throw.
    private async Task Throw(LessonView view, DiceResult own, DiceResult rivals, TextKey? text = null, LessonLook? look = null)
    {
        TaskCompletionSource pressed = new();
        Duel.DicePressed = () => pressed.TrySetResult();
        try
        {
            await Duel.PauseTimer(true);
            await view.Let(pressed.Task, Screen.DiceButton, text, look ?? new() { Dims = false });
        }
        finally
        {
            Duel.DicePressed = null;
            await Duel.PauseTimer(false);
        }

        Duel.DoDice(own, rivals);
        await view.Until(() => !Duel.DiceButtonShowed.CurrentValue);
    }

    private async Task Repair(LessonView view)
    {
        if (Duel.HP < 1)
        {
            await Duel.PauseTimer(true);
            float before = Duel.HP;
            await view.Let(
                view.Until(() => Duel.HP > before), Screen.HealButton, Texts.TutorialDuelRepairText, new() { Mood = Pictures.GuideWorry });
            await Duel.PauseTimer(false);
        }

        await Throw(
            view, DiceResult.Catapults, DiceResult.Nothing,
            Texts.TutorialDuelEndText, BelowCastles with { Mood = Pictures.GuideCheer });
    }

    private async Task AwaitTurn(LessonView view)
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
