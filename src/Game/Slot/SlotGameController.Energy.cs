using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.Windows;

namespace HoardQuest.Game.Slot;

// Energy that streams into the machine, and what a player without energy is offered.
public partial class SlotGameController
{
    private static readonly TimeSpan PauseBeforeShop = TimeSpan.FromMilliseconds(300);

    /// <summary>Seconds in which the player can read the last spin.</summary>
    private const double TimeToReadReels = 0.7;

    private int _spinsToEnd;
    private bool _wantsEnergy;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly ShopEntrance _shop = null!;
    [Inject] private readonly EnergyBreaks _breaks = null!;
    [Inject] private readonly ConnectOffer _connectOffer = null!;

    // The player may have gone elsewhere, or have got some energy meanwhile.
    private bool IsOutOfEnergyHere => !_disposed && _player.Model.EnergyAmount.CurrentValue <= 0
        && (!_container.TryResolve<ICameraMovementController>(out var screens) || screens.CurrentSectorName == ChunksSettings.SlotGame);

    public void PlaySmokeEnergyAnimation(long energyToAdd, Action? callback = null, PictureId? iconTexture = null) =>
        View.Effects.PlaySmokeEnergyAnimation(energyToAdd, callback, withIcon: iconTexture is not null);

    // One offer after the other, until the player takes one or leaves. What costs nothing comes first, the shop last. Offers of events that
    // were found during the last spin don't interrupt.
    private async Task ShowWindowsOnEmptyEnergy()
    {
        try
        {
            await LastSpinIsSeen();
            using var turn = await _turns.Take(Turn.Greeting);
            if (!await OfferPresents())
            {
                return;
            }

            _offersBlocker.Deactivate();
            using (_stage.Foreground.Add(new Dusk()))
            {
                await Task.Delay(PauseBeforeShop, _loop.RealTime);
                if (IsOutOfEnergyHere)
                {
                    OfferEnergy();
                }
            }
        }
        catch (Exception problem)
        {
            _log.Error(problem, "Handle some error in ShowWindowsOnEmptyEnergy");
        }
        finally
        {
            _offersBlocker.Deactivate();
        }
    }

    // What the last energy has won comes first. A player who asks for another spin has seen enough of the reels.
    private async Task LastSpinIsSeen()
    {
        _wantsEnergy = false;
        double start = _loop.RealTime.Seconds;
        await AsyncHelper.WaitUntilAsync(
            () => _disposed
                || (!View.Effects.CoinWinEffect.IsPlaying && (_wantsEnergy || _loop.RealTime.Seconds - start >= TimeToReadReels)),
            50);
    }

    /// <returns>Whether the player still has no energy, and nothing else to do.</returns>
    private async Task<bool> OfferPresents()
    {
        if (IsOutOfEnergyHere)
        {
            await OfferConnection();
        }

        if (!IsOutOfEnergyHere || await OfferBreak() || await View.JoinDuel.Invite())
        {
            return false;
        }

        if (_tutorials.IsPageFinished(RaidPage) && !_player.Model.IsZeroEnergyRewardReceived)
        {
            await _windows.Show(new ZeroEnergyRewardWindow()).Closed();
        }

        return IsOutOfEnergyHere;
    }

    private async Task OfferConnection()
    {
        try
        {
            if (_connectOffer.Open() is { } present)
            {
                await present.Closed();
            }
        }
        catch
        {
            _log.Error("Error while showing FacebookFreeSpinsConnectWindow");
            throw;
        }
    }

    /// <returns>Whether the player has taken it.</returns>
    private async Task<bool> OfferBreak()
    {
        if (!_breaks.IsOfferedOnEmptyEnergy)
        {
            return false;
        }

        bool isDeclined = false;
        var window = _windows.Show(new FreeSpinsForAdsOnEmptyEnergyWindow(), _container, isUnique: true);
        window.OnCloseButtonClicked += () => isDeclined = true;
        await window.Closed();
        return !isDeclined;
    }

    // If the last spin has used up the energy, the offers come when that spin is over. Until then a press only hastens them.
    private void AnswerWithoutEnergy()
    {
        if (_spinsToEnd == 0 || _player.Model.EnergyAmount.CurrentValue > 0)
        {
            OfferEnergy();
        }
        else
        {
            _wantsEnergy = true;
        }
    }

    // Takes its turn at once, since the player has asked for a spin or is already being shown offers. However often SPIN is pressed, only
    // one window opens.
    private void OfferEnergy()
    {
        using var turn = _turns.TakeNow();
        if (!_shop.Open(TypeProduct.Energy))
        {
            _windows.ShowOnce(static () => new EnergyOutWindow(), _container);
        }
    }
}
