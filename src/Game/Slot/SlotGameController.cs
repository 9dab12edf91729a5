using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot.Outcomes;
using HoardQuest.Game.Slot.Reels;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.Slot;
using R3;
using static HoardQuest.Game.Slot.SlotGameModel;

namespace HoardQuest.Game.Slot;

/// <summary>Runs the slot machine: takes the bet, lets the server decide, and stops the reels on what it says.</summary>
public partial class SlotGameController : ISlotGameController, IDisposable
{
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    [Inject] private readonly SlotGameModel _model = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _server = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly FailureWindows _failures = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly ITutorialManager _tutorials = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    private CompositeDisposable _initDisposables = [];
    private SlotMachineSettings _slotMachineSettings = new();
    private MechanicsUnlockSettings _mechanicsUnlockSettings = new();
    private bool _disposed;

    public SlotGameView View { get; private set; } = null!;

    /// <summary>Brings the machine to life, and tells when it can be played.</summary>
    public virtual void Init(SlotGameView view, Action? readyCallback = null)
    {
        _disposed = false;
        _initDisposables.Dispose();
        _initDisposables = [];
        View = view;
        DoInit(readyCallback).Forget();
    }

    public virtual void Dispose()
    {
        _disposed = true;
        _initDisposables.Dispose();
        _windows.WindowOpenedEvent -= ReportWindow;
        _offersBlocker.Deactivate();
        if (_model.SpinIsRoll.Value)
        {
            _sync.RestoreSyncing();
            _model.SpinIsRoll.Value = false;
        }

        GC.SuppressFinalize(this);
    }

    /// <summary>Called shortly before the machine is ready, to add debugging aids.</summary>
    protected virtual void ConfigDebug()
    {
    }

    private async Task DoInit(Action? readyCallback)
    {
        _slotMachineSettings = await _settings.GetSettingsAsync<SlotMachineSettings>();
        _mechanicsUnlockSettings = await _settings.GetSettingsAsync<MechanicsUnlockSettings>();
        if (_disposed)
        {
            return;
        }

        _bonusIcons = _container.Create<BonusIcons>(Reels);
        _initDisposables.Add(_bonusIcons);
        _turns.HoldWhile(
                _model.SpinIsRoll.CombineLatest(_model.IsWaiting, static (isRolling, waiting) => isRolling || waiting != WaitingType.None))
            .AddTo(_initDisposables);
        _turns.HoldWhile(_model.IsAutoSpin, Turn.Greeting).AddTo(_initDisposables);
        BindBets();
        BindSpinButton(View.SpinButtonViewController);
        BindOutcomes(_container.Create<OutcomeHandlers>(this));
        _windows.WindowOpenedEvent += ReportWindow;
        if (_container.TryResolve<ITournamentController>(out var leaderboard))
        {
            // When the player opens the ranking, its faces are loaded already.
            leaderboard.Update().Forget();
        }

        ConfigDebug();
        GoOnAfterRebuild();
        readyCallback?.Invoke();
    }

    private void BindOutcomes(OutcomeHandlers outcomes)
    {
        _model.SlotGameResultFinishedSpin.Subscribe(result => PlayOut(outcomes, result).Forget()).AddTo(_initDisposables);
        Observable.Merge(_events.OnCampaignAttackFinished, _events.OnVillageAttackFinished, _events.OnVillageRaidFinished)
            .Subscribe(_ => ReleaseWait())
            .AddTo(_initDisposables);
    }

    private async Task PlayOut(OutcomeHandlers outcomes, SlotValueResult result)
    {
        var spin = _outcome;
        _spinsToEnd++;
        try
        {
            outcomes.Play(result);
            await End(spin);
        }
        finally
        {
            _spinsToEnd--;
        }
    }

    private async Task End(SpinOutcome? spin)
    {
        await _model.IsWaiting.Until(static waiting => waiting == WaitingType.None);
        if (_disposed || spin != _outcome)
        {
            // If another spin has begun, that one checks the energy at its own end.
            return;
        }

        if (_player.Model.EnergyAmount.CurrentValue > 0)
        {
            _offersBlocker.Deactivate();
        }
        else
        {
            await ShowWindowsOnEmptyEnergy();
        }
    }

    // A rebuild of the screen cuts off an outcome that is being played out, so the next spin no longer waits for it. Automatic spinning
    // goes on.
    private void GoOnAfterRebuild()
    {
        if (_model.IsWaiting.Value == WaitingType.None)
        {
            return;
        }

        ReleaseWait();
        if (_model.IsAutoSpin.Value)
        {
            GoThrowSpinTasksQueue().Forget();
        }
    }

    private void ReleaseWait()
    {
        if (_model.IsWaiting.Value != WaitingType.None)
        {
            _model.IsWaiting.Value = WaitingType.None;
        }
    }

    private void ReportWindow(IWindow window)
    {
        if (window is IWindowAnalytics)
        {
            _analytics.LogAppEvent(AnalyticsAppEvent.WindowOpen, ("window_id", window.WindowId));
        }
    }
}
