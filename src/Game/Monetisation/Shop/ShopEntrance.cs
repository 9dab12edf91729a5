using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Leads to the shop from wherever something runs out.</summary>
public sealed class ShopEntrance(Container container, IWindowManagerExt windows, Log log)
{
    /// <summary>Opens the shop at what the player lacks, unless it is open already.</summary>
    /// <returns>Whether there is a shop to be seen.</returns>
    public bool Open(TypeProduct group)
    {
        if (!container.TryResolve<IIAPModel>(out var products) || !products.IsInit)
        {
            log.Info("IAP is not ready");
            return false;
        }

        windows.ShowOnce(() => new NewShopWindow(group));
        return true;
    }
}
