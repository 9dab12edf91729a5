/*
 * Drives the start of the main scene from InitScene to the moment Ready turns true. Start runs the
 * REST service and then the GameModelController, each through the retry controller, and then shows
 * the screens and unlocks the overlay. Separately, the slot machine reports through an event whose
 * data is kept in a task, and AnnouncePlayer waits for that task before it tells the others that
 * the overlay has gone.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Campaign;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Overlay;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Store;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Slot;
using R3;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads the player's game when the main scene opens, then shows its screens and takes the loading overlay away.</summary>
public sealed class MainSceneController(Container container) : MainScene(container), IDisposable
{
    private static readonly TimeSpan TimeToArrive = TimeSpan.FromSeconds(1);

    private readonly AlwaysNotifying<bool> _ready = new(false);
    /// <summary>
    /// Holds the first slot machine reported, whether that happens before or after somebody waits
    /// for it. TrySetResult ignores later ones instead of throwing.
    /// </summary>
    private readonly TaskCompletionSource<SlotGameControllerLoadedData> _slotMachine = new();
    private readonly CompositeDisposable _disposables = [];
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly IInternetController _internet = null!;
    [Inject] private readonly GameModelController _gameModelController = null!;
    [Inject] private readonly GlobalEventsModel _events = null!;
    [Inject] private readonly LoaderScreenManager _loaderScreen = null!;
    [Inject] private readonly ServerErrorWindowTaskController _retry = null!;
    [Inject] private readonly Turns _turns = null!;
    [Inject] private readonly Log _log = null!;

    public override ReadOnlyReactiveProperty<bool> Ready => _ready;

    public void Dispose()
    {
        _disposables.Dispose();
        _ready.Value = false;
    }

    protected override void InitScene()
    {
        // Subscribed before Start, since a report that came earlier would be missed and
        // AnnouncePlayer would wait forever.
        _events.OnSlotGameControllerLoaded.Subscribe(machine => _slotMachine.TrySetResult(machine)).AddTo(_disposables);
        Start().Forget();
    }

    private async Task Start()
    {
        await _retry.Load(() => Try(_restService.Initialize, "Rest service"));
        await _retry.Load(() => Try(_gameModelController.Initialize, "Game model controller"));
        await ShowScreens();
        // The overlay still covers the scene here, so the player doesn't see pictures arrive one
        // by one.
        await PicturesInView();
        (_loaderScreen.Current as GameLoaderController)?.SetReadyState();
        _loaderScreen.Unlock(() => AnnouncePlayer().Forget());
        Container.Resolve<IIAPController>().Initialize();
        Container.Resolve<CampaignDataService>().StartService();
        _ready.Value = true;
    }

    // A start that has failed goes on when the player chooses to try again.
    private async Task<bool> Try(Func<Task<bool>> initialize, string name)
    {
        // Exceptions become false here, which is how the retry controller learns of a failure. An
        // exception let through would end Start, and the overlay would stay.
        try
        {
            var attempt = initialize();
            // The internet controller watches the very task that is awaited below, so the work
            // isn't started twice.
            _internet.Watch(attempt).Forget();
            return await attempt;
        }
        catch (OperationCanceledException)
        {
            _log.Error($"{name} initialization was canceled.");
        }
        catch (Exception problem)
        {
            _log.Error(problem, $"{name} initialization encountered an error: ");
        }

        return false;
    }

    // The event needs the slot machine, which may still be loading when the overlay has gone. Until then no window may open by itself.
    private async Task AnnouncePlayer()
    {
        // The hold lasts until the method ends, so it covers the wait for the slot machine and the
        // handlers that OnNext calls.
        using var hold = _turns.Hold();
        _turns.Rest(TimeToArrive, Turn.Calendar);
        _events.OnMainLoaderDeactivated.OnNext(await _slotMachine.Task);
    }
}
