using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.Rewards;

/// <summary>Knows everything that events, offers and gifts can pay, and what of it waits for the player.</summary>
public interface IEventsService : IGameService
{
    IReadOnlyList<IRewardSettings> RewardsSettings { get; }

    /// <summary>The rewards that wait for the player.</summary>
    ILiveList<Reward> Rewards { get; }

    /// <summary>The offers that the server has opened to the player; some may be closed at the moment.</summary>
    ILiveList<Offer> Offers { get; }

    /// <summary>How many offers may be shown at the same time.</summary>
    ReadOnlyReactiveProperty<int> MaxOffersVisible { get; }

    /// <summary>The server's time, once a second.</summary>
    Observable<DateTimeOffset> TimeSync { get; }

    /// <summary>
    /// Begins to follow the rewards and offers of the player, also after the game has moved to another account. Called when the balances
    /// are loaded: what is paid earlier would count twice, or not at all.
    /// </summary>
    void FollowPlayer();

    /// <summary>Drops the player's rewards and offers, because another player signs in.</summary>
    void LeavePlayer();

    /// <summary>Claims a reward and tells whether the server agrees. The caller adds what the reward holds.</summary>
    Task<bool> GetReward(string rewardId);
}

public sealed class EventsService(
    IFirestoreProvider firestoreProvider,
    ISettingsRepository settings,
    IRESTService restService,
    ISyncDataManager clock,
    GameLoop loop,
    Log log) : LiveEventsService, IEventsService, IDisposable
{
    private readonly CompositeDisposable _disposables = [];
    private readonly CompositeDisposable _records = [];
    private readonly Subject<DateTimeOffset> _timeSync = new();
    private readonly ReactiveProperty<int> _maxOffersVisible = new(0);
    private readonly LiveList<Reward> _rewards = new();
    private readonly LiveList<Offer> _offers = new();
    private bool _isFollowing;
    private bool _knowsRewards;
    private IReadOnlyCollection<RewardRecord> _commonRewards = [];
    private IReadOnlyCollection<RewardRecord>? _ownRewards;
    private IReadOnlyCollection<OfferRecordModel> _commonOffers = [];
    private IReadOnlyCollection<OfferRecordModel> _ownOffers = [];

    public IReadOnlyList<IRewardSettings> RewardsSettings { get; private set; } = [];

    public IReadOnlyList<IOfferSettings> OffersSettings { get; private set; } = [];

    public ILiveList<Reward> Rewards => _rewards;

    public ILiveList<Offer> Offers => _offers;

    public ReadOnlyReactiveProperty<int> MaxOffersVisible => _maxOffersVisible;

    public Observable<DateTimeOffset> TimeSync => _timeSync;

    public void FollowPlayer()
    {
        Forget();
        _isFollowing = true;
        string? user = restService.UserId.CurrentValue;
        Listen<RewardRecord>(RewardRecord.CommonPath, records => _commonRewards = records);
        Listen<RewardRecord>(RewardRecord.PathOf(user), records => _ownRewards = records);
        Listen<OfferRecordModel>(OfferRecordModel.CommonPath, records => _commonOffers = records);
        Listen<OfferRecordModel>(OfferRecordModel.PathOf(user), records => _ownOffers = records);
    }

    public void LeavePlayer()
    {
        _isFollowing = false;
        Forget();
    }

    public async Task<bool> GetReward(string rewardId)
    {
        foreach (var reward in _rewards.Where(reward => reward.Id == rewardId))
        {
            reward.IsClaimed = true;
        }

        restService.HoldBalancesBack();
        if (await restService.GetAtLast(new GetRewardRequest(rewardId)) is { success: true })
        {
            return true;
        }

        // The player may have been paid on another computer.
        clock.SyncAll();
        return false;
    }

    public void Dispose()
    {
        _disposables.Dispose();
        Forget();
        _rewards.Dispose();
        _offers.Dispose();
        _maxOffersVisible.Dispose();
        _timeSync.Dispose();
    }

    protected override async Task Start()
    {
        const string problem = "Failed to get Events Rewards settings.";
        (await Follow<Protocol.LiveEvents.Rewards>(settings, TakeOver, log, problem)).AddTo(_disposables);
        (await Follow<Offers>(settings, TakeOver, log, problem)).AddTo(_disposables);
        // Seconds that the computer has slept through are not made up for.
        loop.RealTime.CreateTimer(_ => _timeSync.OnNext(clock.GetServerTime()), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1))
            .AddTo(_disposables);
        restService.UserId.DistinctUntilChanged().Skip(1).Where(_ => _isFollowing).Subscribe(_ => FollowPlayer()).AddTo(_disposables);
    }

    private void TakeOver(Protocol.LiveEvents.Rewards rewards)
    {
        RewardsSettings = rewards.All();
        Refresh();
    }

    private void TakeOver(Offers offers)
    {
        OffersSettings = offers.offers;
        _maxOffersVisible.Value = offers.maxOffersVisible;
        Refresh();
    }

    private void Listen<T>(string path, Action<IReadOnlyCollection<T>> takeOver) =>
        firestoreProvider.DefaultInstance.Listen<Dictionary<string, T>>(path, records =>
        {
            takeOver(records?.Values ?? (IReadOnlyCollection<T>)[]);
            Refresh();
        }).AddTo(_records);

    // Nothing of one player may be left when the next one comes.
    private void Forget()
    {
        _records.Clear();
        (_commonRewards, _ownRewards, _commonOffers, _ownOffers) = ([], null, [], []);
        Refresh();
    }

    private void Refresh()
    {
        RefreshRewards();
        RefreshOffers();
    }

    // A reward that goes on waiting stays the same object, since it may be on its way to the player already.
    private void RefreshRewards()
    {
        RewardRecord[] waiting = [.. FindWaitingRewards().Where(record => RewardsSettings.Any(settings => settings.Id == record.RewardId))];
        _rewards.RemoveAll(reward => !Array.Exists(waiting, reward.Holds));
        foreach (var record in waiting.Where(record => !_rewards.Any(reward => reward.Holds(record))))
        {
            var model = RewardsSettings.First(settings => settings.Id == record.RewardId);
            _rewards.Add(new Reward(record, model, this) { IsLeftOver = !_knowsRewards });
        }

        _knowsRewards = _ownRewards is not null;
    }

    // The player's own record of a reward replaces the one for everybody, unless it is older and already paid.
    private IEnumerable<RewardRecord> FindWaitingRewards() =>
        _ownRewards is not { } own
            ? []
            : _commonRewards
                .Where(common => !own.Any(record =>
                    record.RewardId == common.RewardId && (!record.IsIssued || record.ReceivedAt >= common.ReceivedAt)))
                .Concat(own)
                .Where(static record => !record.IsIssued);

    private void RefreshOffers()
    {
        DateTimeOffset now = clock.GetServerTime();
        // One that has been withdrawn is in the records still, but not in the settings.
        OfferRecordModel[] opened =
            [.. _ownOffers.Concat(_commonOffers).Where(record => OffersSettings.Any(settings => settings.Id == record.OfferId))];
        foreach (var gone in _offers.Where(offer => !Array.Exists(opened, record => record.OfferId == offer.Id)).ToArray())
        {
            _offers.Remove(gone);
            gone.Dispose();
        }

        foreach (var record in opened.DistinctBy(static record => record.OfferId))
        {
            var model = OffersSettings.First(settings => settings.Id == record.OfferId);
            if (_offers.FirstOrDefault(offer => offer.Id == record.OfferId) is { } known)
            {
                known.Update(model, record, now);
            }
            else
            {
                _offers.Add(new Offer(this, model, record, now));
            }
        }
    }
}
