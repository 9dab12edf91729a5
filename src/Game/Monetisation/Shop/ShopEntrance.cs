using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Pets;

namespace HoardQuest.Game.Monetisation.Shop;

/// <summary>Leads to the shop from wherever something runs out.</summary>
public sealed class ShopEntrance(IWindowManagerExt windows)
{
    /// <summary>
    /// Opens the shop at what the player lacks, unless it is open already. If a chest that was bought there has led to a new pet, the shop
    /// lies beneath the room of the pets, and another one opens.
    /// </summary>
    public void Open(TypeProduct group)
    {
        if (windows.GetWindows().LastOrDefault(static window => window is NewShopWindow or PetWindow) is not NewShopWindow)
        {
            windows.Show(new NewShopWindow(group));
        }
    }
}
