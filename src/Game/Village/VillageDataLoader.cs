/*
 * Turns the village in the main server response into the model that the rest of the game resolves
 * from the container.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Builds the player's village.</summary>
internal sealed class VillageDataLoader(Container container, ISettingsRepository settingsRepository)
    : BaseDataLoader("villages_init", "villages_inited")
{
    protected override async Task Load(RequiredData requiredData)
    {
        var settings = await settingsRepository.GetSettingsAsync<VillageSettings>();
        var village = new VillageParametersToVillageModelAdapter(container, settings.levelSettings)
            .Convert(requiredData.Get<GameModelMainResponse>().villageResponse.village);
        // Both bindings hold the same instance, so whoever asks for the class and whoever asks for
        // the interface see the same state.
        container.Rebind(village);
        container.Rebind<IVillageModel>(village);
    }
}
