using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Publisher;

namespace HoardQuest.Game.Monetisation;

/// <summary>Says who sells and who shows ads.</summary>
public static class MonetisationInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ISalesController>().To<SalesController>();
        container.Bind<IADSController>().To<ZAdsController>();
        container.Resolve<ZConfigs>().Add(new PurchasesConfig([.. ProductCatalog.Create().Keys.Select(static id => new ProductInfo(id))]));
    }
}
