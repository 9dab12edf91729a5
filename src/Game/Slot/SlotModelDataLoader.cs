using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.Slot;

/// <summary>Creates a new state of the slot machine for the account that is loaded.</summary>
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
