using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot;

// What happens to the player's energy besides spinning.
public partial class SlotGameController
{
    private const string ShopWindow = "NewShopWindow";
    private const int EnergyTab = 1;

    private static readonly TimeSpan TimeToSeeTheWin = TimeSpan.FromMilliseconds(900);

    private bool HasLeft => _container.TryResolve<ICameraMovementController>(out var screens) && screens.CurrentSectorName != ChunksSettings.SlotGame;

    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null) =>
        View.Effects.PlaySmokeEnergyAnimation(energyToAdd, callback, withIcon: iconTexture is not null);

    private async Task ShowWindowsOnEmptyEnergy()
    {
        // What the last energy has won comes first.
        await AsyncHelper.WaitUntilAsync(() => _disposed || !View.Effects.CoinWinEffect.IsPlaying, 50);
        await Task.Delay(TimeToSeeTheWin, _loop.RealTime);
        if (_disposed || HasLeft || _player.Model.EnergyAmount.CurrentValue > 0)
        {
            return;
        }

        if (_tutorials.IsPageFinished(RaidPage) && !_player.Model.IsZeroEnergyRewardReceived)
        {
            await _windows.Show(new ZeroEnergyRewardWindow()).Closed();
        }

        if (!_disposed && !HasLeft && _player.Model.EnergyAmount.CurrentValue <= 0)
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
