/*
 * Keeps the visible offers in step with the open offers of the events service and queues a window
 * for each new one. Changes of the offers, of their open state and of the room for them go through
 * one debounced subject to Update, which works out the list anew. While the blocker is active,
 * Update only notes that it was asked, and CatchUp asks again afterwards. ShowAll empties the
 * queue window by window. Construct has to run first, since it makes the subscriptions, and no
 * window comes before the first CheckForNewOffers.
 */
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Server;
using R3;

namespace HoardQuest.Game.Monetisation.Offers;

/// <summary>
/// Chooses the few offers that the player sees, and opens the window of each once after every start, one after the other, when nothing
/// else is going on.
/// </summary>
public sealed class EventsOffersManager(
    IEventsService eventsService,
    IWindowManagerExt windowManager,
    EventsOffersBlocker eventsOffersBlocker,
    Turns turns,
    IRESTService restService,
    GameLoop loop) : IEventsOffersManager, IDisposable
{
    private static readonly TimeSpan TimeToSettle = TimeSpan.FromSeconds(0.3);

    private readonly CompositeDisposable _disposables = [];
    private readonly Dictionary<Offer, IDisposable> _watches = [];
    private readonly LiveList<Offer> _visibleOffers = new();
    private readonly List<Offer> _windowsQueue = [];

    // The offers whose window has come since they became visible, and to whom. Signing in loads the same offers anew.
    private readonly HashSet<(string Id, DateTimeOffset OpenTime)> _shown = [];
    private string? _player;
    private readonly Subject<bool> _updateVisible = new();
    private Task<bool>? _showing;
    /// <summary>
    /// Null when no update was held back, otherwise the silent flag to repeat it with.
    /// </summary>
    private bool? _heldUpdate;
    private bool _mayShow;

    public ILiveList<Offer> VisibleOffers => _visibleOffers;

    public void Construct()
    {
        // A burst of changes leads to one Update, 0.3 seconds after the last change and with the
        // flag of that one.
        _updateVisible.Debounce(TimeToSettle, loop.RealTime).Subscribe(Update).AddTo(_disposables);
        eventsOffersBlocker.ActivatableStateChangedEvent += CatchUp;
        eventsService.Offers.Follow(Watch, Forget).AddTo(_disposables);
        // Subscribing delivers the current maximum at once. Skip drops it, or the start itself
        // would count as a change of room and ask for a silent update.
        eventsService.MaxOffersVisible.Skip(1).Subscribe(_ => _updateVisible.OnNext(true)).AddTo(_disposables);
    }

    public Task<bool> CheckForNewOffers()
    {
        _mayShow = true;
        // A run in progress reads the queue anew for each window, so it also takes offers added
        // since it began; callers share its task instead of starting a second run.
        return _showing is { IsCompleted: false } running ? running
            : _windowsQueue.Count == 0 ? Task.FromResult(true)
            : _showing = ShowAll();
    }

    public void Dispose()
    {
        eventsOffersBlocker.ActivatableStateChangedEvent -= CatchUp;
        _disposables.Dispose();
        foreach (var watch in _watches.Values)
        {
            watch.Dispose();
        }

        _updateVisible.Dispose();
        _visibleOffers.Dispose();
    }

    private void Watch(Offer offer) => _watches[offer] = offer.IsOpened.Subscribe(_ => _updateVisible.OnNext(false));

    /// <summary>
    /// Undoes Watch for an offer that the service no longer has, then asks for an update so that
    /// another offer can take the free place.
    /// </summary>
    private void Forget(Offer offer)
    {
        if (_watches.Remove(offer, out var watch))
        {
            watch.Dispose();
        }

        // The offer goes at once: the next player must not see the previous player's offers.
        _visibleOffers.Remove(offer);
        _windowsQueue.Remove(offer);
        _updateVisible.OnNext(false);
    }

    /// <param name="silent">New offers come without their windows, because only the room for them has grown.</param>
    private void Update(bool silent)
    {
        if (eventsOffersBlocker.IsActive)
        {
            // The first flag held back stays. If false is held and true follows, the update is
            // repeated with false, and new offers still get their windows.
            _heldUpdate ??= silent;
            return;
        }

        // Higher priority wins, and among equals the offer that opened earlier. With room for two
        // and priorities 5, 9 and 5, the 9 and the earlier 5 are taken.
        Offer[] wanted =
        [
            .. eventsService.Offers.Where(static offer => offer.IsOpened.CurrentValue)
                .OrderByDescending(static offer => offer.Priority).ThenBy(static offer => offer.OpenTime)
                .Take(eventsService.MaxOffersVisible.CurrentValue),
        ];
        if (!restService.IsHere(_player))
        {
            _shown.Clear();
        }

        _player = restService.UserId.CurrentValue;
        // This has to come before the removal below, because it compares the old list with the new
        // choice. An offer that lost its place is forgotten here and may open its window again on
        // return. One that went through Forget has left the list already, so its entry stays and
        // loading it anew brings no second window.
        _shown.ExceptWith(_visibleOffers.Except(wanted).Select(static offer => (offer.Id, offer.OpenTime)));
        _visibleOffers.RemoveAll(offer => !wanted.Contains(offer));
        _windowsQueue.RemoveAll(offer => !wanted.Contains(offer));
        foreach (var offer in wanted.Where(offer => !_visibleOffers.Contains(offer)))
        {
            _visibleOffers.Add(offer);
            if (!silent && !_shown.Contains((offer.Id, offer.OpenTime)))
            {
                _windowsQueue.Add(offer);
            }
        }

        if (_mayShow)
        {
            CheckForNewOffers().Forget();
        }
    }

    private void CatchUp(IActivatable blocker, ActivatableState state)
    {
        if (state != ActivatableState.Active && _heldUpdate is { } silent)
        {
            _heldUpdate = null;
            _updateVisible.OnNext(silent);
        }
    }

    private async Task<bool> ShowAll()
    {
        while (_windowsQueue.Count > 0)
        {
            // The turn is given back after each window, not after the whole queue, so others can
            // have theirs in between.
            using var turn = await turns.Take(Turn.Offer);
            // Forget or Update may have emptied the queue during the wait for the turn.
            if (_windowsQueue.Count == 0)
            {
                break;
            }

            var offer = _windowsQueue[0];
            _windowsQueue.RemoveAt(0);
            // The offer may have closed while it waited, and one without a look has no window;
            // both are dropped without being noted as shown.
            if (offer.IsOpened.CurrentValue && OfferLook.Find(offer.Id) is { } look)
            {
                _shown.Add((offer.Id, offer.OpenTime));
                await windowManager.Show(new SaleWindow(offer, look), isUnique: true).Closed();
            }
        }

        return true;
    }
}
