using HoardQuest.Engine.Drawing;

namespace HoardQuest.Game.Slot;

// What happens to the player's energy besides spinning.
public partial class SlotGameController
{
    private const string ShopWindow = "NewShopWindow";
    private const int EnergyTab = 1;

    private static readonly TimeSpan TimeToSeeTheEmptyBar = TimeSpan.FromMilliseconds(300);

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
        if (_windows.GetWindow(ShopWindow) is null)
        {
            _windows.ShowWindow(ShopWindow, [EnergyTab]);
        }
    }
}
