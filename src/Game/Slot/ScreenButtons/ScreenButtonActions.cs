/*
 * Ties the clicks on the wheel, collections and village buttons to camera moves, and swaps the
 * wheel button for an energy break when one is on offer. The constructor attaches the handlers
 * without touching an injected field, and Construct waits for the slot controller before
 * FollowEnergy sets the button's first state. Each handler asks DisableAutospin first: it ends
 * automatic spinning, drops a spin that waits for prize windows, and returns true only if the
 * machine is at rest. On false the click leads nowhere, but automatic spinning stays off.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Monetisation.Ads;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>What the buttons round the machine do. They take the player away only if the machine allows it.</summary>
public sealed class ScreenButtonActions
{
    private static readonly Point ToWheel = new(0, 2);
    private static readonly Point ToCollections = new(2, 0);

    private readonly AdsButtonController _wheel;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly EnergyBreaks _breaks = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly Container _container = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;

    public ScreenButtonActions(SlotGameView view)
    {
        var buttons = view.SlotGameSkin;
        _wheel = buttons.AdsButton;
        _wheel.OnClick += type =>
        {
            if (type == AdsButtonType.Ads)
            {
                TakeBreak();
            }
            else
            {
                GoToWheel();
            }
        };
        buttons.CollectionsButton.OnClick += GoToCollections;
        buttons.VillageButton.Button.Clicked += GoToVillage;
    }

    private int WheelLevel => _settings.GetSettings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel;

    /// <summary>
    /// Without a village model the level counts as 0, so the wheel is then open only if the
    /// settings demand level 0 or less.
    /// </summary>
    private bool WheelIsOpen => (_village?.Level ?? 0) >= WheelLevel;

    // The settings are there once the machine is.
    public void Construct() => _events.OnSlotGameControllerLoaded.Take(1).Subscribe(_ => FollowEnergy()).AddTo(_wheel.Lifetime);

    // While energy is short, a break that brings some stands in the wheel's place.
    private void FollowEnergy()
    {
        Show(AdsButtonType.Wheel);
        if (_container.TryResolve<IADSModel>(out var ads) && _container.TryResolve<IPlayerModel>(out var player))
        {
            // Energy and the count of shown ads each trigger a fresh look at IsOffered. If either
            // model can't be resolved, the button keeps the wheel it got above.
            Observable.Merge(player.EnergyAmount.AsUnitObservable(), ads.CountShowedAdsForEnergy.AsUnitObservable())
                .Subscribe(_ => Show(_breaks.IsOffered ? AdsButtonType.Ads : AdsButtonType.Wheel))
                .AddTo(_wheel.Lifetime);
        }
    }

    private void Show(AdsButtonType type)
    {
        _wheel.ButtonType = type;
        if (type == AdsButtonType.Wheel && !WheelIsOpen)
        {
            // The number shown is one above the one compared: with a WheelLevel of 4 the text says
            // 5, while the wheel opens at a village level of 4.
            _wheel.Lock(Texts.CollectionLock, $" {WheelLevel + 1}");
        }
    }

    private void TakeBreak()
    {
        if (_machine.Value.DisableAutospin())
        {
            _container.Resolve<IADSController>().ShowAdsForEnergy().Forget();
        }
    }

    private void GoToWheel()
    {
        // The machine is asked before the wheel's lock is looked at, so even the tooltip of a
        // locked wheel appears only when the machine is at rest.
        if (!_machine.Value.DisableAutospin())
        {
            return;
        }

        if (WheelIsOpen)
        {
            _screens.Value.MoveToSectorByDirection(ToWheel);
        }
        else
        {
            _wheel.ShowTooltip();
        }
    }

    private void GoToCollections()
    {
        if (_machine.Value.DisableAutospin())
        {
            _audio.PlaySound(Sounds.ButtonOnclick);
            _screens.Value.MoveToSectorByDirection(ToCollections);
        }
    }

    private void GoToVillage()
    {
        if (_machine.Value.DisableAutospin())
        {
            _screens.Value.MoveToSectorByName(ChunksSettings.PlayerVillage);
        }
    }
}
