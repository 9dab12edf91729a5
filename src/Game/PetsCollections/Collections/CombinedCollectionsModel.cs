using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>All collections as the player sees them.</summary>
public interface ICombinedCollectionsModel
{
    IReadOnlyDictionary<int, CombinedCollectionModel> Collections { get; }

    Observable<Unit> OnUpdate { get; }

    /// <summary>How many collections are complete and wait for the player to take their rewards.</summary>
    ReadOnlyReactiveProperty<int> CollectedCollections { get; }

    /// <summary>Emits each reward of a complete collection. The subscribers pay it.</summary>
    IObservableAsync<CollectionDataRewardParameters> OnReceivedReward { get; }

    /// <summary>Counts again, after cards or collections have changed.</summary>
    void Update();

    /// <summary>Emits a reward; done when all subscribers have paid their part.</summary>
    Task ReceivedReward(CollectionDataRewardParameters reward);
}

public sealed class CombinedCollectionsModel : ICombinedCollectionsModel, IDisposable
{
    private readonly Subject<Unit> _onUpdate = new();
    private readonly ObservableAsync<CollectionDataRewardParameters> _onReceivedReward = new();
    private readonly AlwaysNotifying<int> _collectedCollections = new(0);

    public CombinedCollectionsModel(IReadOnlyDictionary<int, CombinedCollectionModel> collections)
    {
        Collections = collections;
        Update();
    }

    public IReadOnlyDictionary<int, CombinedCollectionModel> Collections { get; }

    public Observable<Unit> OnUpdate => _onUpdate;

    public ReadOnlyReactiveProperty<int> CollectedCollections => _collectedCollections;

    public IObservableAsync<CollectionDataRewardParameters> OnReceivedReward => _onReceivedReward;

    public Task ReceivedReward(CollectionDataRewardParameters reward) => _onReceivedReward.Execute(reward);

    public void Update()
    {
        _onUpdate.OnNext(Unit.Default);
        _collectedCollections.Value = Collections.Values.Count(static collection => collection.CanBeCollected);
    }

    public void Dispose()
    {
        _onUpdate.Dispose();
        _collectedCollections.Dispose();
    }
}
