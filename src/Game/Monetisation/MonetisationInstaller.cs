using HoardQuest.Engine.Injection;

namespace HoardQuest.Game.Monetisation;

/// <summary>Says who sells and who shows ads.</summary>
public static class MonetisationInstaller
{
    public static void Install(Container container)
    {
        container.Bind<ISalesController>().To<SalesController>();
        container.Bind<IADSController>().To<ZAdsController>();
    }
}
