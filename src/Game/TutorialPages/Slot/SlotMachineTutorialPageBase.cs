using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.TutorialPages.Slot;

/// <summary>The player spins, and the lesson chooses what comes. After a restart at least the last spin is repeated.</summary>
public abstract class SlotMachineTutorialPageBase(string id, params ScriptedSpin[] spins) : Lesson(id, spins.Length + 1)
{
    private const long LeastEnergy = 10;

    /// <summary>Seconds in which the player sees the win, before the lesson shows where to go on.</summary>
    private const float TimeToSeeWin = 3;

    /// <summary>The middle of the hand is 160 above the middle of the button.</summary>
    private static readonly HandPlace AboveSpin = new(0.5f, 0.745f, 215);

    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Live<SlotGameModel> _model = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly SlotMachineLook _look = null!;
    private Task _hasSeenWin = Task.CompletedTask;

    public override bool IsDue => _screens.CurrentSectorName == ChunksSettings.SlotGame && IsNext && (!IsPutOff || IsSpinAvailable);

    /// <summary>Whether the player has come so far that this page follows.</summary>
    protected abstract bool IsNext { get; }

    [Inject] protected IAnalyticsController Analytics { get; private set; } = null!;

    /// <summary>Says what to do before the first spin.</summary>
    protected virtual TextKey? Greeting => null;

    /// <summary>The spins that are still to come.</summary>
    protected virtual IEnumerable<ScriptedSpin> Ahead => spins.Skip(PageCurrentCompleteValue);

    /// <summary>Whether the player may change the bet.</summary>
    protected virtual bool LetsBet => false;

    /// <summary>Whether a hand shows where to press. The next spin then waits for the hand.</summary>
    protected virtual bool HasHand => true;

    /// <summary>Whether the reels stand, and what they have brought has arrived.</summary>
    protected bool IsStill => !_model.Value.SpinIsRoll.Value && _model.Value.IsWaiting.Value == SlotGameModel.WaitingType.None;

    private bool IsSpinAvailable => _player.EnergyAmount.CurrentValue >= _model.Value.CurrentRate.Value.BetValue;

    // A page that stopped at its last message begins again with the last spin, and isn't over without it.
    public override bool InstantiatePage(Node pageContainer, int pageCurrentCompleteValue, Action<Node?>? callback = null) =>
        base.InstantiatePage(pageContainer, Math.Min(pageCurrentCompleteValue, Math.Max(0, spins.Length - 1)), callback);

    protected override async Task Teach(LessonView view)
    {
        // Where the player chooses the bet, the spins use the player's own energy.
        if (!LetsBet && !await CheckForEnoughOfEnergy(view))
        {
            Log.Error("Not enough energy to start spin tutorial.");
        }

        TaskCompletionSource pressed = new();
        var machine = _machine.Value;
        machine.SetProcessors(() => pressed.TrySetResult(), static () => { });
        var skin = machine.View.SlotGameSkin;
        skin.DimWaysOut(true);
        skin.DimBet(!LetsBet);
        try
        {
            var greeting = Greeting;
            foreach (var spin in Ahead)
            {
                // Energy may still be on its way.
                await view.Until(() => IsSpinAvailable || IsStill);
                if (!IsSpinAvailable)
                {
                    PutOff("There is no energy for the next spin.");
                }

                if (HasHand)
                {
                    await view.Wait(_hasSeenWin);
                }

                pressed = new();
                if (LetsBet)
                {
                    view.Free(machine.View.ButtonRateIncrease);
                }

                LessonLook look = new()
                {
                    Top = 140, IsFramed = true, Mood = Pictures.GuidePoint, Dims = false, HasHand = HasHand, Hand = AboveSpin,
                };
                await view.Let(pressed.Task, machine.View.SpinButtonViewController, greeting, look);
                greeting = null;
                await view.Until(() => IsStill);
                await Spin(view, machine, spin);
            }
        }
        finally
        {
            machine.SetProcessors(null, null);
            skin.DimWaysOut(false);
            skin.DimBet(false);
        }
    }

    /// <summary>Called before the message about a spin is shown.</summary>
    protected virtual void Explains(SlotType outcome)
    {
    }

    /// <summary>Called when the player has read the message about a spin.</summary>
    protected virtual void HasExplained(SlotType outcome)
    {
    }

    private async Task Spin(LessonView view, ISlotGameController machine, ScriptedSpin spin)
    {
        // The lesson goes on once the machine has taken the response. If it broke off before, the machine would still look for its release.
        TaskCompletionSource<SlotMachineTurnResponse?> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        using Subject<bool> release = new();
        SlotMachineTurnDebugRequest request = new()
        {
            slotType = spin.Outcome, multiplier = _model.Value.CurrentRate.Value.BetValue, activeGameEvents = [],
        };
        machine.Spin(request, answer.SetResult, spin.Message is null ? null : release);
        if (!_model.Value.SpinIsRoll.Value)
        {
            PutOff("The energy went elsewhere.");
        }

        _hasSeenWin = SeeWin(view, machine, answer.Task, TimeToSeeWin);
        await view.Wait(answer.Task);
        if (await answer.Task is null)
        {
            Log.Error("Failed to process SlotMachineTurnDebugRequest.");
            throw new OperationCanceledException("The spin was not played.");
        }

        Advance();
        await view.Until(() => !_model.Value.SpinIsRoll.Value);
        if (spin.Message is { } message)
        {
            Explains(spin.Outcome);
            var symbols = view.Mark((78, 714, 924, 264));
            await view.Tell(
                message, symbols, new() { Top = 1236, Mood = spin.Mood },
                () => view.Point(symbols, TutorialArrowController.Up(), vertical: VerticalPointerAlign.Bottom));
            await view.Wait(view.Cleared);
            HasExplained(spin.Outcome);
            release.OnNext(true);
            _hasSeenWin = SeeWin(view, machine, answer.Task, 0);
        }
    }

    // Great wins fill the screen for longer. If the game was minimised, the reels may still turn by then.
    private async Task SeeWin(LessonView view, ISlotGameController machine, Task answer, float seconds)
    {
        var reelsStand = _model.Value.SpinIsRoll.Until(static isRolling => !isRolling);
        await Task.WhenAll(Pause(_look.RollTimeToMaxSpeed + _look.RollTimeToZeroSpeed), answer);
        await Pause(seconds);
        await reelsStand;
        await AsyncHelper.WaitUntilAsync(() => !view.Exists || !machine.View.Effects.CoinWinEffect.IsPlaying, 50);

        static Task Pause(float seconds) => Task.Delay(TimeSpan.FromSeconds(seconds), GameLoop.Current.RealTime);
    }

    // Says whether there is energy for the first spin.
    private async Task<bool> CheckForEnoughOfEnergy(LessonView view)
    {
        long missing = LeastEnergy - _player.EnergyAmount.CurrentValue;
        if (missing > 0)
        {
            var gift = _restService.Get(new GetFreeEnergyRequest(missing));
            await view.Wait(gift);
        }

        return IsSpinAvailable;
    }
}
