using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Connect;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Monetisation.Offers;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Game.TutorialPages.Village;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Slot;

/// <summary>What a player without energy is offered at the slot machine.</summary>
public sealed class EnergyOffers(SlotGameView view) : IDisposable
{
    private static readonly TimeSpan PauseBeforeShop = TimeSpan.FromMilliseconds(300);

    /// <summary>Seconds in which the player can read the last spin.</summary>
    private const double TimeToReadReels = 0.7;

    [Inject] private readonly Container _container = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly EventsOffersBlocker _offersBlocker = null!;
    [Inject] private readonly ShopEntrance _shop = null!;
    [Inject] private readonly EnergyBreaks _breaks = null!;
    [Inject] private readonly ConnectOffer _connectOffer = null!;
    private int _lastCall;
    private bool _wantsEnergy;
    private bool _disposed;

    // The player may have gone elsewhere, or have got some energy meanwhile.
    private bool IsOutOfEnergyHere => !_disposed && _player.EnergyAmount.CurrentValue <= 0
        && (!_container.TryResolve<ICameraMovementController>(out var screens) || screens.CurrentSectorName == ChunksSettings.SlotGame);

    public void Dispose() => _disposed = true;

    /// <summary>
    /// Makes one offer after the other, until the player takes one or leaves. What costs nothing comes first, the shop last. Offers of
    /// events that were found during the last spin don't interrupt.
    /// </summary>
    public async Task ShowWindowsOnEmptyEnergy()
    {
        int call = ++_lastCall;
        try
        {
            await LastSpinIsSeen();
            using var turn = await _turns.Take(Turn.Greeting);

            // If energy has come back meanwhile and is spent as well, the offers follow that spin.
            if (call != _lastCall || !await OfferPresents())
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
            if (call == _lastCall)
            {
                _offersBlocker.Deactivate();
            }
        }
    }

    /// <summary>
    /// Answers a player who asks for a spin. If the last one has used up the energy, the offers come when that spin is over, and a press
    /// only hastens them.
    /// </summary>
    public void Answer(bool isSpinOver)
    {
        if (isSpinOver || _player.EnergyAmount.CurrentValue > 0)
        {
            OfferEnergy();
        }
        else
        {
            _wantsEnergy = true;
        }
    }

    // What the last energy has won comes first. A player who asks for another spin has seen enough of the reels.
    private async Task LastSpinIsSeen()
    {
        _wantsEnergy = false;
        double start = _loop.RealTime.Seconds;
        await AsyncHelper.WaitUntilAsync(
            () => _disposed
                || (!view.Effects.CoinWinEffect.IsPlaying && (_wantsEnergy || _loop.RealTime.Seconds - start >= TimeToReadReels)),
            50);
    }

    /// <returns>Whether the player needs the shop: they still have no energy, and nothing else to do.</returns>
    private async Task<bool> OfferPresents()
    {
        var link = IsOutOfEnergyHere ? await OfferConnection() : null;

        // Each offer may stay open so long that energy comes back meanwhile.
        if (!IsOutOfEnergyHere || link is { ErrorCode: LoginErrorCode.UserExists } || await OfferBreak()
            || !IsOutOfEnergyHere || await view.JoinDuel.Invite()
            || !IsOutOfEnergyHere)
        {
            return false;
        }

        if (_tutorials.IsPageFinished(RaidTutorialPage.TutorialPageKey) && !_player.IsZeroEnergyRewardReceived)
        {
            await _windows.Show(new ZeroEnergyRewardWindow()).Closed();
        }

        return IsOutOfEnergyHere && link is not { Successful: true };
    }

    /// <returns>How the last attempt to sign in has ended; null without one.</returns>
    private async Task<LoginResult?> OfferConnection()
    {
        LoginResult? link = null;
        try
        {
            var offer = _connectOffer.OpenForEnergy();
            (offer as FacebookFreeSpinsConnectWindow)?.OnLinkCompleted += result => link = result;
            if (offer is not null)
            {
                await offer.Closed();
            }

            return link;
        }
        catch
        {
            _log.Error(_player.Profile.CurrentValue is { UserType: UserType.Facebook }
                ? "Error while showing FacebookFreeSpinsInviteWindow"
                : "Error while showing FacebookFreeSpinsConnectWindow");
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

    // Takes its turn at once, since the player has asked for a spin or is already being shown offers. However often SPIN is pressed, only
    // one window opens.
    private void OfferEnergy()
    {
        using var turn = _turns.TakeNow();
        _shop.Open(TypeProduct.Energy);
    }
}
