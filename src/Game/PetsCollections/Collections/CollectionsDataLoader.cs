/*
 * Loads the collection and campaign settings, joins them with the player's part of the main
 * response, and publishes the results in the container. The adapters and the combinator run once
 * both settings have arrived. Rebinding comes last, so a load that fails earlier leaves the
 * previous bindings in place.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Campaign;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Puts the player's cards into their collections.</summary>
internal sealed class CollectionsDataLoader(Container container, ISettingsRepository settingsRepository, ISpriteLoader spriteLoader)
    : BaseDataLoader("\u0441ollections_init", "\u0441ollections_inited")
{
    protected override async Task Load(RequiredData requiredData)
    {
        var collections = await settingsRepository.GetSettingsAsync<CollectionsSettings>();
        var campaign = await settingsRepository.GetSettingsAsync<CampaignSettings>();
        var data = CollectionsDataResponseToBaseCollectionsDataAdapter.Convert(collections, campaign);
        var player = PlayerModelResponseToCollectionsModelAdapter.Convert(
            requiredData.Get<GameModelMainResponse>().playerModelResponse.playerModel.collections);
        var combined = new CollectionsModelAndDataCombinator(player, data, spriteLoader).CombineModelWithData();
        container.Rebind(player);
        container.Rebind(data);
        container.Rebind(combined);
        // The same instance is bound under its interface as well, so that an update made through
        // either type reaches the same subscribers.
        container.Rebind<ICombinedCollectionsModel>(combined);
    }
}
