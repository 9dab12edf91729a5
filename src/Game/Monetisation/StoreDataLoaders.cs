using HoardQuest.Engine.Injection;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Monetisation;

namespace HoardQuest.Game.Monetisation;

/// <summary>Sets up what ads pay this player.</summary>
internal sealed class AdsDataLoader(Container container, IADSController adsController) : BaseDataLoader("ads_init", "ads_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        ADSModel model = new();
        container.Rebind(new AdsRewardParameters(requiredData.Get<GameModelMainResponse>().adsResponse));
        container.Rebind<IADSModel>(model);
        adsController.SetupAdsModel(model);
        return Task.CompletedTask;
    }
}

/// <summary>Sets up what the store's products are worth to this player.</summary>
internal sealed class IapDataLoader(Container container) : BaseDataLoader("iap_init", "iap_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        var model = container.Create<IAPModel>();
        container.Rebind<IIAPModel>(model);
        container.Rebind<IIAPController>(new ZInAppController(model));
        model.UpdateProductsParameters();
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
