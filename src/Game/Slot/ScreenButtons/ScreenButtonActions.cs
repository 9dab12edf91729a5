using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Duel;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot.Windows;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Duel;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>What the buttons round the machine do. Before they take the player away, the machine has to let him go.</summary>
public sealed class ScreenButtonActions
{
    private static readonly Point ToWheel = new(0, 2);
    private static readonly Point ToCollections = new(2, 0);

    private readonly SlotGameView _view;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly Live<ICameraMovementController> _screens = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IFirestoreProvider _cloud = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly Log _log = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;
    [Inject(Optional = true)] private readonly FirstStartDuelStateHolder? _firstDuel;
    private DuelSettings? _duelSettings;

    public ScreenButtonActions(SlotGameView view)
    {
        _view = view;
        view.SlotGameSkin.AdsButton.OnClick += _ => GoToWheel();
        view.SlotGameSkin.CollectionsButton.OnClick += GoToCollections;
        view.JoinDuel.Enabled = false;
    }

    private int VillageLevel => _village?.Level ?? 0;

    public void Construct() => PrepareDuel().Forget();

    private void GoToWheel()
    {
        if (!_machine.Value.DisableAutospin())
        {
            _view.SlotGameSkin.AdsButton.Refuse();
            return;
        }

        if (VillageLevel < _settings.GetSettings<MechanicsUnlockSettings>().unlockWheelNecessaryLevel)
        {
            _view.SlotGameSkin.AdsButton.ShowTooltip();
        }
        else
        {
            _screens.Value.MoveToSectorByDirection(ToWheel);
        }
    }

    private void GoToCollections()
    {
        if (_machine.Value.DisableAutospin())
        {
            _screens.Value.MoveToSectorByDirection(ToCollections);
        }
        else
        {
            _view.SlotGameSkin.CollectionsButton.Refuse();
        }
    }

    private async Task PrepareDuel()
    {
        try
        {
            _duelSettings = await _cloud.DefaultInstance.Get<DuelSettings>($"servers/{_build.ServerVersion}/settings/duel");
        }
        catch (Exception problem)
        {
            _log.Error(problem, "Can't load Duel settings.");
        }

        if (_duelSettings is null || VillageLevel < _duelSettings.availableFromLevel || !_view.Exists)
        {
            return;
        }

        if (_firstDuel is not null)
        {
            _firstDuel.Settings = _duelSettings;
        }

        _view.JoinDuel.Enabled = true;
        _view.JoinDuel.OnClick += _ => OpenDuel();
        _view.JoinDuel.StartAnimation();
    }

    private void OpenDuel()
    {
        if (!_view.JoinDuel.Opened)
        {
            _windows.Show(new DuelHintWindow());
        }
        else if (_machine.Value.DisableAutospin())
        {
            _windows.Show(new DuelSoonWindow());
        }
        else
        {
            _view.JoinDuel.Refuse();
        }
    }
}
