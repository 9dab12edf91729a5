/*
 * Fills the container with what selling, offers and ads need, mostly by binding a type to its
 * class or to itself. Two steps act at once instead: they resolve ZAdsManager and ZConfigs and add
 * to them, so both must be resolvable before Install is called.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Publisher;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Sales;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Monetisation;

/// <summary>Binds what sells and what shows ads.</summary>
public static class MonetisationInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ISalesController>().To<SalesController>();
        container.Bind<IADSController>().To<ZAdsController>();
        container.Bind<PromisedReward>().ToSelf();
        container.Bind<EnergyBreaks>().ToSelf();
        // The TeaBreak is built during Install and handed to the manager, not on a first request
        // as with a binding.
        container.Resolve<ZAdsManager>().Register(container.Create<TeaBreak>());
        container.Bind<ZPurchases>().To<PlayMoneyStore>();
        container.Bind<Deliveries>().ToSelf();
        container.Bind<ChestPurchase>().ToSelf();
        container.Bind<ShopEntrance>().ToSelf();
        container.Bind<EventsOffersBlocker>().ToSelf();
        container.Bind<IEventsOffersManager>().To<EventsOffersManager>();
        container.Resolve<ZConfigs>().Add(new PurchasesConfig([.. ProductCatalog.ShelfProducts.Select(static id => new ProductInfo(id))]));
    }
}
