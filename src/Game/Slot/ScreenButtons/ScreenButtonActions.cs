using HoardQuest.Engine.Injection;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>What the buttons round the machine do. Before they take the player away, the machine has to let him go.</summary>
public sealed class ScreenButtonActions
{
    private static readonly Point ToWheel = new(0, 2);
    private static readonly Point ToCollections = new(2, 0);

    private readonly AdsButtonController _wheel;
    private readonly CollectionsButtonController _collections;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;

    public ScreenButtonActions(SlotGameView view)
    {
        (_wheel, _collections) = (view.SlotGameSkin.AdsButton, view.SlotGameSkin.CollectionsButton);
        _wheel.OnClick += _ => GoToWheel();
        _collections.OnClick += GoToCollections;
    }

    private int WheelLevel => _settings.GetSettings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel;

    private bool WheelIsOpen => (_village?.Level ?? 0) >= WheelLevel;

    // The settings are there once the machine is.
    public void Construct() => _events.OnSlotGameControllerLoaded.Take(1).Subscribe(_ => ShowLock()).AddTo(_wheel.Lifetime);

    private void ShowLock()
    {
        if (!WheelIsOpen)
        {
            _wheel.Lock(Texts.CollectionLock, $" {WheelLevel + 1}");
        }
    }

    private void GoToWheel()
    {
        if (!_machine.Value.LetsLeave(_wheel))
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
        if (_machine.Value.LetsLeave(_collections))
        {
            _screens.Value.MoveToSectorByDirection(ToCollections);
        }
    }
}
