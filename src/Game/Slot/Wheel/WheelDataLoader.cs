/*
 * Builds the WheelModel from the account's wheel response and village level, and binds that one
 * instance under both its class and IWheelModel.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Creates the wheel's state for the account that is loaded.</summary>
internal sealed class WheelDataLoader(Container container) : BaseDataLoader("wheel_init", "wheel_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        var response = requiredData.Get<GameModelMainResponse>();
        var model = container.Create<WheelModel>();
        // Comes before the bindings, so that whoever resolves the model finds its prizes and times
        // filled in.
        model.Init(response.wheelResponse, response.villageResponse.village.level);
        container.Rebind(model);
        container.Rebind<IWheelModel>(model);
        return Task.CompletedTask;
    }
}
