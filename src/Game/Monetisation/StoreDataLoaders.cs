/*
 * Puts a player's ads and store objects into the container while the game loads. The two loaders
 * work independently, but each creates a model, binds it and hands the same one to its controller.
 * The store's loader also awaits FollowShop, so it isn't done before that is.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Monetisation;

/// <summary>Sets up what ads pay this player.</summary>
internal sealed class AdsDataLoader(Container container, IADSController adsController) : BaseDataLoader("ads_init", "ads_inited")
{
    protected override Task Load(RequiredData requiredData)
    {
        ADSModel model = new();
        // Bound before SetupAdsModel, where the ads controller reads its counts from these
        // parameters.
        container.Rebind(new AdsRewardParameters(requiredData.Get<GameModelMainResponse>().adsResponse));
        container.Rebind<IADSModel>(model);
        adsController.SetupAdsModel(model);
        return Task.CompletedTask;
    }
}

/// <summary>Sets up what the store's products are worth to this player.</summary>
internal sealed class IapDataLoader(Container container, Deliveries deliveries) : BaseDataLoader("iap_init", "iap_inited")
{
    protected override async Task Load(RequiredData requiredData)
    {
        End<IIAPController>(container);
        var model = container.Create<IAPModel>();
        container.Rebind<IIAPModel>(model);
        container.Rebind<IIAPController>(container.Create<ZInAppController>(model));
        deliveries.Expect();
        await model.FollowShop();
    }
}
