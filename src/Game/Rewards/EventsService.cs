using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Startup;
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
    IReadOnlyList<Reward> Rewards { get; }

    Observable<Reward> RewardAdded { get; }

    /// <summary>
    /// Looks out for the player's rewards, also after his game has moved to another account. Called when his balances are loaded: what is
    /// paid earlier would count twice, or not at all.
    /// </summary>
    void FollowPlayer();

    /// <summary>Looks out for nobody's rewards, until the next player's balances are loaded.</summary>
    void LeavePlayer();

    /// <summary>Claims a reward and tells whether the server agrees. What it holds is added by whoever claims it.</summary>
    Task<bool> GetReward(string rewardId);
}

public sealed class EventsService(IFirestoreProvider firestoreProvider, IRESTService restService, GameLoop loop, Log log)
    : LiveEventsService, IEventsService, IDisposable
{
    private readonly Subject<Reward> _rewardAdded = new();
    private readonly SerialDisposable _account = new();
    private readonly SerialDisposable _records = new();
    private readonly List<Reward> _rewards = [];

    public IReadOnlyList<IRewardSettings> RewardsSettings { get; private set; } = [];

    public IReadOnlyList<Reward> Rewards => _rewards;

    public Observable<Reward> RewardAdded => _rewardAdded;

    public void FollowPlayer() => _account.Disposable = restService.UserId.DistinctUntilChanged().Subscribe(uid =>
    {
        _rewards.Clear();
        _records.Disposable = firestoreProvider.DefaultInstance.Listen<Dictionary<string, RewardRecord>>($"rewards/{uid}", TakeOver);
    });

    public void LeavePlayer() => _account.Disposable = _records.Disposable = null;

    public async Task<bool> GetReward(string rewardId)
    {
        restService.HoldBalancesBack();
        return await restService.Get(new GetRewardRequest(rewardId)) is { success: true };
    }

    public void Dispose()
    {
        _account.Dispose();
        _records.Dispose();
        _rewardAdded.Dispose();
    }

    protected override void Start(string serverVersion) => _ = Load(serverVersion);

    // Nobody has to wait for gifts: without them the game goes on.
    private async Task Load(string serverVersion)
    {
        try
        {
            if (await firestoreProvider.DefaultInstance.Get<Protocol.LiveEvents.Rewards>($"servers/{serverVersion}/settings/rewards") is { } rewards)
            {
                RewardsSettings = [.. rewards.All()];
            }
            else
            {
                log.Error("Failed to get Events Rewards settings.");
            }
        }
        catch (Exception problem)
        {
            loop.Report(problem);
        }

        BeReady();
    }

    // A reward that goes on waiting stays the same object, since it may be on its way to the player already.
    private void TakeOver(Dictionary<string, RewardRecord>? records)
    {
        if (records is null)
        {
            return;
        }

        var waiting = records.Values.Where(static record => !record.IsIssued).ToDictionary(static record => record.RewardId);
        _rewards.RemoveAll(reward => !waiting.ContainsKey(reward.Id));
        foreach (var record in waiting.Values.Where(record => !_rewards.Exists(reward => reward.Id == record.RewardId)).ToArray())
        {
            if (RewardsSettings.FirstOrDefault(settings => settings.Id == record.RewardId) is { } settings)
            {
                Reward reward = new(record, settings, this);
                _rewards.Add(reward);
                _rewardAdded.OnNext(reward);
            }
        }
    }
}
