using HoardQuest.Gallery.LiveEvents;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Gallery.Rewards;

/// <summary>Stands in for the game's events service: it knows the given rewards, but pays none.</summary>
internal sealed class Gifts(IReadOnlyList<IRewardSettings> rewards) : IEventsService
{
    public event GameServiceReadyHandler? ReadyEvent
    {
        add { }
        remove { }
    }

    /// <summary>All that the game pays.</summary>
    public static Gifts Shipped => new([.. SampleEvents.Read<Protocol.LiveEvents.Rewards>().All()]);

    public IReadOnlyList<IRewardSettings> RewardsSettings => rewards;

    public ILiveList<Reward> Rewards { get; } = new LiveList<Reward>();

    public ILiveList<Offer> Offers { get; } = new LiveList<Offer>();

    public ReadOnlyReactiveProperty<int> MaxOffersVisible { get; } = new ReactiveProperty<int>(0);

    public Observable<DateTimeOffset> TimeSync => Observable.Never<DateTimeOffset>();

    public bool IsReady => true;

    /// <summary>A present for the start that holds whatever a scene wants to show.</summary>
    public static Gifts Of(params IReadOnlyList<(ResourceType Type, long Amount)> gifts) => new(
    [
        new RewardListModel { Id = "StartAwardReward", Rewards = [.. gifts.Select(static gift => $"{gift.Type}")] },
        .. gifts.Select(static gift => new ResourceRewardModel { Id = $"{gift.Type}", ResourceType = gift.Type, Amount = gift.Amount }),
    ]);

    public Task<bool> GetReward(string rewardId) => Task.FromResult(false);

    public void FollowPlayer()
    {
    }

    public void LeavePlayer()
    {
    }

    public void Initialize(params object[] args)
    {
    }
}
