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
        var parameters = requiredData.Get<GameModelMainResponse>().villageResponse.village;

        // A level beyond those in the settings means the last village.
        parameters = parameters with { level = Math.Clamp(parameters.level, 0, Math.Max(0, settings.levelSettings.Count - 1)) };
        var village = new VillageParametersToVillageModelAdapter(container, settings.levelSettings).Convert(parameters);
        container.Rebind(village);
        container.Rebind<IVillageModel>(village);
    }
}
