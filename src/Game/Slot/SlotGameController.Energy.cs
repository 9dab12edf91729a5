using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot;

// What happens to the player's energy besides spinning.
public partial class SlotGameController
{
    private static readonly TimeSpan TimeToSeeTheEmptyBar = TimeSpan.FromMilliseconds(300);

    [Inject] private readonly ShopEntrance _shop = null!;
    [Inject] private readonly EnergyBreaks _breaks = null!;

    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null) =>
        View.Effects.PlaySmokeEnergyAnimation(energyToAdd, callback, withIcon: iconTexture is not null);

    // One offer after the other, until the player has energy again: what costs nothing comes first, the shop last.
    private async Task ShowWindowsOnEmptyEnergy()
    {
        await Task.Delay(TimeToSeeTheEmptyBar, _loop.RealTime);
        if (!await OfferBreak() && !await View.JoinDuel.Invite())
        {
            OfferEnergy();
        }
    }

    /// <returns>Whether the player has taken it.</returns>
    private async Task<bool> OfferBreak()
    {
        if (!_breaks.IsOfferedOnEmptyEnergy)
        {
            return false;
        }

        var window = _windows.Show(new FreeSpinsForAdsOnEmptyEnergyWindow(), _container, isUnique: true);
        await window.Closed();
        return window.IsTaken;
    }

    private void OfferEnergy()
    {
        if (!_shop.Open(TypeProduct.Energy) && _windows.GetWindow(typeof(EnergyOutWindow)) is null)
        {
            _windows.Show(new EnergyOutWindow(), _container);
        }
    }
}
