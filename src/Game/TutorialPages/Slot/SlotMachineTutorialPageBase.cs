using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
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

    /// <summary>The least time in seconds for the player to see the win, before the lesson shows where to go on.</summary>
    private const float SumTime = 2;

    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly Live<SlotGameModel> _model = null!;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly IRESTService _restService = null!;

    public override bool IsDue => _screens.CurrentSectorName == ChunksSettings.SlotGame && IsNext && (!IsPutOff || CanSpin);

    /// <summary>Whether the player has come so far that this page follows.</summary>
    protected abstract bool IsNext { get; }

    [Inject] protected IAnalyticsController Analytics { get; private set; } = null!;

    /// <summary>Says what to do before the first spin.</summary>
    protected virtual TextKey? Greeting => null;

    /// <summary>The spins that are still to come.</summary>
    protected virtual IEnumerable<ScriptedSpin> Ahead => spins.Skip(Math.Min(Step, spins.Length - 1));

    /// <summary>Whether the player may change the bet.</summary>
    protected virtual bool LetsBet => false;

    /// <summary>Whether there is more to say at the machine after the last spin. The player then sees first what was won.</summary>
    protected virtual bool GoesOnHere => false;

    /// <summary>Whether the reels stand, and what they have brought has arrived.</summary>
    protected bool IsStill => !_model.Value.SpinIsRoll.Value && _model.Value.IsWaiting.Value == SlotGameModel.WaitingType.None;

    private bool CanSpin => _player.EnergyAmount.CurrentValue >= _model.Value.CurrentRate.Value.BetValue;

    protected override async Task Teach(LessonView view)
    {
        await FillEnergy(view);
        TaskCompletionSource pressed = new();
        var machine = _machine.Value;
        machine.SetProcessors(() => pressed.TrySetResult(), static () => { });
        var skin = machine.View.SlotGameSkin;
        skin.DimWaysOut(true);
        skin.DimBet(!LetsBet);
        try
        {
            var greeting = Greeting;
            Task? lastWin = null;
            foreach (var spin in Ahead)
            {
                if (!CanSpin)
                {
                    PutOff("There is no energy for the next spin.");
                }

                pressed = new();
                if (LetsBet)
                {
                    view.Free(machine.View.ButtonRateIncrease);
                }

                LessonLook look = new() { Dims = greeting is not null, Mood = Pictures.GuidePoint, HandAfter = lastWin };
                await view.Let(pressed.Task, machine.View.SpinButtonViewController, greeting, look);
                greeting = null;
                await Spin(view, machine, spin);
                lastWin = SeeWin(view, machine);
            }

            if (GoesOnHere && lastWin is not null)
            {
                await view.Wait(lastWin);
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
        TaskCompletionSource<SlotMachineTurnResponse?> answer = new();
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

        await view.Wait(answer.Task);
        if (await answer.Task is null)
        {
            throw new InvalidOperationException("The spin was not played.");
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
            HasExplained(spin.Outcome);
            release.OnNext(true);
        }

        await view.Until(() => IsStill || spin == spins.LastOrDefault());
    }

    // Great wins fill the screen for longer.
    private static async Task SeeWin(LessonView view, ISlotGameController machine)
    {
        await Task.Delay(TimeSpan.FromSeconds(SumTime), GameLoop.Current.RealTime);
        await AsyncHelper.WaitUntilAsync(() => !view.Exists || !machine.View.Effects.CoinWinEffect.IsPlaying, 50);
    }

    private async Task FillEnergy(LessonView view)
    {
        long needed = Math.Max(_model.Value.CurrentRate.Value.BetValue * (long)PageFinalCompleteValue, LeastEnergy);
        long missing = LeastEnergy - _player.EnergyAmount.CurrentValue;
        if (_player.EnergyAmount.CurrentValue < needed && missing > 0)
        {
            var gift = _restService.Get(new GetFreeEnergyRequest(missing));
            await view.Wait(gift);
        }
    }
}
