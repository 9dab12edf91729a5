/*
 * Joins the wheel's view, its model and the server while the wheel's screen is open. Init
 * subscribes the view to the model and starts a loop that counts down to the free turn. A press
 * runs through WheelButtonOnClick, which checks the guards and waits for the connection, into
 * TurnOrExplain, which resumes an unseen turn, opens the shop or starts spinning with a request
 * built by AskFor. The shared state is WheelModel.WheelIsSpinning: it pauses the countdown, locks
 * touches and holds other turns. Init has to run first, since it sets View.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Scenes;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>Turns the wheel, lets the server decide where it stops, and hands the prize over.</summary>
public partial class WheelController : IWheelController, IDisposable
{
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly WheelModel _model = null!;
    [Inject] private readonly WheelMotion _settings = null!;
    [Inject] private readonly IPlayerController _player = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly ISyncDataManager _sync = null!;
    [Inject] private readonly IInternetController _internet = null!;
    [Inject] private readonly ShopEntrance _shop = null!;
    [Inject] private readonly IAudioManager _audio = null!;
    [Inject] private readonly IAnalyticsController _analytics = null!;
    [Inject] private readonly DynamicFrames _frames = null!;
    [Inject] private readonly TouchHelper _touch = null!;
    [Inject] private readonly Touches _touches = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly GameLoop _loop = null!;
    [Inject] private readonly Log _log = null!;
    private readonly CompositeDisposable _disposables = [];
    private int? _touchLock;
    /// <summary>
    /// True from an accepted press until its connection check and TurnOrExplain are over.
    /// WheelIsSpinning can't stand in for it, because no turn has begun while the check is awaited,
    /// and a second press would get through.
    /// </summary>
    private bool _isBlocked;
    private bool _isElite;
    private bool _disposed;

    // The wheel's button can still be pressed while the view leaves this screen, and a press may have to wait for the connection. No turn
    // may begin then, since its prize can only be taken here.
    private bool IsLeft => _container.TryResolve<ICameraMovementController>(out var screens) && screens.HasLeft(ChunksSettings.Wheel);

    protected WheelView View { get; private set; } = null!;

    protected WheelModel Model => _model;

    protected Log Log => _log;

    protected long Energy => _player.Model.EnergyAmount.CurrentValue;

    public virtual void Init(WheelView view)
    {
        View = view;
        view.WheelButtonView.Pressed += () => WheelButtonOnClick().Forget();
        _model.StartupCostPerEnergy.Subscribe(view.WheelButtonView.ShowPrice).AddTo(_disposables);
        _model.TimeLeftUntilFreeSpin.Subscribe(TimeLeftUntilFreeSpinHandler).AddTo(_disposables);
        // The time left changes every second, but only a change between ready and not ready passes
        // DistinctUntilChanged, so the button's face and the prizes aren't set again at each tick.
        _model.TimeLeftUntilFreeSpin.Select(_ => _model.FreeSpinIsReady).DistinctUntilChanged()
            .Subscribe(ShowWhetherFree).AddTo(_disposables);
        _model.WheelIsSpinning.Subscribe(ShowSpinning).AddTo(_disposables);
        _turns.HoldWhile(_model.WheelIsSpinning).AddTo(_disposables);
        // ShowWhetherFree only ever switches to the free wheel, so a screen that opens without a
        // free turn gets its elite look and multiplied prizes here.
        ActivateAllEliteSwitcher(elite: !_model.FreeSpinIsReady);
        _container.Rebind<IWheelController>(this);
        CountDown().Forget();
    }

    public virtual void Dispose()
    {
        if (_disposed)
        {
            return;
        }

        // Set before anything else, so that CountDown ends at its next pass and a press that still
        // waits for the connection starts no turn.
        _disposed = true;
        _container.Unbind<IWheelController>();
        SilenceAll();
        if (_model.WheelIsSpinning.Value)
        {
            // Nobody sees this turn any more; what it brought is in the balances.
            _model.WheelIsSpinning.Value = false;
            TakeBalancesOver();
        }

        // Has to follow the change of WheelIsSpinning above: ShowSpinning must still be subscribed
        // then, or the touch lock would stay.
        _disposables.Dispose();
        GC.SuppressFinalize(this);
    }

    public async Task ChangeToElite()
    {
        _audio.PlaySound(Sounds.WheelChanging);
        await View.Transform(() => ActivateAllEliteSwitcher(elite: true));
        Finish();
    }

    /// <summary>
    /// Keeps _isElite, the look and the sums on the sectors in step. The free wheel uses the factor
    /// 1, so its prizes appear as the settings give them.
    /// </summary>
    protected void ActivateAllEliteSwitcher(bool elite)
    {
        _isElite = elite;
        View.SwitchTo(elite);
        View.SetCoinsToSectorUI(_model.SectorSettings, elite ? _model.EliteWheelWinFactor : 1);
    }

    // Pauses while the wheel turns: a free turn that becomes ready changes the prizes on the wheel.
    private async Task CountDown()
    {
        while (!_disposed)
        {
            if (!_model.WheelIsSpinning.Value)
            {
                _model.CountDown();
            }

            // Five passes a second keep the shown time at most about 0.2 seconds late.
            // WheelModel.CountDown publishes a value only when the whole second has changed, so
            // most passes cost next to nothing.
            await Task.Delay(TimeSpan.FromMilliseconds(200), _loop.RealTime);
        }
    }

    private void TimeLeftUntilFreeSpinHandler(long milliseconds)
    {
        View.TimeToEnergyRecovery.Enabled = milliseconds >= 0;
        var time = TimeSpan.FromMilliseconds(milliseconds);
        // Hours come from TotalHours because the format "hh" starts again after 23: 90,000,000
        // milliseconds are 25 hours and give 25:00:00, not 01:00:00.
        View.TimeToEnergyRecovery.SetKey(
            Texts.WheelTimer, string.Create(CultureInfo.InvariantCulture, $" {(int)time.TotalHours:00}:{time:mm\\:ss}"));
    }

    // The change back to the wheel that costs energy is shown elsewhere, by ChangeToElite().
    private void ShowWhetherFree(bool isFree)
    {
        View.WheelButtonView.ShowFace(isFree);
        if (isFree)
        {
            ActivateAllEliteSwitcher(elite: false);
        }
    }

    private void ShowSpinning(bool isSpinning)
    {
        View.ShowSpinning(isSpinning);
        if (isSpinning)
        {
            // A finger that is down on the way to the reels would lead the player away from the prize.
            _touches.Cancel();
            // Keeps the first id if the property reports true twice. A second lock would overwrite
            // it, and the first could no longer be undone.
            _touchLock ??= _touch.Lock();
        }
        else if (_touchLock is { } id)
        {
            _touch.Unlock(id);
            _touchLock = null;
        }
    }

    private async Task WheelButtonOnClick()
    {
        if (_isBlocked || _model.WheelIsSpinning.Value || IsLeft)
        {
            return;
        }

        // A window that opened before the wheel turns would cover it.
        using var hold = _turns.Hold();
        _isBlocked = true;
        try
        {
            await _internet.RequireInternetAvailable(false);
            // The checks above are out of date after the wait, in which the player may have left
            // or the controller may have been disposed of.
            if (!_disposed && !IsLeft)
            {
                TurnOrExplain();
            }
        }
        finally
        {
            // Runs also when the connection check throws; otherwise the button would ignore every
            // later press.
            _isBlocked = false;
        }
    }

    private void TurnOrExplain()
    {
        // An unseen turn goes before a new one, with its own look and its own Ask. Returning here
        // skips the price check and the analytics, so no new spending is logged for it.
        if (_unseen is { } unseen)
        {
            ActivateAllEliteSwitcher(unseen.IsElite);
            StartSpinning(unseen.Ask).Forget();
            return;
        }

        bool isFree = _model.FreeSpinIsReady;
        // A free turn has the price 0 and passes through the same check and the same analytics
        // call as a paid one.
        long price = isFree ? 0 : _model.StartupCostPerEnergy.Value;
        if (!_sync.Covers(_player.Model.EnergyAmount, price))
        {
            _shop.Open(TypeProduct.Energy);
            return;
        }

        AnalyticsHelper.LogSpentGoodEvent(_analytics, price, ZAnalyticsGoodsType.Energy, ZAnalyticsMovementReasonType.Wheel);
        StartSpinning(isFree ? AskFor(new WheelFreeSpinRequest()) : AskFor(new WheelSpinForEnergyRequest())).Forget();
    }

    /// <summary>
    /// Only builds the function; nothing is sent until it is invoked, and invoking it again sends
    /// the same request object again. A failure or cancellation is logged and becomes null, so the
    /// caller has to treat null as no answer and needs no catch of its own.
    /// </summary>
    private Func<Task<WheelSpinResponse?>> AskFor<T>(IRequest<T> request)
        where T : WheelSpinResponse => async () =>
        {
            try
            {
                return await _restService.Get(request, checkInternet: false);
            }
            catch (Exception problem)
            {
                _log.Warning($"{typeof(T).Name} is {(problem is OperationCanceledException ? "IsCanceled" : "IsFaulted")}");
                _log.Error(problem, "The wheel got no answer.");
                return null;
            }
        };

    private void TakeBalancesOver()
    {
        _sync.RestoreSyncing();
        _sync.SyncAll();
    }
}
