/*
 * Turns the campaign part of the main response into a CampaignModel and shares it twice: through
 * the container, and through requiredData, from which NoCitiesSaleDataLoader takes it.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Campaign;

/// <summary>Draws the campaign map.</summary>
internal sealed class CampaignDataLoader(Container container, GameLoop loop) : BaseDataLoader("campaign_init", "campaign_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        var response = requiredData.Get<GameModelMainResponse>().generateCampaignResponse;
        var model = PlayerCampaignResponseToCampaignModelAdapter.Convert(response.campaign, loop.RealTime.GetUtcNow());
        // The model stores the percentage reversed: 30 becomes (100 - 30) / 100 = 0.7.
        model.SetZoomingData(response.zoomingPercentage, response.zoomingDuration);
        model.SetEnemyInterval(response.enemyInterval);
        container.Rebind(model);
        requiredData.Add(model);
        return Task.CompletedTask;
    }
}
