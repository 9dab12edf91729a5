using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Leads to the shop from wherever something runs out.</summary>
public sealed class ShopEntrance(IWindowManagerExt windows)
{
    /// <summary>Opens the shop at what the player lacks, unless it is open already.</summary>
    public void Open(TypeProduct group) => windows.ShowOnce(() => new NewShopWindow(group));
}
