using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Leads to the shop from wherever something runs out.</summary>
public sealed class ShopEntrance(IWindowManagerExt windows)
{
    /// <summary>Opens the shop at what the player lacks, unless it lies on top already.</summary>
    public void Open(TypeProduct group)
    {
        if (windows.GetWindows().LastOrDefault(static window => window.IsActiveOrActivated) is not NewShopWindow)
        {
            windows.Show(new NewShopWindow(group));
        }
    }
}
