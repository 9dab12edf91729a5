using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Slot;
using HoardQuest.Game.Foundation.Clouds;

namespace HoardQuest.Gallery.Village;

/// <summary>Clouds that close over the slot machine before a visit.</summary>
public sealed class Clouds : SlotScene
{
    public override double At => 0.3;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        _ = systems.Container.Resolve<ICloudsOverlayController>().Show();
    }
}
