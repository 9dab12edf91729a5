/*
 * Runs two loading steps: one builds the pets' model and controller from the server's main
 * response and binds them, the other starts the manager of the pets' figures.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Sets up the player's pets from the server's response.</summary>
internal sealed class PetsDataLoader(Container container) : BaseDataLoader("pets_controller_init", "pets_controller_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        End<IPetsController>(container);
        var model = container.Create<PetsModel>();
        // Gets the same model instance that is bound below, so readers of IPetsModel see what the
        // controller changes.
        var controller = container.Create<PetsController>(model);
        controller.Initialization(requiredData.Get<GameModelMainResponse>().petModelResponse);
        // Bound only after Initialization, so whoever resolves the model from here on finds it
        // filled.
        container.Rebind<IPetsModel>(model);
        container.Rebind<IPetsController>(controller);
        return Task.CompletedTask;
    }
}

/// <summary>Lets the living figures follow the player's pets.</summary>
internal sealed class PetCameraRenderTextureDataLoader(PetCameraRenderTextureManager manager)
    : BaseDataLoader("pet_rt_init", "pet_rt_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        manager.Init();
        return Task.CompletedTask;
    }
}
