using HoardQuest.Engine.Loop;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The reels on their way to three chests: at full speed after a second, at rest after four.</summary>
public sealed class TurningReels : SlotScene
{
    protected override void Show()
    {
        foreach ((int place, SlotListContainerController reel) in View.ContainerController.ListContainerControllers.Index())
        {
            reel.ResetAndSetFinishCallback(static () => { });
            reel.SetTargetAndRollTime(SlotType.Chest, 1.5f);
            GameLoop.Current.Motions.Wait(0.3f * place, reel.Roll);
        }
    }
}
