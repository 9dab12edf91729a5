using System.Diagnostics.CodeAnalysis;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Rewards;

/// <summary>An offer that the server has opened to the player. From then on it closes and comes back by the clock.</summary>
public sealed class Offer : IDisposable
{
    private readonly IEventsService _eventsService;
    private readonly ReactiveProperty<bool> _isOpened = new(false);
    private readonly AlwaysNotifying<TimeSpan> _timesToNextStateLeft = new(TimeSpan.Zero);
    private readonly IDisposable _clock;
    private IOfferSettings _model;
    private OfferRecordModel _record;

    public Offer(IEventsService eventsService, IOfferSettings model, OfferRecordModel record, DateTimeOffset now)
    {
        (_eventsService, _model, _record) = (eventsService, model, record);
        _clock = eventsService.TimeSync.Subscribe(UpdateTimer);
        UpdateTimer(now);
    }

    public string Id => _record.OfferId;

    public int Priority => _model.Priority;

    public DateTimeOffset OpenTime => _record.OpenTime;

    public ReadOnlyReactiveProperty<bool> IsOpened => _isOpened;

    /// <summary>The time until the offer closes or comes back, updated once a second.</summary>
    public ReadOnlyReactiveProperty<TimeSpan> TimesToNextStateLeft => _timesToNextStateLeft;

    /// <summary>The time until the offer closes, and zero while it is closed: its window is still leaving.</summary>
    public Observable<TimeSpan> TimeLeft => _timesToNextStateLeft.Select(left => _isOpened.Value ? left : TimeSpan.Zero);

    /// <summary>What one gets for the price.</summary>
    public IReadOnlyDictionary<ResourceType, long> GetRewardResources() => RewardHelper.GetResources(Reward, null, _eventsService);

    /// <summary>Finds the store's product that the offer sells, if it names one.</summary>
    public bool TryGetStorePackId([NotNullWhen(true)] out string? id) => (id = (Reward as PurchaseRewardModel)?.StorePackId) is not null;

    /// <summary>Takes over the offer's settings and its record. Both may change while the game runs.</summary>
    public void Update(IOfferSettings model, OfferRecordModel record, DateTimeOffset now)
    {
        (_model, _record) = (model, record);
        UpdateTimer(now);
    }

    public void Dispose()
    {
        _clock.Dispose();
        // This closes the offer's window, if it is open.
        _isOpened.Value = false;
        _isOpened.Dispose();
        _timesToNextStateLeft.Dispose();
    }

    private IRewardSettings? Reward => _eventsService.RewardsSettings.FirstOrDefault(reward => reward.Id == _model.RewardId);

    private void UpdateTimer(DateTimeOffset now)
    {
        (_isOpened.Value, _timesToNextStateLeft.Value) = _model.GetCurrentState(_record, now);
    }
}
