using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Gallery.App;

/// <summary>What a new player gets for the road.</summary>
public sealed class StartAward : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(new Gifts([(ResourceType.Coins, 250_000), (ResourceType.Energy, 15)]));
        Windows.Show(new StartAwardWindow());
    }
}

/// <summary>More than any gift holds.</summary>
public sealed class StartAwardLimits : WindowScene
{
    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<IEventsService>().FromInstance(
            new Gifts([(ResourceType.Coins, 999_250_000), (ResourceType.Food, 3), (ResourceType.GoldenChest, 1)]));
        Windows.Show(new StartAwardWindow());
    }
}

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

    public IReadOnlyList<Reward> Rewards => [];

    public Observable<Reward> RewardAdded => Observable.Empty<Reward>();

    public bool IsReady => true;

    public Task<bool> GetReward(string rewardId) => Task.FromResult(false);

    public void FollowPlayer()
    {
    }

    public void Initialize(params object[] args)
    {
    }
}
