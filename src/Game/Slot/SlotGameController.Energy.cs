using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot;

// What happens to the player's energy besides spinning.
public partial class SlotGameController
{
    private static readonly TimeSpan TimeToSeeTheEmptyBar = TimeSpan.FromMilliseconds(300);

    [Inject] private readonly ShopEntrance _shop = null!;

    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null) =>
        View.Effects.PlaySmokeEnergyAnimation(energyToAdd, callback, withIcon: iconTexture is not null);

    private async Task ShowWindowsOnEmptyEnergy()
    {
        await Task.Delay(TimeToSeeTheEmptyBar, _loop.RealTime);
        if (!await View.JoinDuel.Invite())
        {
            OfferEnergy();
        }
    }

    private void OfferEnergy()
    {
        if (!_shop.Open(TypeProduct.Energy) && _windows.GetWindow(typeof(EnergyOutWindow)) is null)
        {
            _windows.Show(new EnergyOutWindow(), _container);
        }
    }
}
