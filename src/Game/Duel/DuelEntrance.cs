using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Duel.Windows;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Game.TutorialPages.Duel;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.Duel;
using R3;

namespace HoardQuest.Game.Duel;

/// <summary>Shows the duel's button from a certain village on, and leads from it to the arena.</summary>
public sealed class DuelEntrance
{
    private const int FirstDuelLevel = 3;

    private readonly DuelButtonController _button;
    [Inject] private readonly Live<ISlotGameController> _machine = null!;
    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly FirstStartDuelStateHolder _firstDuel = null!;
    [Inject] private readonly DuelStateHolder _state = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject(Optional = true)] private readonly IVillageModel? _village;

    public DuelEntrance(DuelButtonController button)
    {
        _button = button;
        button.Enabled = false;
    }

    private int VillageLevel => _village?.Level ?? 0;

    private bool IsInvited =>
        !_tutorials.IsPageFinished(DuelTutorialPage.TutorialPageKey) && VillageLevel >= FirstDuelLevel && !_state.HasDuelled(_restService);

    public void Construct() => Prepare().Forget();

    private async Task Prepare()
    {
        DuelSettings? settings = null;
        try
        {
            settings = await _settings.GetSettingsAsync<DuelSettings>();
        }
        catch (Exception problem)
        {
            _log.Error(problem, "Can't load Duel settings.");
        }

        _firstDuel.Settings = settings;
        if (settings is null || VillageLevel < settings.availableFromLevel || !_button.Exists)
        {
            return;
        }

        _button.Enabled = true;
        _button.OnClick += _ => Open();
        // The number of tokens may arrive after the button has appeared. While the lesson about duels runs, it opens the button.
        _player.DuelTokensAmount.Where(_ => _tutorials.CurrentPageId != SpinUntilDuelTutorialPage.TutorialPageKey)
            .Subscribe(_ => _button.StartAnimation()).AddTo(_button.Lifetime);
    }

    /// <summary>Invites a player who has never duelled to the first duel.</summary>
    /// <returns>Whether the player wants to duel.</returns>
    public async Task<bool> Invite()
    {
        if (!IsInvited || _firstDuel.Settings is null)
        {
            return false;
        }

        DuelFirstWindow invitation;
        using (_turns.TakeNow())
        {
            invitation = _windows.Show(new DuelFirstWindow());
        }

        await invitation.Closed();
        return invitation.IsAccepted;
    }

    private void Open()
    {
        if (_player.DuelTokensAmount.CurrentValue == 0)
        {
            // The player may have won one on another computer.
            _sync.SyncAll();
        }

        // After the lesson the button may still be shut, though there is a token.
        _button.StartAnimation();
        if (!_button.Opened)
        {
            _machine.Value.ForgetPress();
            _windows.Show(new DuelHintWindow());
        }
        else if (_machine.Value.DisableAutospin())
        {
            if (IsInvited)
            {
                _windows.Show(new DuelFirstWindow());
            }
            else
            {
                _windows.Show(new DuelWindow(_firstDuel.Settings));
            }
        }
    }
}
