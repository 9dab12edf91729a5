using HoardQuest.Engine.Loop;
using HoardQuest.Game.Slot.Bets;
using HoardQuest.Game.Slot.SpinButton;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The reels on their way to three chests: at full speed after a second, at rest after four.</summary>
public sealed class TurningReels : SlotScene
{
    protected override void Show()
    {
        foreach ((int place, var reel) in View.ContainerController.ListContainerControllers.Index())
        {
            reel.ResetAndSetFinishCallback(static () => { });
            reel.SetTargetAndRollTime(SlotType.Chest, 1.5f);
            GameLoop.Current.Motions.Wait(0.3f * place, reel.Roll);
        }
    }
}

/// <summary>The machine spins by itself.</summary>
public sealed class SlotAutoSpin : SlotScene
{
    protected override void Show()
    {
        View.SpinButtonViewController.ShowAutoSpinLabel();
        View.SpinButtonViewController.SetUpDown(true);
        View.SpinButtonViewController.SetUpAutoSpin(true);
    }
}

/// <summary>A new bet is explained, and the light runs round the spin button.</summary>
public sealed class SlotBetRaised : SlotScene
{
    public override double At => 0.9;

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    protected override void Show()
    {
        View.SpinButtonViewController.ShowAutoSpinLabel();
        View.ButtonRateIncrease.SuperBetIsOn.Enabled = true;
        View.ButtonRateIncrease.RateIncreaseButtonAnimation.Enable(true);
        View.BetInfoContainer.Add(new BetInfoController()).Show(10);
        View.SpinButtonViewController.Find<SpinButtonSpineController>()!.OnePlay();
    }
}
