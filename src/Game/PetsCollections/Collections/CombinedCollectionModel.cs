using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>A card, with how many of it the player holds.</summary>
public sealed class CombinedCollectionCardModel(CollectionCardModelSettings settings, int count)
{
    private readonly AlwaysNotifying<int> _count = new(count);

    public long Id => settings.id;

    public int CollectionId => settings.collectionId;

    public CardRarity Rarity => settings.rarity;

    public TextKey Title => new(settings.title);

    public ReadOnlyReactiveProperty<int> Count => _count;

    /// <summary>Null until the picture has been looked up.</summary>
    public PictureId? Sprite { get; set; }

    public void SetCount(int count) => _count.Value = count;
}

/// <summary>A collection, with how far the player has come.</summary>
public sealed class CombinedCollectionModel
{
    private readonly CollectionModelData _data;

    public CombinedCollectionModel(CollectionModelData data, IReadOnlyList<CombinedCollectionCardModel> cards, CollectionParameters? player)
    {
        (_data, Cards) = (data, cards);
        (IsLocked.Value, HasBeenCollected.Value) = (player is null, player is { collected: true });
    }

    public int Id => _data.Settings.id;

    public TextKey Title => new(_data.Settings.title);

    public TextKey Description => new(_data.Settings.description);

    public IReadOnlyList<CollectionRewardSettings> Rewards => _data.Settings.rewards;

    /// <summary>How many different cards complete it.</summary>
    public int NeedCount => _data.Settings.needCount;

    public int VillageLevel => _data.VillageLevel;

    public IReadOnlyList<CombinedCollectionCardModel> Cards { get; }

    /// <summary>How many different cards the player holds.</summary>
    public int CompletedCount => Cards.Count(static card => card.Count.CurrentValue > 0);

    public ReactiveProperty<bool> IsLocked { get; } = new AlwaysNotifying<bool>(true);

    /// <summary>The player has taken its reward.</summary>
    public ReactiveProperty<bool> HasBeenCollected { get; } = new AlwaysNotifying<bool>(false);

    /// <summary>Null until the picture has been looked up.</summary>
    public PictureId? Sprite { get; set; }

    public bool CanBeCollected => !IsLocked.Value && !HasBeenCollected.Value && CompletedCount == NeedCount;
}
