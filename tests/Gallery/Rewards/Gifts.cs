using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Gallery.Rewards;

/// <summary>A gift that holds whatever a scene wants to show.</summary>
internal sealed class Gifts(IReadOnlyList<(ResourceType Type, long Amount)> gifts) : IEventsService
{
    public event GameServiceReadyHandler? ReadyEvent
    {
        add { }
        remove { }
    }

    public IReadOnlyList<IRewardSettings> RewardsSettings { get; } =
    [
        new RewardListModel { Id = "StartAwardReward", Rewards = [.. gifts.Select(static gift => $"{gift.Type}")] },
        .. gifts.Select(static gift => new ResourceRewardModel { Id = $"{gift.Type}", ResourceType = gift.Type, Amount = gift.Amount }),
    ];

    public ILiveList<Reward> Rewards { get; } = new LiveList<Reward>();

    public ILiveList<Offer> Offers { get; } = new LiveList<Offer>();

    public ReadOnlyReactiveProperty<int> MaxOffersVisible { get; } = new ReactiveProperty<int>(0);

    public Observable<DateTimeOffset> TimeSync => Observable.Never<DateTimeOffset>();

    public bool IsReady => true;

    public Task<bool> GetReward(string rewardId) => Task.FromResult(false);

    public void FollowPlayer()
    {
    }

    public void Initialize(params object[] args)
    {
    }
}
