using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Game.Campaign;

/// <summary>Builds the model of the campaign map.</summary>
internal sealed class CampaignDataLoader(Container container, GameLoop loop) : BaseDataLoader("campaign_init", "campaign_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        var response = requiredData.Get<GameModelMainResponse>().generateCampaignResponse;
        var model = PlayerCampaignResponseToCampaignModelAdapter.Convert(response.campaign, loop.RealTime.GetUtcNow());
        model.SetZoomingData(response.zoomingPercentage, response.zoomingDuration);
        model.SetEnemyInterval(response.enemyInterval);
        container.Rebind(model);
        requiredData.Add(model);
        return Task.CompletedTask;
    }
}

/// <summary>Asks for the gift that waits when no city is left to attack.</summary>
internal sealed class NoCitiesSaleDataLoader(IRESTService restService) : BaseDataLoader("no_cities_sale_init", "no_cities_sale_inited")
{
    protected override async Task Load(RequiredData requiredData)
    {
        // Without an answer there is no gift, which is no reason not to play.
        var response = await restService.Get(new CampaignNoCitiesToAttackSaleRequest());
        requiredData.Get<CampaignModel>().SetNoCitiesToAttackSale(
            response is { sale.id.Length: > 0 } ? SaleDataResponseToSalesModelAdapter.Convert(response.sale) : null);
    }
}
