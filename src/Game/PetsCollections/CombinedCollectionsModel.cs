using R3;

namespace HoardQuest.Game.PetsCollections;

/// <summary>All collections as the player sees them.</summary>
public interface ICombinedCollectionsModel
{
    IReadOnlyDictionary<int, CombinedCollectionModel> Collections { get; }

    Observable<Unit> OnUpdate { get; }

    /// <summary>How many collections are complete and wait for the player to take their rewards.</summary>
    ReadOnlyReactiveProperty<int> CollectedCollections { get; }

    /// <summary>Counts again, after cards or collections have changed.</summary>
    void Update();
}

public sealed class CombinedCollectionsModel : ICombinedCollectionsModel, IDisposable
{
    private readonly Subject<Unit> _onUpdate = new();
    private readonly ReactiveProperty<int> _collectedCollections = new(0, null);

    public CombinedCollectionsModel(IReadOnlyDictionary<int, CombinedCollectionModel> collections)
    {
        Collections = collections;
        Update();
    }

    public IReadOnlyDictionary<int, CombinedCollectionModel> Collections { get; }

    public Observable<Unit> OnUpdate => _onUpdate;

    public ReadOnlyReactiveProperty<int> CollectedCollections => _collectedCollections;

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
