using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The reels on their way to three chests: at full speed after a second, at rest after four.</summary>
public sealed class TurningReels : Exhibit
{
    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        SlotInstaller.Install(systems.Container);
        SlotContainerController reels = systems.Stage.Permanent.Add(new SlotGameView()).ContainerController;
        foreach ((int place, SlotListContainerController reel) in reels.ListContainerControllers.Index())
        {
            reel.ResetAndSetFinishCallback(() => { });
            reel.SetTargetAndRollTime(SlotType.Chest, 1.5f);
            systems.Loop.Motions.Wait(0.3f * place, reel.Roll);
        }
    }
}
