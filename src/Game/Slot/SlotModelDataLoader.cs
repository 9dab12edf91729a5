using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Slot;

/// <summary>Sets the slot machine back to its beginning.</summary>
internal sealed class SlotModelDataLoader(Container container) : BaseDataLoader("started_slot_model_init", "finished_slot_model_init")
{
    protected override Task Load(RequiredData requiredData)
    {
        SlotGameModel model = new();
        container.Rebind(model);
        container.Rebind<ISlotGameModel>(model);
        return Task.CompletedTask;
    }
}
